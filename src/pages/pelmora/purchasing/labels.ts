import type { ArrivalLabel } from '@/business/purchasing/arrivals/labels'
import { readScan } from '@/utils/readScan'

const unknownText = '条码信息获取失败！'

/**
 * Returns a reader for labels: a JSON record with an order number, or the plain number of an arrival. `brokenText`: message for
 * an unreadable record.
 */
const labelReader =
  (brokenText: string) =>
  (scannedText: string): ArrivalLabel | string => {
    const { text, ...scan } = readScan(scannedText)
    const { orderCode } = scan.kind === 'record' ? scan.record : {}
    if (orderCode) return { kind: 'order', no: String(orderCode) }
    if (scan.kind === 'record' || !text) return unknownText
    return /[{}]/.test(text) ? brokenText : { kind: 'arrival', no: text }
  }

export const readByCamera = labelReader('扫码失败，请重新扫描！')
export const readByKey = labelReader(unknownText)
