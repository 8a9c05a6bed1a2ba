import { createPurchasingService } from '@/business/purchasing/service'
import type { BatchProperty } from '@/components/batches/properties'
import { endpoints } from '@/api/request'

const base = '/ipms/imc/web'
const lookups = '/ipms/web/common'
const common = endpoints(lookups, 'gatewayApi')
const quiet = { options: { load: false } }

export interface Vendor {
  id?: string
  vendorCode: string
  vendorName?: string
}

/** The purchasing service of vantrel, with what it has beside the common calls. */
export const service = {
  ...createPurchasingService(base, lookups, (pageNo, list) => (list === 'arrivals' ? { pageNo } : { currentPage: pageNo })),
  getVendorListPage: common.post<{ vendorNamePinyin: string; pageSize: number }, { list?: Vendor[] } | null>(
    '/queryVendorPinyinPage',
    quiet,
  ),
  /** New numbers, for batches among others. */
  getSerialApi: common.post<{ num: number; serialCode: string; vendorCode?: string }, string[] | null>('/getSerialApi', quiet),
  /** `sourceRowIndex`: how many batches the line has already. */
  getBatchProperties: endpoints(base, 'gatewayApi').post<
    { itemCode: string; sourceRowIndex: number; sourceType: '2' },
    BatchProperty[] | null
  >('/propertyItem/queryList', quiet),
}
