import type { DictionaryEntry } from '@/api/account'
import type { SalesService } from '../../service'
import type { LineOrigin } from '../records'

export const originOptions: { value: LineOrigin; label: string }[] = [
  { value: 'order', label: '订单' },
  { value: 'customer', label: '客户' },
]

/** Options for the inspection of the goods before delivery. */
export const inspectionOptions = [
  { value: 'false', label: '不需要' },
  { value: 'true', label: '需要' },
]

/** Labels and fields of the shipping details. */
export const shippingFields = [
  ['进仓编号', 'omInputNo'],
  ['货运公司', 'omTransCompany'],
  ['净重', 'omNetWeight'],
  ['毛重', 'omRoughWeight'],
  ['集装箱大小', 'omContainerInfo'],
] as const

/** Loads the shipping methods. */
export const askTransTypes = async ({ queryDictByCode }: Pick<SalesService, 'queryDictByCode'>) =>
  // unconfirmed: the code of the dictionary
  ((await queryDictByCode('omTransType')).data ?? []).map(({ enCode, fullName }: DictionaryEntry) => ({
    value: String(enCode),
    label: fullName,
  }))
