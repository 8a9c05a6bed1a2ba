import { readScan } from '@/utils/readScan'

/** A station in production. */
export interface Station {
  resCode: string
  resDesc: string
}

/** Result of a scan: a station, the text of an order label, or the reason why the code cannot be used. */
type Label = { station: Station } | { order: string } | { fault: 'station' | 'unreadable' }

export function scannedLabel(code: string): Label {
  const scan = readScan(code)
  if (scan.kind === 'parts') {
    const [resCode, resDesc] = scan.parts
    return resCode && resDesc ? { station: { resCode, resDesc } } : { fault: 'station' }
  }
  // Some order labels contain just the number.
  const isOrder = scan.kind === 'record' ? scan.record.orderCode : /^\d+$/.test(scan.text.trim())
  return isOrder ? { order: scan.text } : { fault: 'unreadable' }
}
