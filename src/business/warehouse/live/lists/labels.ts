import { businessCode, readScan, type Scan } from '@/utils/readScan'
import { readBusinessCode, type CodeResult, type ReadLabel } from '../../documents/documentLabels'

/** Reads a scanned text. On these lists, each text with "|" is a business code, whatever its type is. */
export function readAnyCode(text: string): Scan {
  const label = readScan(text)
  return (label.kind !== 'record' && businessCode(label.text)) || label
}

export const readAnyBusinessCode = (...[service, fields, readText, noNumberResult]: Parameters<typeof readBusinessCode>) =>
  readBusinessCode(service, fields, readText, noNumberResult, readAnyCode)

/** Creates the search for the number on a label. */
type Search = (number: string) => CodeResult

export const searchAsText: Search = keyWord => ({ keyWord, canOpenOnlyMatch: true })
/** Searches the fields that are reserved for scanned labels. */
export const searchAsLabel: Search = keyWord => ({
  keyWord,
  fields: { keyWord: undefined, keyWordScan: keyWord },
  canOpenOnlyMatch: true,
})
export const searchAsTextAndLabel: Search = keyWord => ({ keyWord, fields: { keyWordScan: keyWord }, canOpenOnlyMatch: true })

/** Reads the number on the label of a document. A label without a number repeats the last search. */
export const numberOn =
  (fields: string[], search: Search, readText: Search, noNumberResult: CodeResult = { canOpenOnlyMatch: true }): ReadLabel =>
  code => {
    const label = readScan(code)
    if (label.kind !== 'record') return readText(code)
    const number = fields.map(field => label.record[field]).find(Boolean)
    return number ? search(String(number)) : noNumberResult
  }

export const refuseWith =
  (refusal: string): Search =>
  () => ({ refusal, duration: 3000 })
