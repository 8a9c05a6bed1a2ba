import { emptyPlace, type Place } from '@/components/places'
import { cutDecimal, decimal, decimalsOf, reserveDecimal, storedNumber } from '@/utils/decimal'
import { packetsOf } from '@/utils/packets'
import { placeFields } from '../fields/place'
import { countingOf, maxQuantity } from '../outsourcingRules'
import type { Figure, OutsourcingReceipt, ReceiptProduct } from '../records'

/** Form to receive goods from a vendor. */
export interface ReceiptEntry {
  outsourceNumApply: Figure
  grammage: Figure
  unitNum: number
  receivePrice: Figure
  batchNo: string
  place: Place
  remark: string
  /** 1: inspected before it enters the stock. */
  needCheckout: 0 | 1
}

export const emptyEntry = (): ReceiptEntry => ({
  outsourceNumApply: 0,
  grammage: '0',
  unitNum: 0,
  receivePrice: 0,
  batchNo: '',
  place: emptyPlace(),
  remark: '',
  needCheckout: 0,
})

const firstLine = ({ productDetailList }: OutsourcingReceipt): Partial<ReceiptProduct> => productDetailList?.[0] ?? {}
/** Decimal places of the unit. Undefined if they are unknown, so that no digit is lost. */
const placesOfUnit = (record: OutsourcingReceipt) => storedNumber(firstLine(record).unitMeasure)

/** What was received so far: the number of packets if the order is counted in them, else the quantity. */
export const receivedSoFar = (record: OutsourcingReceipt) =>
  countingOf(record) === 'packets' ? firstLine(record).unitNumCount : firstLine(record).receiveNum

/**
 * Whether the order is closed because everything was received. If its status is still open, more than the ordered quantity can be
 * received.
 */
export function isComplete(record: OutsourcingReceipt) {
  const orderedQuantity = decimal(firstLine(record).outsourceNum)
  return String(record.receiptStatus) === '8' && orderedQuantity.gt(0) && orderedQuantity.lte(decimal(receivedSoFar(record)))
}

/** Form values for a new receipt, with the remaining quantity of the order. */
export function proposedEntry(record: OutsourcingReceipt): Partial<ReceiptEntry> {
  const { outsourceNum, receivePrice, remark } = firstLine(record)
  const remaining = decimal(outsourceNum).minus(decimal(receivedSoFar(record)))
  const hasFixedPlaces = remaining.lt(0) || record.outsourceMaterialCode
  return {
    outsourceNumApply: hasFixedPlaces
      ? (remaining.lt(0) ? decimal(0) : remaining).toFixed(placesOfUnit(record))
      : remaining.toFixed(),
    receivePrice: String(receivePrice ?? 0),
    remark: remark ?? '',
  }
}

/** Limits a typed figure to what the service can store. */
export function limitFigure(value: Figure): Figure {
  if (value === '') return ''
  const figure = decimal(value)
  if (figure.gt(maxQuantity)) return maxQuantity
  if (figure.lt(0)) return 0
  return decimalsOf(value) > 6 ? figure.toFixed(6) : value
}

/** Limits a typed quantity. If the goods enter the stock, it is formatted with the decimal places of their unit. */
export function limitQuantity(value: Figure, record: OutsourcingReceipt): Figure {
  const quantity = limitFigure(value)
  const places = placesOfUnit(record)
  if (quantity === '' || !record.outsourceMaterialCode || places === undefined || decimalsOf(value) > 6) return quantity
  const formatted = decimal(quantity).toFixed(places)
  return decimal(formatted).gt(maxQuantity) ? cutDecimal(maxQuantity, places).toFixed(places) : formatted
}

export const receivedPackets = ({ outsourceNumApply, grammage }: ReceiptEntry) =>
  reserveDecimal(packetsOf(outsourceNumApply, grammage), 2)

/** Messages for empty fields. A 0 is only refused when the receipt is sent. */
export const entryFaults = {
  outsourceNumApply: '请输入收料数量',
  grammage: '请输入克重',
  receivePrice: '请输入单价',
}

/** Error in the quantity or the weight, which also prevents the receipt from being sent on. */
export function quantityFault(record: OutsourcingReceipt, { outsourceNumApply, grammage }: ReceiptEntry) {
  if (decimal(outsourceNumApply).eq(0)) return '收料数量需大于0'
  return countingOf(record) === 'packets' && decimal(grammage).eq(0) ? '克重需大于0' : undefined
}

/** Product lines of the order, the first of which contains the receipt. */
function receivedLines({ productDetailList }: OutsourcingReceipt, entry: ReceiptEntry): ReceiptProduct[] {
  const [first, ...others] = productDetailList ?? []
  if (!first) return []
  const { batchNo, remark, needCheckout, unitNum, place } = entry
  const receivedLine: ReceiptProduct = {
    ...first,
    batchNo,
    dataSource: '1',
    receiveNumApply: Number(entry.outsourceNumApply),
    receivePrice: Number(entry.receivePrice),
    unitNum,
    grammage: Number(entry.grammage),
    ...placeFields(place),
    remark,
    needCheckout,
    outsourceWorkProductDetailId: first.id,
  }
  return [receivedLine, ...others]
}

export function receiptBody(receipt: OutsourcingReceipt, entry: ReceiptEntry) {
  const { id, ...record } = receipt
  const lines = receivedLines(receipt, entry)
  return { ...record, outsourceWorkId: id, productDetailList: lines, receiveDetailList: lines }
}

/** Receipt as it is stored for the page that sends the goods on, which also saves it. */
export const continuedReceipt = (record: OutsourcingReceipt, entry: ReceiptEntry) => ({
  ...record,
  receivedNum: entry.outsourceNumApply,
  productDetailList: receivedLines(record, entry),
})
