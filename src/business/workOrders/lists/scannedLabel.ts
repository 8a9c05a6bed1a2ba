import { readScan } from '@/utils/readScan'

/** The place at which a worker stands. */
export interface Station {
  resCode: string
  resDesc: string
}

/** What was scanned to report on something: a station, or the label of an order, of which the text is kept. */
type Label = { station: Station } | { order: string } | { fault: 'station' | 'unreadable' }

export function scannedLabel(code: string): Label {
  const scan = readScan(code)
  if (scan.kind === 'parts') {
    const [resCode, resDesc] = scan.parts
    return resCode && resDesc ? { station: { resCode, resDesc } } : { fault: 'station' }
  }
  // Some labels of orders hold nothing but the number.
  const isOrder = scan.kind === 'record' ? scan.record.orderCode : /^\d+$/.test(scan.text.trim())
  return isOrder ? { order: scan.text } : { fault: 'unreadable' }
}
