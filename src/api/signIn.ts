import { ReportedError } from '@/kit/reportedError'
import { getServiceTicket, getUserToken, login, type SignInForm } from './account'
import { define } from './define'
import { getMenuList } from './permissions'
import { reportedError } from './request'
import { findUser, user } from './user'

/** Signs in step by step. The results are stored once all steps have succeeded, so a failure changes nothing. */
export async function signIn(form: SignInForm) {
  try {
    const dversion = define.dataVersion
    const { data: grantedTicket } = await login(form, dversion)
    const { ticket } = (await getServiceTicket(grantedTicket.ticket)).data
    const { token } = (await getUserToken(form)).data
    const userInfo = await findUser({ userCode: form.account, tenantId: grantedTicket.ecid }, { ticket, dversion })
    const menus = (await getMenuList({ userId: userInfo.id }, { ticket, dversion })).data ?? []
    const authBtns = menus.flatMap(({ children }) => children ?? [])
    user.enter(userInfo, { 'tgt-flag': grantedTicket.ticket, 'st-flag': ticket, token, dversion, authBtns })
  } catch (error) {
    if (error instanceof ReportedError) throw error
    // A step has succeeded, but its answer lacks the expected data.
    console.error(error)
    throw reportedError('登录失败，请稍后重试')
  }
}
