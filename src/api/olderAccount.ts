import { define, joinUrl } from './define'
import { endpoints, request, type ApiResponse } from './request'
import type { UserInfo } from './userInfo'

// Account functions of the services that are older than the gateway.

const older = endpoints('/api')
const quiet = { options: { load: false } }
const asForm = { header: { 'Content-Type': 'application/x-www-form-urlencoded' } }
/** An address of the host that sends codes to phones, which is separate from the others. */
const saas = (path: string) => new URL(joinUrl(define.baseURL.saas, path), location.href).href

export const clickSms = (phone: string) =>
  request({ url: saas(`/api/Saas/Tenant/SmsCode/${encodeURIComponent(phone)}`), ...asForm })
export const loginSms = (form: { phone: string; code: string }): Promise<ApiResponse<{ token: string }>> =>
  request({ url: saas('/api/Saas/Tenant/LoginSms'), method: 'post', data: form, ...asForm })

export const getUesrDetail = older.get<{ id: string }, UserInfo>('/app/AppUser/{id}')
export const getDictionaryDataAll = older.get<void, unknown[]>('/system/DictionaryData/All')
export const getImUser = (data: object, options?: { load?: boolean }) =>
  request({ url: '/api/permission/Users/ImUser', data, options })
export const getProvinceSelector = older.get<{ id: string }, unknown[]>('/system/Area/{id}/Selector/0', quiet)
export const getUserSelector = older.get<void, unknown[]>('/permission/Users/Selector', quiet)
export const versionUpdate = older.post<object>('/app/AppUser/checkup')
/** Both passwords are digests. `code` is the text that the user has read in the captcha image of that `timestamp`. */
export const UpdatePassword = older.post<{ oldPassword: string; password: string; code: string; timestamp: number }>(
  '/permission/Users/Current/Actions/ModifyPassword',
)
