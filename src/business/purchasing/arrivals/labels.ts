import { readScan } from '@/utils/readScan'

/** What a label of purchasing stands for: an order of which goods arrive, or an arrival whose goods are inspected or looked at. */
export type ArrivalLabel =
  | { kind: 'order'; no: string; purchaseTypeValue?: string; purchaseTypeLabel?: string }
  | { kind: 'inspection' | 'arrival'; no: string }

/** A record with the number of an order (`type` 1) or of an arrival. */
export function readArrivalLabel(text: string): ArrivalLabel | string {
  const scan = readScan(text)
  const record = scan.kind === 'record' ? scan.record : {}
  const { type, no, billType, billTypeName } = record as Partial<Record<string, string>>
  if (!type || !no) return '扫码失败，请重新扫描！'
  if (String(type) !== '1') return { kind: 'inspection', no: String(no) }
  return { kind: 'order', no: String(no), purchaseTypeValue: billType, purchaseTypeLabel: billTypeName }
}
