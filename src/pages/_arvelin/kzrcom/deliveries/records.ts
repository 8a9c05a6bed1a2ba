import type { Delivery, DeliveryContact, DeliveryLine } from '@/business/sales/deliveries/records'
import type { Quantity } from '@/business/sales/records'

/** What is entered for every delivery, whatever else its head says. */
export type WrittenHead = DeliveryContact &
  Pick<Delivery, 'custCode' | 'omDeliverdate' | 'remark'> &
  Partial<Pick<Delivery, 'id' | 'omDeliverorder' | 'omState' | 'omStatename'>>

/** Goods that are weighed are sold in large packages of several small packets, or by the kilogram. */
export type SaleMethod = 'byLargePackage' | 'byKg'

/** A batch as it lies on one shelf, and what is delivered of it. */
export interface DeliveryBatch {
  id?: string
  batchNo?: string
  /** What lies on that shelf of the batch. */
  shelfModelId?: string | number
  /** Grams of a small packet, and those that the customer is told. */
  grammage?: Quantity | null
  customGrammage?: Quantity | null
  /** How much there is, and how many small packets. */
  availableQuantity?: Quantity | null
  batchNoUnitNum?: Quantity | null
  /** What leaves, and how many small packets. Of stock that nobody has taken yet, all its packets. */
  quantity?: Quantity | null
  unitNum?: Quantity | null
  /** What the customer gets on top of it. */
  multipleQuantity?: Quantity | null
  multipleUnitNum?: Quantity | null
  deliveryWeight?: Quantity | null
  /** The delivery, once it is stored. */
  deliverProductinfoId?: string
}

/** What arvelin delivers of a product to a customer. */
export interface SentLine extends DeliveryLine {
  saleMethod?: SaleMethod | ''
  saleMethodName?: string
  /** Small packets of a large package. */
  packageAmount?: Quantity | null
  /** What the customer gets on top of the quantity that he pays for. */
  omDeliverMultipleQuantity?: Quantity | null
  batchNoList?: DeliveryBatch[] | null
}
