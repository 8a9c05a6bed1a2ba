import { pageLink } from '@/kit/pages/link'
import type { ChosenMaterial } from './materials'
import type { ChosenProduct } from './orders/orderForm'
import type { VendorDetailEntry } from './continuing/vendorLine'
import type { BatchStockRow, Figure, OrderTraits, OutsourcingOrderRow, StoragePlace } from './records'

/** Event with which a page tells all pages below that it has changed an order, so that the list is reloaded. */
const changeEvent = 'sucessBack'

export const orderForm = pageLink<{ item?: { workOrderId?: string } }, false>('./addOrEdit', changeEvent)
export const orderDetail = pageLink<{ item: { workOrderId: string } }, false>('./detail', changeEvent, { item: true })
export const receipt = pageLink<{ item: { workOrderId: string } }, false>('./ReceivingMaterials', changeEvent, { item: true })
/**
 * Page that replaces the receipt and saves it together with the next issue. `isTyped` is set if the receipt contains unsaved
 * work.
 */
export const continuing = pageLink<{ isTyped?: 'Y' }, false>('./continueOutsourcing', changeEvent)

export type IssuedOrder = Pick<
  OutsourcingOrderRow,
  'workOrderId' | 'productCode' | 'productName' | 'operationNo' | 'byPacket' | 'processType'
>
export const materialIssue = pageLink<{ item: IssuedOrder }, false>('./issueMaterials', changeEvent, { item: true })

export const productChoice = pageLink<object, ChosenProduct>('./chooseProductOrOrder', 'productInfo')
/** Page on which a material is chosen, from the bill of materials of a product or from all materials. */
export const materialChoice = pageLink<{ itemCode?: string; processCode?: string }, ChosenMaterial>(
  './chooseMaterial',
  'productSelectInfo',
)
type Levels = 'factoryCode' | 'warehouseCode' | 'warehouseAreaCode' | 'warehouseSpaceCode'
type MaterialPlace = Pick<StoragePlace, Levels> & { itemCode: string }
/** Page on which a batch of a material at one place is chosen. */
export const batchChoice = pageLink<{ itemObj: MaterialPlace }, BatchStockRow>('./chooseBatchNo', 'batchNoInfo', {
  itemObj: true,
})

interface ReceivedItem extends OrderTraits {
  lossRatio: Figure
  /** Quantity that can be sent on. */
  receivedNum: Figure
}
/** Page on which the vendor of the next process is chosen, with the quantity to send there. A given `line` is edited. */
export const vendorChoice = pageLink<{ item: ReceivedItem; line?: VendorDetailEntry }, VendorDetailEntry>(
  './chooseVendor',
  'vendorDetail',
  { item: true },
)
