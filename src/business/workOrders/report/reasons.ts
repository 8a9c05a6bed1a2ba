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
 * Adds typed reasons to the listed ones. Those without a text or a number are dropped. If any are invalid or occur twice,
 * `reasons` is undefined, and `refusedReasons` and `repeatedReasons` contain them.
 */
export function mergeReasons<Listed extends NamedCount>(listedReasons: Listed[], typedReasons: NamedCount[]) {
  const filledReasons = typedReasons
    .map(({ reason, number }) => ({ reason: reason.trim(), number }))
    .filter(({ reason, number }) => reason && !decimal(number).eq(0))
  const texts = [...listedReasons, ...filledReasons].map(({ reason }) => reason)
  const refusedReasons = filledReasons.map(({ reason }) => reason).filter(reason => !isReason(reason))
  const repeatedReasons = filledReasons
    .map(({ reason }) => reason)
    .filter(reason => texts.indexOf(reason) !== texts.lastIndexOf(reason))
  return {
    reasons: refusedReasons.length || repeatedReasons.length ? undefined : [...listedReasons, ...filledReasons],
    refusedReasons,
    repeatedReasons,
  }
}

/** Draft of the panel for bad pieces, with numbers in the selected unit. */
export interface ReasonDraft {
  numbers: Record<string, Quantity | undefined>
  typedReasons: NamedCount[]
}

type DefectFields = Pick<ReportForm, 'defects' | 'unit'>

export const draftOfReasons = ({ defects, unit }: DefectFields): ReasonDraft => ({
  numbers: Object.fromEntries(defects.map(({ reason, count }) => [reason, countedIn(count, unit)])),
  typedReasons: [],
})

/** Returns the defects of the entered numbers. An unchanged number keeps the unit in which it was typed. */
export function countReasons(enteredCounts: NamedCount[], { defects, unit }: DefectFields): DefectCount[] {
  return enteredCounts
    .filter(({ number }) => !isNull(number) && decimal(number).gt(0))
    .map(({ reason, number }) => {
      const previousDefect = defects.find(defect => defect.reason === reason)
      return previousDefect && decimal(countedIn(previousDefect.count, unit)).eq(decimal(number))
        ? previousDefect
        : { reason, count: { value: number, unit } }
    })
}
