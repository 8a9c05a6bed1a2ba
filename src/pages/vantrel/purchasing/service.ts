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

/** Purchasing service of vantrel: the common calls and some of its own. */
export const service = {
  ...createPurchasingService(base, lookups, (pageNo, list) => (list === 'arrivals' ? { pageNo } : { currentPage: pageNo })),
  getVendorListPage: common.post<{ vendorNamePinyin: string; pageSize: number }, { list?: Vendor[] } | null>(
    '/queryVendorPinyinPage',
    quiet,
  ),
  /** Generates new numbers, for example for batches. */
  getSerialApi: common.post<{ num: number; serialCode: string; vendorCode?: string }, string[] | null>('/getSerialApi', quiet),
  /** `sourceRowIndex`: number of batches that the line already has. */
  getBatchProperties: endpoints(base, 'gatewayApi').post<
    { itemCode: string; sourceRowIndex: number; sourceType: '2' },
    BatchProperty[] | null
  >('/propertyItem/queryList', quiet),
}
