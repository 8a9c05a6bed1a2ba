import { storage } from '@/kit/storage'
import { endpoints } from './request'

const { get } = endpoints('/qr', 'gatewayApi')

/** A list that the quality service also gives to other trades. It takes the token in the query, and in no other way. */
export function external<Answer, Query extends object = object>(name: string) {
  const send = get<object, Answer | null>(`/external/${name}`, { options: { load: false } })
  return (query?: Query) => send({ ...query, token: storage.get<string>('token') ?? '' })
}

/** All people of the tenant. */
export const getUsersInfoList = external<{ id: string; account: string; realName: string }[]>('getUsersInfoList')
