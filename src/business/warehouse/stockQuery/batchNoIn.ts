import { readScan } from '@/utils/readScan'

/** Reads the batch number from a scanned label, which may contain more fields. */
export function batchNoIn(code: string) {
  const label = readScan(code)
  return label.kind === 'record' ? String(label.record.batchNo ?? '') : label.text
}
