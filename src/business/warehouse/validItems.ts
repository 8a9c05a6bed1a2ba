import { endpoints } from '@/api/request'

/** A material by its own names, or by those that documents use. */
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

/** A material that may be used. For any other code there is no data, or a refusal that may go without a reason. */
export const sacAddMarterial = get<{ materialNo: string }, ValidItem | null>('getValidItemInfoByCode', {
  specialRes: true,
  // unconfirmed: the codes of a refusal
  specialResCode: [400, 404, 500],
})
