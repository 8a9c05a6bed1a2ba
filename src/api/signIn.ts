import { Refused } from '@/kit/refused'
import { getServiceTicket, getUserToken, login, type SignInForm } from './account'
import { define } from './define'
import { getMenuList } from './permissions'
import { refusal } from './request'
import { findUser, user } from './user'

/** Signs in step by step. What the steps give is stored once all have succeeded, so a failure changes nothing. */
export async function signIn(form: SignInForm) {
  try {
    const dversion = define.dataVersion
    const { data: granted } = await login(form, dversion)
    const { ticket } = (await getServiceTicket(granted.ticket)).data
    const { token } = (await getUserToken(form)).data
    const userInfo = await findUser({ userCode: form.account, tenantId: granted.ecid }, { ticket, dversion })
    const menus = (await getMenuList({ userId: userInfo.id }, { ticket, dversion })).data ?? []
    const authBtns = menus.flatMap(({ children }) => children ?? [])
    user.enter(userInfo, { 'tgt-flag': granted.ticket, 'st-flag': ticket, token, dversion, authBtns })
  } catch (error) {
    if (error instanceof Refused) throw error
    // A success without what it should have brought.
    console.error(error)
    throw refusal('登录失败，请稍后重试')
  }
}
