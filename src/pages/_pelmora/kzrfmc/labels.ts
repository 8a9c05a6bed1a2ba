import type { ArrivalLabel } from '@/business/purchasing/arrivals/labels'
import { readScan } from '@/utils/readScan'

const unknown = '条码信息获取失败！'

/** A record with the number of an order, or the bare number of an arrival. `broken`: what is said of a record that cannot be read. */
const reading =
  (broken: string) =>
  (scanned: string): ArrivalLabel | string => {
    const { text, ...scan } = readScan(scanned)
    const { orderCode } = scan.kind === 'record' ? scan.record : {}
    if (orderCode) return { kind: 'order', no: String(orderCode) }
    if (scan.kind === 'record' || !text) return unknown
    return /[{}]/.test(text) ? broken : { kind: 'arrival', no: text }
  }

export const readByCamera = reading('扫码失败，请重新扫描！')
export const readByKey = reading(unknown)
