import { pageLink } from '@/kit/pages/link'
import type { ChosenMaterial } from './materials'
import type { ChosenProduct } from './orders/orderForm'
import type { VendorDetailEntry } from './continuing/vendorLine'
import type { BatchStockRow, Figure, OrderTraits, OutsourcingOrderRow, StoragePlace } from './records'

/** Whoever has changed an order says so to all pages below, and the list is loaded anew. */
const changed = 'sucessBack'

export const orderForm = pageLink<{ item?: { workOrderId?: string } }, false>('./addOrEdit', changed)
export const orderDetail = pageLink<{ item: { workOrderId: string } }, false>('./detail', changed, { item: true })
export const receipt = pageLink<{ item: { workOrderId: string } }, false>('./ReceivingMaterials', changed, { item: true })
/** Takes the place of the receipt. `isTyped`: that holds work of the user, which is saved only there. */
export const continuing = pageLink<{ isTyped?: 'Y' }, false>('./continueOutsourcing', changed)

export type IssuedOrder = Pick<
  OutsourcingOrderRow,
  'workOrderId' | 'productCode' | 'productName' | 'operationNo' | 'byPacket' | 'processType'
>
export const materialIssue = pageLink<{ item: IssuedOrder }, false>('./issueMaterials', changed, { item: true })

export const productChoice = pageLink<object, ChosenProduct>('./chooseProductOrOrder', 'productInfo')
/** One that a product is made of, or any other. */
export const materialChoice = pageLink<{ itemCode?: string; processCode?: string }, ChosenMaterial>(
  './chooseMaterial',
  'productSelectInfo',
)
type Levels = 'factoryCode' | 'warehouseCode' | 'warehouseAreaCode' | 'warehouseSpaceCode'
type MaterialPlace = Pick<StoragePlace, Levels> & { itemCode: string }
/** The batches of a material at one place. */
export const batchChoice = pageLink<{ itemObj: MaterialPlace }, BatchStockRow>('./chooseBatchNo', 'batchNoInfo', {
  itemObj: true,
})

interface SentOn extends OrderTraits {
  lossRatio: Figure
  /** What there is to be sent on. */
  receivedNum: Figure
}
/** The vendor of the next process and how much goes there; a given line is changed. */
export const vendorChoice = pageLink<{ item: SentOn; line?: VendorDetailEntry }, VendorDetailEntry>(
  './chooseVendor',
  'vendorDetail',
  { item: true },
)
