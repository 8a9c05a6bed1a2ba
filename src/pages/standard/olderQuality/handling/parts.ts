import { isAlike } from '@/kit/mergeForm'
import { cutDecimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import type { HandledPart } from '../records'

/** Line of the form: the handling of some of the bad products. */
export interface PartLine extends HandledPart {
  row_id: string
}

const blank: HandledPart = {
  dealType: '',
  dealTypeStr: '',
  mainDefectsId: '',
  mainDefectsStr: '',
  secondaryDefectsIds: '',
  secondaryDefectsStr: '',
  poorHandleNum: '',
  dealTypeShow: false,
}

export const addPart = (lines: PartLine[], part = blank) => addLines<PartLine>(lines, [part], line => line)

/** Lines for the stored records. */
export function linesOf(parts: readonly HandledPart[]): PartLine[] {
  const lines: PartLine[] = []
  for (const part of parts) {
    // The service may send ids as numbers.
    const texts = Object.keys(blank).map(name => [name, String(part[name as keyof HandledPart] ?? '')])
    const poorHandleNum = Number(part.poorHandleNum) || 0
    addPart(lines, { ...part, ...Object.fromEntries(texts), poorHandleNum, dealTypeShow: false })
  }
  return lines
}

/** Adds a blank line if there is no other one, and removes blank lines otherwise. */
export function withBlankLine(lines: PartLine[]): PartLine[] {
  const enteredLines = lines.filter(line => !isAlike(line, blank))
  if (!enteredLines.length) addPart(enteredLines)
  return enteredLines
}

/** Request body for the lines. */
export const partsOf = (lines: readonly PartLine[]): HandledPart[] =>
  lines.map(({ row_id: _row, ...part }) => ({
    ...part,
    poorHandleNum: part.poorHandleNum === '' ? '' : Number(part.poorHandleNum),
  }))

export const handledSum = (lines: readonly PartLine[]) => sumOf(lines, ({ poorHandleNum }) => poorHandleNum)

export const defectRule: Rule<PartLine> = [({ mainDefectsId }) => !mainDefectsId, '请选择主要缺陷']
/** Cuts a typed quantity to two decimal places. */
export const typedQuantity = (quantity: number | string) => (quantity === '' ? '' : cutDecimal(quantity, 2).toNumber())

/** Names of the selected defects. If one of them is missing in the tree, such as a deleted one, the stored names are returned. */
export function defectNames(namesById: ReadonlyMap<string, string>, ids: string, storedNames: string) {
  const names = ids.split(',').map(id => namesById.get(id))
  return names.every(Boolean) ? names.join(',') : storedNames
}
