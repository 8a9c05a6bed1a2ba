import { endpoints } from '@/api/request'
import type { PurchaseArrival, Quantity, Storage } from '@/business/purchasing/records'
import { createPurchasingService, type SentArrival } from '@/business/purchasing/service'
import { storedNumber } from '@/utils/decimal'
import type { HandArrival } from './hand/records'

/** The money of the tenant, with the decimal places of its amounts and of what a unit costs. */
export interface Currency {
  currencyCode: string
  moneyDecimal: number
  unitDecimal: number
}

/** Who takes care of an arrival. */
export interface Handled {
  purchaserId?: string
  purchaser?: string
}

export interface Vendor {
  vendorCode: string
  vendorName: string
  /** The tax rate, and whom to call. */
  vat?: Quantity
  contactUser?: string
  contact?: string
}

/** Somebody who buys for the tenant. */
export interface Handler {
  userCode: string
  userName: string
}

const base = '/ypms/imc/web'
const { get, post } = endpoints(base, 'gatewayApi')
const baseCurrency = get<void, Partial<Currency> | null>('/basic/getBaseCurrencyInfo')

/** A stored arrival may have the id of its handler where others have his name. */
export const withHandler = ({
  purchaserName,
  ...arrival
}: PurchaseArrival & Handled & { purchaserName?: string }): PurchaseArrival & Handled =>
  purchaserName ? { ...arrival, purchaser: purchaserName, purchaserId: arrival.purchaserId || arrival.purchaser } : arrival

const common = createPurchasingService(base, '/ypms/web/common', currentPage => ({ currentPage }))

/** The purchasing service of lumbrisk, with what it has beside the common calls. */
// The paths below are unconfirmed.
export const service = {
  ...common,
  /** Lines are looked for among several suppliers at once. */
  getDetailListByArrival: ({ vendorCode, ...asked }: Parameters<typeof common.getDetailListByArrival>[0]) =>
    common.getDetailListByArrival({ ...(vendorCode ? { vendorCodeList: [vendorCode] } : {}), ...asked }),
  async getPurchaseArrivalDetail(id: string) {
    const reply = await common.getPurchaseArrivalDetail(id)
    return { ...reply, data: reply.data && withHandler(reply.data) }
  },
  /** Where it does not say how many places it has, no price loses any. */
  async getBaseCurrencyInfo() {
    const { currencyCode, moneyDecimal, unitDecimal } = (await baseCurrency()).data ?? {}
    return {
      currencyCode: currencyCode ?? '',
      moneyDecimal: storedNumber(moneyDecimal) ?? 6,
      unitDecimal: storedNumber(unitDecimal) ?? 6,
    }
  },
  /** The suppliers from whom somebody buys. */
  getVendorList: post<{ status: 'Y'; userCode?: string }, Vendor[] | null>('/basic/getVendorList'),
  getVendorStorageList: post<{ status: 'Y'; userCode?: string }, Vendor[]>('/basic/getVendorStorageList'),
  queryAllList: get<void, Handler[]>('/basic/queryAllList'),
  /** Without those at suppliers. */
  getStorageCategoryListNoOut: get<object, Storage[]>('/basic/getStorageCategoryListNoOut'),
  getUnitList: get<void, { unitCode: string }[]>('/basic/getUnitList'),
  createSourcePurchaseArrival: post<SentArrival<HandArrival> & { purchaseTypeName?: string }, { arrivalNo?: string } | null>(
    '/purchaseArrival/createSourcePurchaseArrival',
  ),
}
