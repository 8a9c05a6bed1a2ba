import { businessCode, readScan, type Scan } from '@/utils/readScan'
import { readBusinessCode, type Found, type ReadLabel } from '../../documents/documentLabels'

/** Reads a scanned text. On these lists, each text with "|" is a business code, whatever its type is. */
export function readAnyCode(text: string): Scan {
  const label = readScan(text)
  return (label.kind !== 'record' && businessCode(label.text)) || label
}

export const behindAnyCode = (...[service, fields, readText, noNumberResult]: Parameters<typeof readBusinessCode>) =>
  readBusinessCode(service, fields, readText, noNumberResult, readAnyCode)

/** Creates the search for the number on a label. */
type Search = (number: string) => Found

export const asText: Search = keyWord => ({ keyWord, opens: true })
/** Searches the fields that are reserved for scanned labels. */
export const asLabel: Search = keyWord => ({ keyWord, fields: { keyWord: undefined, keyWordScan: keyWord }, opens: true })
export const asBoth: Search = keyWord => ({ keyWord, fields: { keyWordScan: keyWord }, opens: true })

/** Reads the number on the label of a document. A label without a number repeats the last search. */
export const numberOn =
  (fields: string[], search: Search, readText: Search, noNumberResult: Found = { opens: true }): ReadLabel =>
  code => {
    const label = readScan(code)
    if (label.kind !== 'record') return readText(code)
    const number = fields.map(field => label.record[field]).find(Boolean)
    return number ? search(String(number)) : noNumberResult
  }

export const refused =
  (refusal: string): Search =>
  () => ({ refusal, duration: 3000 })
