/*
 * Defines the requests for signing in and out, user data, the tree of users, table settings and
 * dictionaries. `login` turns an account and a digest into a ticket-granting ticket,
 * `getServiceTicket` exchanges that for a service ticket, and `loginOut` deletes the ticket it is
 * given. These call `request` directly, while most others are built from `gateway` or `older`.
 */
import { define } from './define'
import { endpoints, request, type ApiResponse } from './request'
import type { UserInfo } from './userInfo'

export interface SignInForm {
  account: string
  /** The digest of the typed password. */
  password: string
}

export interface UserTreeNode {
  id: string
  /** For a user: the name, "/" and the account. */
  fullName: string
  type: 'company' | 'department' | 'user'
  hasChildren?: boolean
  children?: UserTreeNode[]
  parentId?: string
}

const quiet = { options: { load: false } }
/**
 * A request that adds a header must spread `asForm.header` again, as `login` does for `dversion`.
 * A second `header` replaces the whole object, and both content types would be lost.
 */
const asForm = { header: { Accept: 'application/json', 'Content-Type': 'application/x-www-form-urlencoded' }, ...quiet }
const gateway = endpoints('', 'gatewayApi')
const older = endpoints('/api')

/** Returns the ticket-granting ticket. */
export const login = (form: SignInForm, dversion: string) =>
  request<{ ticket: string; ecid: string }>({
    url: '/sso/v1/tickets',
    method: 'post',
    data: form,
    serverCenter: 'proxySSOApi',
    ...asForm,
    header: { ...asForm.header, dversion },
  })

/** Returns a service ticket for the ticket-granting ticket. */
// unconfirmed: the path, the body and the answer
export const getServiceTicket = (ticket: string) =>
  request<{ ticket: string }>({
    url: `/sso/v1/tickets/${encodeURIComponent(ticket)}`,
    method: 'post',
    data: { service: define.baseURL.gatewayApi },
    serverCenter: 'proxySSOApi',
    ...asForm,
  })

/**
 * The ticket is encoded because it is a single part of the path, which a "/" in it would split.
 */
export const loginOut = (ticket: string) =>
  request({ url: `/sso/v1/tickets/${encodeURIComponent(ticket)}`, method: 'delete', serverCenter: 'proxySSOApi', ...quiet })

/**
 * Takes the same form as `login`, but goes through `older` and returns a token instead of a
 * ticket.
 */
export const getUserToken = older.post<SignInForm, { token: string }>('/oauth/Login', asForm)
/**
 * The header can differ between calls, so the request is built inside the function and called at
 * once with `query`.
 */
export const getUserDetail = (query: { userCode: string; tenantId: string }, header?: Record<string, string>) =>
  gateway.post<typeof query, UserInfo>('/upc/queryUserInfo', { ...quiet, header })(query)
export const getCurrentUser = older.get<void, UserInfo>('/app/AppUser')

export const getUserTree = gateway.post<{ ecid?: string }, UserTreeNode[]>('/upc/selector')
/** Like `getUserTree`, without a loading indicator. */
export const getUser = gateway.post<{ ecid?: string }, UserTreeNode[]>('/upc/selector', quiet)

export const postUserPassword = gateway.post<{ oldPassword: string; password: string; userId?: string }>('/upc/modifyUserPwd')
export const putUserInfo = gateway.post<Partial<UserInfo>>('/upc/modifyUserInfo')
export const updateAvatar = gateway.post<{ name: string; userId?: string }>('/upc/modifyAvatar')
export const versionUpdate = gateway.post<object>('/upc/checkup')

/**
 * The answer can be null, and `columns` can be absent, so callers must handle both.
 */
export const getTableSetting = gateway.post<{ key: string }, { columns?: unknown[] } | null>('/upc/getTableSetting')
export const setTableSetting = gateway.post<{ key: string; columns: unknown[] }>('/upc/setTableSetting')

export interface DictionaryEntry {
  enCode: string
  fullName: string
}

export const getDictionaryByCode = (code: string): Promise<ApiResponse<DictionaryEntry[]>> =>
  request({ url: `/mc/common/getListByTypeDataCode/${encodeURIComponent(code)}`, serverCenter: 'gatewayApi' })
