import { readScan } from '@/utils/readScan'

/** Returns the material code of a scanned text, which is a plain code or the label of a batch. Empty if the label has none. */
export function scannedMaterialNo(code: string): string {
  const label = readScan(code)
  return label.kind === 'record' ? String(label.record.itemCode || label.record.materialNo || '') : label.text
}
