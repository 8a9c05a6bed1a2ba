import { Refused } from '@/kit/refused'
import { storage } from '@/kit/storage'
import { getServiceTicket, login, type SignInForm } from './account'
import { define } from './define'
import { getMenuList } from './permissions'
import { refusal } from './request'
import { startSession } from './session'
import { user } from './user'

/** Later steps need what the earlier ones store. */
async function takeSteps(form: SignInForm) {
  const { data: granted } = await login(form, define.dataVersion)
  storage.set('tgt-flag', granted.ticket)
  storage.set('dversion', define.dataVersion)
  storage.set('st-flag', (await getServiceTicket(granted.ticket)).data.ticket)
  await user.getUserToken(form)
  const { id } = await user.getUserDetail({ userCode: form.account, tenantId: granted.ecid })
  const menus = (await getMenuList({ userId: id })).data ?? []
  storage.set(
    'authBtns',
    menus.reduce<unknown[]>((all, menu) => all.concat(menu.children ?? []), []),
  )
}

/** Signs in step by step. A failure leaves nothing of it behind. */
export async function signIn(form: SignInForm) {
  user.resetToken()
  storage.set('authBtns', [])
  try {
    await startSession(() => takeSteps(form))
  } catch (error) {
    user.resetToken()
    if (error instanceof Refused) throw error
    // A success without what it should have brought.
    console.error(error)
    throw refusal('登录失败，请稍后重试')
  }
}
