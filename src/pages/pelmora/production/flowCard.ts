import { readScan } from '@/utils/readScan'

/** Query for the operations of a flow card. The other fields of a scanned label are sent as well. */
export interface FlowCard {
  /** The number of a flow card or of an order. */
  code: string
  [field: string]: unknown
}

/** Reads the label of a flow card or an order, or a plain number. Undefined for any other code. */
export function readFlowCard(scannedText: string): FlowCard | undefined {
  const label = readScan(scannedText)
  if (label.kind === 'record') {
    const code = label.record.processCode || label.record.orderCode
    return code ? { ...label.record, code: String(code) } : undefined
  }
  const code = label.text.trim()
  // A text that starts with "{" is a label that was read incompletely.
  return code && !code.startsWith('{') ? { code } : undefined
}
