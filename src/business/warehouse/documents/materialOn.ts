import { readScan } from '@/utils/readScan'

/** The code of the material that a scan names: as it is, or on the label of a batch. Empty where a label names none. */
export function materialOn(code: string): string {
  const label = readScan(code)
  return label.kind === 'record' ? String(label.record.itemCode || label.record.materialNo || '') : label.text
}
