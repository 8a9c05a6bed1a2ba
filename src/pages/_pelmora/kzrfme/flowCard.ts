import { readScan } from '@/utils/readScan'

/** What operations are looked up by. Labels say more than the number, and all of it goes along. */
export interface FlowCard {
  /** The number of a flow card or of an order. */
  code: string
  [field: string]: unknown
}

/** A label of a flow card or an order, or just the number. Nothing: it is neither. */
export function readFlowCard(scanned: string): FlowCard | undefined {
  const label = readScan(scanned)
  if (label.kind === 'record') {
    const code = label.record.processCode || label.record.orderCode
    return code ? { ...label.record, code: String(code) } : undefined
  }
  const code = label.text.trim()
  // A label that was read in part only.
  return code && !code.startsWith('{') ? { code } : undefined
}
