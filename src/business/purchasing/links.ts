import { pageLink, type PageLink } from '@/kit/pages/link'
import type { PurchasingEdition } from './edition'
import type { Material, OrderLine } from './records'

// Addresses are written as seen from any page of the trade, such as "purchaseArrival/index".

/** Page that creates an arrival from open order lines. */
export const orderChoice = pageLink<{ no?: string; purchaseTypeValue?: string; purchaseTypeLabel?: string }>(
  '../purchaseArrival/chooseOrders',
)

/** Page of an arrival. `isEdit`: "false" opens it read-only. */
export const arrivalDetail = pageLink<{
  id: string
  arrivalNo?: string
  isEdit?: string | boolean
  isCreate?: string
  arrivalType?: string
  status?: string
}>('../purchaseArrival/detail', '', { id: true })

/** Page that submits arrivals to inspection. `ids`: their numbers, joined by ",". */
export const inspectionOrder = pageLink<{ ids: string }>('../purchaseArrival/submitInspection', '', { ids: true })

interface ArrivalHeadParams {
  arrivalNo?: string
  /** Purchase type. */
  segment3?: string
  vendorCode?: string
  shipDate?: string
}
/** Pages that add order lines to an arrival or to a delivery note. */
export const moreForArrival = pageLink<ArrivalHeadParams, OrderLine[]>('../purchaseArrival/addItem', 'handleDataItem')
export const moreForDelivery = pageLink<ArrivalHeadParams, OrderLine[]>('../supplierDeliveryManage/chooseOrders', 'handleData')

/**
 * Page that selects purchasable materials. `chosen`: codes of the materials already in the document; `sourceVendorCode`: supplier
 * that has to offer them.
 */
export const materialChoice = pageLink<{ chosen?: string[]; sourceVendorCode?: string }, Material[]>(
  '../purchaseOrder/selectMaterial',
  'selectedList',
)

/** Page of a delivery note. Without `id` it creates a new one. */
export const deliveryNote = pageLink<{
  id?: string
  arrivalNo?: string
  isEdit?: string | boolean
  isCreate?: string
  shipDate?: string
}>('../supplierDeliveryManage/detail')

/** Read-only page of a purchase order with its lines. */
// unconfirmed: the address
export const wholeOrder = pageLink<{ orderNo: string }>('../purchaseOrder/detail', '', { orderNo: true })

export const buyerLineDetail = pageLink<{ item: OrderLine }>('../purchaserOrderQuery/detail', '', { item: true })
export const supplierLineDetail = pageLink<{ item: OrderLine }>('../supplierOrderQuery/detail', '', { item: true })

export const arrivalList = pageLink('../purchaseArrival/index')
export const deliveryList = pageLink('../supplierDeliveryManage/index')

/** Address of a purchasing page. Some editions use the pages of another folder. */
export const addressIn = ({ pageFolder }: Pick<PurchasingEdition, 'pageFolder'>, { address }: PageLink<never, unknown>) =>
  pageFolder ? address.replace('..', `/pages/${pageFolder}`) : address
