import type { Delivery, DeliveryContact, DeliveryLine } from '@/business/sales/deliveries/records'
import type { Quantity } from '@/business/sales/records'

/** Header fields that the user enters for every delivery. */
export type WrittenHead = DeliveryContact &
  Pick<Delivery, 'custCode' | 'omDeliverdate' | 'remark'> &
  Partial<Pick<Delivery, 'id' | 'omDeliverorder' | 'omState' | 'omStatename'>>

/** Ways of sale for weighed goods: in large packages of several small packets, or by the kilogram. */
export type SaleMethod = 'byLargePackage' | 'byKg'

/** A batch on one shelf, and the quantities that are delivered of it. */
export interface DeliveryBatch {
  id?: string
  batchNo?: string
  /** Id of the stock record for the batch on its shelf. */
  shelfModelId?: string | number
  /** Grams per small packet: the actual weight, and the one that the customer is told. */
  grammage?: Quantity | null
  customGrammage?: Quantity | null
  /** Available stock: the quantity, and the number of small packets. */
  availableQuantity?: Quantity | null
  batchNoUnitNum?: Quantity | null
  /**
   * To deliver: the quantity, and the number of small packets. In a list of stock, `unitNum` is the number of available packets.
   */
  quantity?: Quantity | null
  unitNum?: Quantity | null
  /** Extra quantity that the customer does not pay for, and its number of small packets. */
  multipleQuantity?: Quantity | null
  multipleUnitNum?: Quantity | null
  deliveryWeight?: Quantity | null
  /** Id of the delivery, once it is stored. */
  deliverProductinfoId?: string
}

/** Delivery line with the fields that only arvelin has. */
export interface SentLine extends DeliveryLine {
  saleMethod?: SaleMethod | ''
  saleMethodName?: string
  /** Number of small packets in a large package. */
  packageAmount?: Quantity | null
  /** Extra quantity that the customer does not pay for. */
  omDeliverMultipleQuantity?: Quantity | null
  batchNoList?: DeliveryBatch[] | null
}
