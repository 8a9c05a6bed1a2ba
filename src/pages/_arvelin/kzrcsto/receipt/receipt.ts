import { emptyPlace, type Place } from '@/components/places'
import { cutDecimal, decimal, decimalsOf, reserveDecimal, storedNumber } from '@/utils/decimal'
import { packetsOf } from '@/utils/packets'
import { placeFields } from '../fields/place'
import { countingOf, most } from '../outsourcingRules'
import type { Figure, OutsourcingReceipt, ReceiptProduct } from '../records'

/** What came back from a vendor this time. */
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
/** Nothing: they are not known, and no digit is lost. */
const placesOfUnit = (record: OutsourcingReceipt) => storedNumber(firstLine(record).unitMeasure)

/** What came back so far, in what the order is counted. */
export const receivedSoFar = (record: OutsourcingReceipt) =>
  countingOf(record) === 'packets' ? firstLine(record).unitNumCount : firstLine(record).receiveNum

/** The order is closed since all has come back. More than was ordered may also come back of one that still waits. */
export function isComplete(record: OutsourcingReceipt) {
  const ordered = decimal(firstLine(record).outsourceNum)
  return String(record.receiptStatus) === '8' && ordered.gt(0) && ordered.lte(decimal(receivedSoFar(record)))
}

/** Proposes what is still missing of the order. */
export function proposedEntry(record: OutsourcingReceipt): Partial<ReceiptEntry> {
  const { outsourceNum, receivePrice, remark } = firstLine(record)
  const left = decimal(outsourceNum).minus(decimal(receivedSoFar(record)))
  const isWritten = left.lt(0) || record.outsourceMaterialCode
  return {
    outsourceNumApply: isWritten ? (left.lt(0) ? decimal(0) : left).toFixed(placesOfUnit(record)) : left.toFixed(),
    receivePrice: String(receivePrice ?? 0),
    remark: remark ?? '',
  }
}

/** A figure as it may be received: no more than the service can hold. */
export function receivable(typed: Figure): Figure {
  if (typed === '') return ''
  const figure = decimal(typed)
  if (figure.gt(most)) return most
  if (figure.lt(0)) return 0
  return decimalsOf(typed) > 6 ? figure.toFixed(6) : typed
}

/** A quantity that enters the stock is written with the decimal places of its unit. */
export function receivableQuantity(typed: Figure, record: OutsourcingReceipt): Figure {
  const quantity = receivable(typed)
  const places = placesOfUnit(record)
  if (quantity === '' || !record.outsourceMaterialCode || places === undefined || decimalsOf(typed) > 6) return quantity
  const written = decimal(quantity).toFixed(places)
  return decimal(written).gt(most) ? cutDecimal(most, places).toFixed(places) : written
}

export const receivedPackets = ({ outsourceNumApply, grammage }: ReceiptEntry) =>
  reserveDecimal(packetsOf(outsourceNumApply, grammage), 2)

/** What is to be filled in at all; a zero is dealt with when the receipt is sent. */
export const entryFaults = {
  outsourceNumApply: '请输入收料数量',
  grammage: '请输入克重',
  receivePrice: '请输入单价',
}

/** What is wrong with the quantities, also where the receipt is sent on at once. */
export function quantityFault(record: OutsourcingReceipt, { outsourceNumApply, grammage }: ReceiptEntry) {
  if (decimal(outsourceNumApply).eq(0)) return '收料数量需大于0'
  return countingOf(record) === 'packets' && decimal(grammage).eq(0) ? '克重需大于0' : undefined
}

/** The product lines of the order, with the receipt on the first one. */
function receivedLines({ productDetailList }: OutsourcingReceipt, entry: ReceiptEntry): ReceiptProduct[] {
  const [first, ...others] = productDetailList ?? []
  if (!first) return []
  const { batchNo, remark, needCheckout, unitNum, place } = entry
  const received: ReceiptProduct = {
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
  return [received, ...others]
}

export function receiptBody(receipt: OutsourcingReceipt, entry: ReceiptEntry) {
  const { id, ...record } = receipt
  const lines = receivedLines(receipt, entry)
  return { ...record, outsourceWorkId: id, productDetailList: lines, receiveDetailList: lines }
}

/** The same for sending it on at once: the receipt is saved together with that. */
export const continuedReceipt = (record: OutsourcingReceipt, entry: ReceiptEntry) => ({
  ...record,
  receivedNum: entry.outsourceNumApply,
  productDetailList: receivedLines(record, entry),
})
