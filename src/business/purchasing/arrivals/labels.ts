import { readScan } from '@/utils/readScan'

/** Content of a purchasing label: a purchase order to receive, or an arrival to inspect or to open. */
export type ArrivalLabel =
  | { kind: 'order'; no: string; purchaseTypeValue?: string; purchaseTypeLabel?: string }
  | { kind: 'inspection' | 'arrival'; no: string }

/** Reads a label with the number of an order (`type` 1) or of an arrival. Returns an error message for any other label. */
export function readArrivalLabel(text: string): ArrivalLabel | string {
  const scan = readScan(text)
  const record = scan.kind === 'record' ? scan.record : {}
  const { type, no, billType, billTypeName } = record as Partial<Record<string, string>>
  if (!type || !no) return '扫码失败，请重新扫描！'
  if (String(type) !== '1') return { kind: 'inspection', no: String(no) }
  return { kind: 'order', no: String(no), purchaseTypeValue: billType, purchaseTypeLabel: billTypeName }
}
