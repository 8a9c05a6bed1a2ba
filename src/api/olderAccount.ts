import { define, joinUrl } from './define'
import { endpoints, request, type ApiResponse } from './request'
import type { UserInfo } from './userInfo'

// Accounts as the services before the gateway know them.

const older = endpoints('/api')
const quiet = { options: { load: false } }
const asForm = { header: { 'Content-Type': 'application/x-www-form-urlencoded' } }
/** The host that sends codes to phones stands apart from the others. */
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
/** Both passwords as digests; `code` is what the user read in the picture that `timestamp` names. */
export const UpdatePassword = older.post<{ oldPassword: string; password: string; code: string; timestamp: number }>(
  '/permission/Users/Current/Actions/ModifyPassword',
)
