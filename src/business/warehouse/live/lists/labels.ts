import { businessCode, readScan, type Scan } from '@/utils/readScan'
import { behindCode, type Found, type ReadLabel } from '../../documents/documentLabels'

/** On these lists every text with "|" is a business code, whatever its type begins with. */
export function readAnyCode(scanned: string): Scan {
  const label = readScan(scanned)
  return (label.kind !== 'record' && businessCode(label.text)) || label
}

export const behindAnyCode = (...[service, fields, otherwise, unnamed]: Parameters<typeof behindCode>) =>
  behindCode(service, fields, otherwise, unnamed, readAnyCode)

/** How the number of a label is searched. */
type Search = (number: string) => Found

export const asText: Search = keyWord => ({ keyWord, opens: true })
/** In the fields that only labels name. */
export const asLabel: Search = keyWord => ({ keyWord, fields: { keyWord: undefined, keyWordScan: keyWord }, opens: true })
export const asBoth: Search = keyWord => ({ keyWord, fields: { keyWordScan: keyWord }, opens: true })

/** The number on a label of documents. One without such a number looks again for what was looked for. */
export const numberOn =
  (fields: string[], search: Search, otherwise: Search, unnamed: Found = { opens: true }): ReadLabel =>
  code => {
    const label = readScan(code)
    if (label.kind !== 'record') return otherwise(code)
    const number = fields.map(field => label.record[field]).find(Boolean)
    return number ? search(String(number)) : unnamed
  }

export const refused =
  (refusal: string): Search =>
  () => ({ refusal, duration: 3000 })
