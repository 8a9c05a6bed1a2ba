import { readScan } from '@/utils/readScan'

/** The number on a scanned batch label, which may say more than that. */
export function batchNoIn(code: string) {
  const label = readScan(code)
  return label.kind === 'record' ? String(label.record.batchNo ?? '') : label.text
}
