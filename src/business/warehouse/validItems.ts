import { endpoints } from '@/api/request'

/** Material. Documents name the fields `materialNo`, `modelName` and `modelSpec`. */
export interface ValidItem {
  itemCode?: string
  materialNo?: string
  itemName?: string
  modelName?: string
  itemSpec?: string
  modelSpec?: string
  unitName?: string
}

const { get } = endpoints('/sm/basic/', 'gatewayApi')

/** Returns a usable material. For any other code, the reply has no data or is an error, possibly without a message. */
export const sacAddMarterial = get<{ materialNo: string }, ValidItem | null>('getValidItemInfoByCode', {
  specialRes: true,
  // unconfirmed: the error codes
  specialResCode: [400, 404, 500],
})
