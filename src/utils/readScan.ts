export interface PlaceLabel {
  code: string
  /** "1" a warehouse, "2" a shelf area, "3" a shelf. */
  level: '1' | '2' | '3'
}

export type Scan = { text: string } & (
  | { kind: 'record'; record: Record<string, unknown> }
  | { kind: 'function'; type: string; fields: Record<string, string> }
  | { kind: 'parts'; parts: string[]; place?: PlaceLabel }
  | { kind: 'text' }
)

function recordIn(text: string): Record<string, unknown> | undefined {
  if (!/^\s*\{/.test(text)) return undefined
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Fields after the type: key, value, key, value. A last key without a value is dropped. */
function fieldsOf(values: string[]) {
  const fields: Record<string, string> = {}
  for (let at = 0; at + 1 < values.length; at += 2) fields[values[at]] = values[at + 1]
  return fields
}

/** Parses a business code of any type. Undefined if the text is none. */
export function businessCode(text: string): Extract<Scan, { kind: 'function' }> | undefined {
  const [type, ...values] = text.split('|')
  return values.length ? { text, kind: 'function', type, fields: fieldsOf(values) } : undefined
}

/**
 * Parses a label of the factory: a record (a batch, a serial number or a document), a business code such as
 * "IM01|stockInNo|RK001", the parts of a place or station label such as "A01&2", or a plain code. Each screen decides which kinds
 * it accepts.
 */
export function readScan(scannedText: string): Scan {
  // Some printers put a byte-order mark before the text.
  const text = scannedText.replace('\uFEFF', '')
  const record = recordIn(text)
  if (record) return { text, kind: 'record', record }
  const business = businessCode(text)
  // The name of a station may contain a "|", too.
  if (business && /^[SMI][^&]*$/.test(business.type)) return business
  const parts = text.split('&')
  if (parts.length === 1) return { text, kind: 'text' }
  const [code, level] = parts
  const isPlace = code && /^[123]$/.test(level)
  return { text, kind: 'parts', parts, place: isPlace ? { code, level: level as PlaceLabel['level'] } : undefined }
}

/** Whether a typed text is a label or part of one, which a scanner may have written into the field. */
export const mayBeLabel = (text: string) => /["{}|]|&\d*$/.test(text)
