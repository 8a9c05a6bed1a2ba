import { pageLink, type PageLink } from '@/kit/pages/link'
import type { PurchasingEdition } from './edition'
import type { Material, OrderLine } from './records'

// Addresses are written as seen from any page of the trade, such as "purchaseArrival/index".

/** Open lines of orders, from which an arrival is made. */
export const orderChoice = pageLink<{ no?: string; purchaseTypeValue?: string; purchaseTypeLabel?: string }>(
  '../purchaseArrival/chooseOrders',
)

/** An arrival. `isEdit`: "true" to change it. */
export const arrivalDetail = pageLink<{
  id: string
  arrivalNo?: string
  isEdit?: string | boolean
  isCreate?: string
  arrivalType?: string
  status?: string
}>('../purchaseArrival/detail', '', { id: true })

/** Arrivals whose goods are sent to inspection: their numbers, joined by ",". */
export const inspectionOrder = pageLink<{ ids: string }>('../purchaseArrival/submitInspection', '', { ids: true })

interface ForArrival {
  arrivalNo?: string
  /** The purchase type. */
  segment3?: string
  vendorCode?: string
  shipDate?: string
}
/** More lines of orders for an arrival, and for a delivery note. */
export const moreForArrival = pageLink<ForArrival, OrderLine[]>('../purchaseArrival/addItem', 'handleDataItem')
export const moreForDelivery = pageLink<ForArrival, OrderLine[]>('../supplierDeliveryManage/chooseOrders', 'handleData')

/** Materials that are bought. `chosen`: the codes of those that are there already; `sourceVendorCode`: who has to sell them. */
export const materialChoice = pageLink<{ chosen?: string[]; sourceVendorCode?: string }, Material[]>(
  '../purchaseOrder/selectMaterial',
  'selectedList',
)

/** A delivery note of the supplier; a new one without `id`. */
export const deliveryNote = pageLink<{
  id?: string
  arrivalNo?: string
  isEdit?: string | boolean
  isCreate?: string
  shipDate?: string
}>('../supplierDeliveryManage/detail')

/** A purchase order with its lines, to read. */
// unconfirmed
export const wholeOrder = pageLink<{ orderNo: string }>('../purchaseOrder/detail', '', { orderNo: true })

export const boughtLine = pageLink<{ item: OrderLine }>('../purchaserOrderQuery/detail', '', { item: true })
export const soldLine = pageLink<{ item: OrderLine }>('../supplierOrderQuery/detail', '', { item: true })

export const arrivalList = pageLink('../purchaseArrival/index')
export const deliveryList = pageLink('../supplierDeliveryManage/index')

/** Where a page of the trade is, if it is one of another folder. */
export const elsewhere = ({ pagesOf }: Pick<PurchasingEdition, 'pagesOf'>, { address }: PageLink<never, unknown>) =>
  pagesOf ? address.replace('..', `/pages/${pagesOf}`) : address
