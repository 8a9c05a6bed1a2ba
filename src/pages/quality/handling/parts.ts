import { isAlike } from '@/kit/typed'
import { cutDecimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import type { HandledPart } from '../records'

/** One way in which some of the bad products are dealt with, on its way through the form. */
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

/** The stored ones. */
export function linesOf(parts: readonly HandledPart[]): PartLine[] {
  const lines: PartLine[] = []
  for (const part of parts) {
    // Ids may come as numbers.
    const texts = Object.keys(blank).map(name => [name, String(part[name as keyof HandledPart] ?? '')])
    const poorHandleNum = Number(part.poorHandleNum) || 0
    addPart(lines, { ...part, ...Object.fromEntries(texts), poorHandleNum, dealTypeShow: false })
  }
  return lines
}

/** A form without any begins with a blank one, which goes once others have come. */
export function withFirst(lines: PartLine[]): PartLine[] {
  const entered = lines.filter(line => !isAlike(line, blank))
  if (!entered.length) addPart(entered)
  return entered
}

/** As the service takes them. */
export const partsOf = (lines: readonly PartLine[]): HandledPart[] =>
  lines.map(({ row_id: _row, ...part }) => ({
    ...part,
    poorHandleNum: part.poorHandleNum === '' ? '' : Number(part.poorHandleNum),
  }))

export const handledSum = (lines: readonly PartLine[]) => sumOf(lines, ({ poorHandleNum }) => poorHandleNum)

export const defectRule: Rule<PartLine> = [({ mainDefectsId }) => !mainDefectsId, '请选择主要缺陷']
/** Two places count of what was typed. */
export const typedQuantity = (typed: number | string) => (typed === '' ? '' : cutDecimal(typed, 2).toNumber())

/** What chosen defects are called. Those that the tree does not have, or not any more, keep the names that were stored. */
export function defectNames(known: ReadonlyMap<string, string>, ids: string, stored: string) {
  const found = ids.split(',').map(id => known.get(id))
  return found.every(Boolean) ? found.join(',') : stored
}
