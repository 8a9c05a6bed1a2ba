import { addNum, decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { readArrivalLabel, type ArrivalLabel } from './arrivals/labels'
import type { LinkFields } from '@/kit/pages/link'
import type { arrivalDetail } from './links'
import { roundToUnit, toMainUnit } from './quantities'
import type { ArrivalLine, NewArrivalLine, OrderLine, PurchaseArrival, Quantity } from './records'
import { inOneUnit, inTwoUnits, type OrderedFields } from './queries/buyerOrSupplier'
import type { PurchasingService } from './service'
import { normalPurchase } from './usePurchaseTypes'

/** Settings by which the editions of purchasing differ. */
export interface PurchasingEdition {
  service: PurchasingService
  /** Folder with the pages for arrivals and the list of delivery notes. Default: the folder of the edition. */
  pageFolder?: string
  /** Reads a label scanned by the camera. Returns an error message if the label cannot be used. */
  readLabel: (text: string) => ArrivalLabel | string
  /** Reads a label scanned by the scan key of a handheld. Undefined in editions that do not support this. */
  readKey?: (text: string) => ArrivalLabel | string
  /** Further ways to create an arrival, besides from purchase orders. */
  createOptions: { label: string; address: string; query?: object }[]
  /** Parameters for the page of an arrival. */
  arrivalParams: (arrival: PurchaseArrival) => LinkFields<typeof arrivalDetail>
  /** Address of the page of an arrival, if it depends on the arrival. */
  pageFor?: (arrival: PurchaseArrival) => string
  /** Initial filters of the order lines. `no`: number of the order whose label was scanned. */
  orderSearch: (no: string) => {
    type?: { code: string; name: string }
    orderNo?: string
    searchKey?: string
    /** Supplier code, in editions with a filter for the supplier. */
    vendorCode?: string
  }
  /** Unit in which an order line is counted. */
  unitOf: (line: OrderLine) => string | undefined
  /** How much of an order line can still be delivered. */
  openQuantity: (line: OrderLine) => number
  /** Remaining quantity of an order line, if the service provides it. */
  restOf: (line: OrderLine) => Quantity | undefined
  /** End of the error message for a quantity above the open one. */
  excessText: string
  /** Initial value of the delivered quantity. */
  proposedQuantity: (line: OrderLine) => Quantity | undefined
  /** Request format of an order line in a new arrival. `quantity`: the delivered quantity. */
  newLine: (line: OrderLine, quantity: number) => NewArrivalLine
  /** Request format of an order line that is added to an existing arrival. */
  addedLine: (line: OrderLine) => NewArrivalLine
  /** Request format of an order line on a delivery note. */
  deliveredLine: (line: OrderLine) => NewArrivalLine
  /** Whether an arrived quantity means that the line has not been counted yet. */
  isUncounted: (quantity?: Quantity) => boolean
  /** Key for deleting a line of a delivery note. */
  deliveryLineKey: (line: ArrivalLine) => string
  /** Fields for the ordered quantity on the list and on the detail page. */
  orderedFields: OrderedFields
  /** Address of the page with the inspection result of a delivered line. */
  inspectionAddress: string
}

const commonFields = ({ orderNo, rowIndex, detailRemark, storageCode }: OrderLine): NewArrivalLine => ({
  orderNo,
  orderRowIndex: rowIndex,
  remark: detailRemark,
  storageCode,
})

/** An added line arrives with its whole remaining quantity. If that is unknown, the quantity that has arrived so far is sent. */
const arrivingQuantity = (remainingQuantity: Quantity | undefined, { detailArrivalQuantity }: OrderLine) =>
  isNull(remainingQuantity) ? detailArrivalQuantity : remainingQuantity

const openQuantity = (line: OrderLine) =>
  roundToUnit(decimal(line.detailOrderQuantity).minus(decimal(line.detailArrivalQuantity)), line.unitMeasure)
/** Many services only return the ordered and the arrived quantity. */
const restOf = (line: OrderLine) => (isNull(line.syQty) && !isNull(line.detailOrderQuantity) ? openQuantity(line) : line.syQty)

export const classicPurchasing: Omit<PurchasingEdition, 'service'> = {
  readLabel: readArrivalLabel,
  createOptions: [],
  arrivalParams: ({ id, isEdit, arrivalNo }) => ({ id, isEdit, arrivalNo, isCreate: 'false' }),
  orderSearch: no => ({ type: normalPurchase, orderNo: no }),
  unitOf: ({ unitName }) => unitName,
  openQuantity,
  restOf,
  excessText: '大于需求数量！',
  proposedQuantity: () => '',
  newLine: (line, quantity): NewArrivalLine => ({
    ...commonFields(line),
    arrivalQuantity: quantity,
    shipQuantity: quantity,
    urgent: line.urgent,
  }),
  addedLine: (line): NewArrivalLine => ({
    ...commonFields(line),
    arrivalQuantity: arrivingQuantity(restOf(line), line),
    syQty: line.syQty,
    urgent: line.urgent,
  }),
  deliveredLine: (line): NewArrivalLine => ({
    ...commonFields(line),
    arrivalQuantity: arrivingQuantity(restOf(line), line),
    salesOrderNoList: line.salesOrderNoList,
  }),
  isUncounted: isNull,
  deliveryLineKey: ({ id, primaryCode }) => primaryCode ?? id,
  orderedFields: inOneUnit,
  inspectionAddress: '/pages/kzrqr/iqc/detailEdit/index',
}

const orderUnit = ({ convertOrderUnitCode, convertOrderUnitName, convertCoefficient }: OrderLine): NewArrivalLine => ({
  convertArrivalUnitCode: convertOrderUnitCode,
  convertArrivalUnitName: convertOrderUnitName,
  convertCoefficient,
})

/** `syQty` does not include returned goods in these editions, although the supplier delivers them again. */
const withReturned = ({ syQty, returnQuantity }: OrderLine) => (isNull(syQty) ? undefined : addNum(syQty, returnQuantity))
const addedInOrderUnit = (line: OrderLine): NewArrivalLine => ({
  ...orderUnit(line),
  arrivalQuantity: arrivingQuantity(withReturned(line), line),
})

/** vantrel and lumbrisk: arrivals are counted in the unit of the order. */
export const purchasingInOrderUnits: Omit<PurchasingEdition, 'service'> = {
  ...classicPurchasing,
  unitOf: ({ convertOrderUnitName }) => convertOrderUnitName,
  openQuantity: line =>
    decimal(line.convertOrderQuantity)
      .minus(decimal(line.detailArrivalQuantity))
      .plus(decimal(line.rejectQuantity))
      .plus(decimal(line.returnQuantity))
      .toNumber(),
  restOf: withReturned,
  newLine: (line, quantity): NewArrivalLine => ({
    ...classicPurchasing.newLine(line, quantity),
    itemCode: line.itemCode,
    shipQuantity: toMainUnit(quantity, line),
    convertShipQuantity: quantity,
    ...orderUnit(line),
  }),
  addedLine: line => ({ ...classicPurchasing.addedLine(line), ...addedInOrderUnit(line) }),
  deliveredLine: line => ({ ...classicPurchasing.deliveredLine(line), ...addedInOrderUnit(line) }),
  deliveryLineKey: ({ id }) => id,
  orderedFields: inTwoUnits,
  inspectionAddress: '../../kzriqc/components/checkItem/detail',
}
