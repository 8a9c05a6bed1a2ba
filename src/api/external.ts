import { storage } from '@/kit/storage'
import { endpoints } from './request'

const { get } = endpoints('/qr', 'gatewayApi')

/** A list of the quality service that other trades use, too. It accepts the token only in the query. */
export function external<Answer, Query extends object = object>(name: string) {
  const loadList = get<object, Answer | null>(`/external/${name}`, { options: { load: false } })
  return (query?: Query) => loadList({ ...query, token: storage.get<string>('token') ?? '' })
}

/** All users of the tenant. */
export const getUsersInfoList = external<{ id: string; account: string; realName: string }[]>('getUsersInfoList')
