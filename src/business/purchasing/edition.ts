import { decimal } from '@/utils/decimal'
import { readArrivalLabel, type ArrivalLabel } from './arrivals/labels'
import type { GivenTo } from '@/kit/pages/link'
import type { arrivalDetail } from './links'
import { toUnit } from './quantities'
import type { ArrivalLine, OrderLine, PurchaseArrival, Quantity } from './records'
import { inOneUnit, type OrderedFields } from './queries/sides'
import type { PurchasingService } from './service'

/** What an edition does in its own way. */
export interface PurchasingEdition {
  service: PurchasingService
  /** The folder whose arrivals and lists of deliveries are opened, if not its own. */
  pagesOf?: string
  /** What a label that the camera reads stands for; a text says why it cannot be taken. */
  readLabel: (text: string) => ArrivalLabel | string
  /** The same for the scan key of a handheld, in editions that read labels with it. */
  readKey?: (text: string) => ArrivalLabel | string
  /** How a new arrival begins, if not with orders. */
  otherWays: { label: string; address: string; given?: object }[]
  /** What the page of an arrival is told about it. */
  openedWith: (arrival: PurchaseArrival) => GivenTo<typeof arrivalDetail>
  /** How much of an order line can still be delivered. */
  openQuantity: (line: OrderLine) => number
  /** What stands in the field for the delivered quantity before anybody types. */
  proposed: (line: OrderLine) => Quantity | undefined
  /** An order line as it begins an arrival, with the quantity that is delivered. */
  newLine: (line: OrderLine, quantity: number) => object
  /** The same as it is added to an arrival that is there. */
  addedLine: (line: OrderLine) => object
  /** The same on a delivery note. */
  deliveredLine: (line: OrderLine) => object
  /** By what a line of a delivery note is deleted. */
  deliveryLineKey: (line: ArrivalLine) => string
  /** How a list and a page show what was ordered. */
  ordered: OrderedFields
  /** Where the incoming inspection of a delivered line is read. */
  inspection: (id: string) => { address: string; given: object }
}

const shared = ({ orderNo, rowIndex, detailRemark, storageCode }: OrderLine) => ({
  orderNo,
  orderRowIndex: rowIndex,
  remark: detailRemark,
  storageCode,
})

export const classicPurchasing: Omit<PurchasingEdition, 'service'> = {
  readLabel: readArrivalLabel,
  otherWays: [],
  openedWith: ({ id, isEdit, arrivalNo }) => ({ id, isEdit, arrivalNo, isCreate: 'false' }),
  openQuantity: line => toUnit(decimal(line.detailOrderQuantity).minus(decimal(line.detailArrivalQuantity)), line),
  proposed: () => '',
  newLine: (line, quantity) => ({
    ...shared(line),
    arrivalQuantity: quantity,
    shipQuantity: quantity,
    urgent: line.urgent,
  }),
  addedLine: line => ({ ...shared(line), arrivalQuantity: line.detailArrivalQuantity, syQty: line.syQty, urgent: line.urgent }),
  deliveredLine: line => ({
    ...shared(line),
    arrivalQuantity: decimal(line.detailArrivalQuantity).eq(0) ? line.syQty : line.detailArrivalQuantity,
    salesOrderNoList: line.salesOrderNoList,
  }),
  deliveryLineKey: ({ id, primaryCode = id }) => primaryCode,
  ordered: inOneUnit,
  inspection: id => ({
    address: '/pages/kzrqr/iqc/detailEdit/index',
    given: { id, isEdit: 'false', performType: 1 },
  }),
}
