import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../records'
import type { DefectCount, ReportForm } from './form'
import { countedIn } from './units'

interface NamedCount {
  reason: string
  number: Quantity
}

const isReason = (text: string) => /^[A-Za-z0-9\u4e00-\u9fa5]+$/.test(text)

/**
 * Adds the reasons that somebody has typed to the listed ones. Those without a text or a number are dropped. Else it says which
 * cannot be read, and which stand there twice.
 */
export function mergeReasons<Listed extends NamedCount>(listed: Listed[], typed: NamedCount[]) {
  const counted = typed
    .map(({ reason, number }) => ({ reason: reason.trim(), number }))
    .filter(({ reason, number }) => reason && !decimal(number).eq(0))
  const texts = [...listed, ...counted].map(({ reason }) => reason)
  const refused = counted.map(({ reason }) => reason).filter(reason => !isReason(reason))
  const repeated = counted.map(({ reason }) => reason).filter(reason => texts.indexOf(reason) !== texts.lastIndexOf(reason))
  return { reasons: refused.length || repeated.length ? undefined : [...listed, ...counted], refused, repeated }
}

/** Reasons as they are entered, in the unit that is chosen then. */
export interface ReasonDraft {
  numbers: Record<string, Quantity | undefined>
  typed: NamedCount[]
}

type Counting = Pick<ReportForm, 'defects' | 'unit'>

export const draftOfReasons = ({ defects, unit }: Counting): ReasonDraft => ({
  numbers: Object.fromEntries(defects.map(({ reason, count }) => [reason, countedIn(count, unit)])),
  typed: [],
})

/** What was entered. A count that nobody has changed stays in the unit in which it was typed. */
export function countReasons(entered: NamedCount[], { defects, unit }: Counting): DefectCount[] {
  return entered
    .filter(({ number }) => !isNull(number) && decimal(number).gt(0))
    .map(({ reason, number }) => {
      const before = defects.find(defect => defect.reason === reason)
      return before && decimal(countedIn(before.count, unit)).eq(decimal(number))
        ? before
        : { reason, count: { value: number, unit } }
    })
}
