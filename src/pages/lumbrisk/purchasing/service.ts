import { endpoints } from '@/api/request'
import type { PurchaseArrival, Quantity, Storage } from '@/business/purchasing/records'
import { createPurchasingService, type SentArrival } from '@/business/purchasing/service'
import { storedNumber } from '@/utils/decimal'
import type { HandArrival } from './hand/records'

/** Currency of the tenant, with the decimal places of amounts and of unit prices. */
export interface Currency {
  currencyCode: string
  moneyDecimal: number
  unitDecimal: number
}

/** Person who handles an arrival: id and name. */
export interface HandledBy {
  purchaserId?: string
  purchaser?: string
}

export interface Vendor {
  vendorCode: string
  vendorName: string
  /** Tax rate in percent. */
  vat?: Quantity
  contactUser?: string
  contact?: string
}

/** Buyer of the tenant. */
export interface Handler {
  userCode: string
  userName: string
}

const base = '/ypms/imc/web'
const { get, post } = endpoints(base, 'gatewayApi')
const baseCurrency = get<void, Partial<Currency> | null>('/basic/getBaseCurrencyInfo')

/** Stored arrivals may have the id of the handler in `purchaser` and the name in `purchaserName`. */
export const withHandler = ({
  purchaserName,
  ...arrival
}: PurchaseArrival & HandledBy & { purchaserName?: string }): PurchaseArrival & HandledBy =>
  purchaserName ? { ...arrival, purchaser: purchaserName, purchaserId: arrival.purchaserId || arrival.purchaser } : arrival

const common = createPurchasingService(base, '/ypms/web/common', currentPage => ({ currentPage }))

/** Purchasing service of lumbrisk: the common calls and some of its own. */
// unconfirmed: the paths below
export const service = {
  ...common,
  /** Order lines can be searched for several suppliers at once. */
  getDetailListByArrival: ({ vendorCode, ...query }: Parameters<typeof common.getDetailListByArrival>[0]) =>
    common.getDetailListByArrival({ ...(vendorCode ? { vendorCodeList: [vendorCode] } : {}), ...query }),
  async getPurchaseArrivalDetail(id: string) {
    const reply = await common.getPurchaseArrivalDetail(id)
    return { ...reply, data: reply.data && withHandler(reply.data) }
  },
  /** Unknown decimal places default to 6, so that no price is rounded noticeably. */
  async getBaseCurrencyInfo() {
    const { currencyCode, moneyDecimal, unitDecimal } = (await baseCurrency()).data ?? {}
    return {
      currencyCode: currencyCode ?? '',
      moneyDecimal: storedNumber(moneyDecimal) ?? 6,
      unitDecimal: storedNumber(unitDecimal) ?? 6,
    }
  },
  /** Suppliers of a buyer. */
  getVendorList: post<{ status: 'Y'; userCode?: string }, Vendor[] | null>('/basic/getVendorList'),
  getVendorStorageList: post<{ status: 'Y'; userCode?: string }, Vendor[]>('/basic/getVendorStorageList'),
  queryAllList: get<void, Handler[]>('/basic/queryAllList'),
  /** Warehouses, without those at suppliers. */
  getStorageCategoryListNoOut: get<object, Storage[]>('/basic/getStorageCategoryListNoOut'),
  getUnitList: get<void, { unitCode: string }[]>('/basic/getUnitList'),
  createSourcePurchaseArrival: post<SentArrival<HandArrival> & { purchaseTypeName?: string }, { arrivalNo?: string } | null>(
    '/purchaseArrival/createSourcePurchaseArrival',
  ),
}
