import { addNum, decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { readArrivalLabel, type ArrivalLabel } from './arrivals/labels'
import type { GivenTo } from '@/kit/pages/link'
import type { arrivalDetail } from './links'
import { roundToUnit, toMainUnit } from './quantities'
import type { ArrivalLine, NewArrivalLine, OrderLine, PurchaseArrival, Quantity } from './records'
import { inOneUnit, inTwoUnits, type OrderedFields } from './queries/buyerOrSupplier'
import type { PurchasingService } from './service'
import { normalPurchase } from './usePurchaseTypes'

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
  /** Where that page is, if it depends on the arrival. */
  pageFor?: (arrival: PurchaseArrival) => string
  /** What the lines of orders are narrowed by at first. `no`: the order whose label was scanned. */
  orderSearch: (no: string) => {
    type?: { code: string; name: string }
    orderNo?: string
    searchKey?: string
    /** Of the supplier, where the user can choose one. */
    vendorCode?: string
  }
  /** In which unit an order line is counted. */
  unitOf: (line: OrderLine) => string | undefined
  /** How much of an order line can still be delivered. */
  openQuantity: (line: OrderLine) => number
  /** What is still to come of it, as far as the service says so. */
  restOf: (line: OrderLine) => Quantity | undefined
  /** What is said of goods of which more comes. */
  excess: string
  /** What stands in the field for the delivered quantity before anybody types. */
  proposed: (line: OrderLine) => Quantity | undefined
  /** An order line as it begins an arrival, with the quantity that is delivered. */
  newLine: (line: OrderLine, quantity: number) => NewArrivalLine
  /** The same as it is added to an arrival that is there. */
  addedLine: (line: OrderLine) => NewArrivalLine
  /** The same on a delivery note. */
  deliveredLine: (line: OrderLine) => NewArrivalLine
  /** Whether somebody still has to count what arrived. */
  isUncounted: (quantity?: Quantity) => boolean
  /** By what a line of a delivery note is deleted. */
  deliveryLineKey: (line: ArrivalLine) => string
  /** How a list and a page show what was ordered. */
  ordered: OrderedFields
  /** Where the incoming inspection of a delivered line is read. */
  inspection: string
}

const shared = ({ orderNo, rowIndex, detailRemark, storageCode }: OrderLine): NewArrivalLine => ({
  orderNo,
  orderRowIndex: rowIndex,
  remark: detailRemark,
  storageCode,
})

/** All that is still to come arrives with a line that is added. What came before counts only where nobody says how much that is. */
const arriving = (rest: Quantity | undefined, { detailArrivalQuantity }: OrderLine) =>
  isNull(rest) ? detailArrivalQuantity : rest

const openQuantity = (line: OrderLine) =>
  roundToUnit(decimal(line.detailOrderQuantity).minus(decimal(line.detailArrivalQuantity)), line.unitMeasure)
/** Many services only say how much was ordered, and how much of it has come. */
const restOf = (line: OrderLine) => (isNull(line.syQty) && !isNull(line.detailOrderQuantity) ? openQuantity(line) : line.syQty)

export const classicPurchasing: Omit<PurchasingEdition, 'service'> = {
  readLabel: readArrivalLabel,
  otherWays: [],
  openedWith: ({ id, isEdit, arrivalNo }) => ({ id, isEdit, arrivalNo, isCreate: 'false' }),
  orderSearch: no => ({ type: normalPurchase, orderNo: no }),
  unitOf: ({ unitName }) => unitName,
  openQuantity,
  restOf,
  excess: '大于需求数量！',
  proposed: () => '',
  newLine: (line, quantity): NewArrivalLine => ({
    ...shared(line),
    arrivalQuantity: quantity,
    shipQuantity: quantity,
    urgent: line.urgent,
  }),
  addedLine: (line): NewArrivalLine => ({
    ...shared(line),
    arrivalQuantity: arriving(restOf(line), line),
    syQty: line.syQty,
    urgent: line.urgent,
  }),
  deliveredLine: (line): NewArrivalLine => ({
    ...shared(line),
    arrivalQuantity: arriving(restOf(line), line),
    salesOrderNoList: line.salesOrderNoList,
  }),
  isUncounted: isNull,
  deliveryLineKey: ({ id, primaryCode }) => primaryCode ?? id,
  ordered: inOneUnit,
  inspection: '/pages/kzrqr/iqc/detailEdit/index',
}

const orderUnit = ({ convertOrderUnitCode, convertOrderUnitName, convertCoefficient }: OrderLine): NewArrivalLine => ({
  convertArrivalUnitCode: convertOrderUnitCode,
  convertArrivalUnitName: convertOrderUnitName,
  convertCoefficient,
})

/** Here the rest does not hold what went back, and so comes again. */
const withReturned = ({ syQty, returnQuantity }: OrderLine) => (isNull(syQty) ? undefined : addNum(syQty, returnQuantity))
const addedInOrderUnit = (line: OrderLine): NewArrivalLine => ({
  ...orderUnit(line),
  arrivalQuantity: arriving(withReturned(line), line),
})

/** Vantrel and lumbrisk: what arrives is counted in the unit of the order. */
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
  ordered: inTwoUnits,
  inspection: '../../kzriqc/components/checkItem/detail',
}
