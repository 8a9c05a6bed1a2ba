import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Counted, Units } from './service'

// What the panels check before something is kept. Each lists its own order.

export const isNumbered: Rule<{ batchNo?: string | null }> = [({ batchNo }) => !batchNo, '请填写批次号']
export const hasQuantity: Rule<Counted> = [({ quantity }) => !decimal(quantity).gt(0), '数量需大于0']
/** Goods may be too few to fill one auxiliary unit. */
export const hasAuxiliary: Rule<Counted & Units> = [
  ({ auxiliaryUnitCode, auxiliaryQuantity }) =>
    auxiliaryUnitCode && (isNull(auxiliaryQuantity) || decimal(auxiliaryQuantity).lt(0)),
  '辅数量需大于0',
]

/** Whether the draft of a panel can be kept. False: the user was told why not, or something that was looked up for it has just come. */
export async function passes<Draft extends object, About extends object>(
  rules: readonly Rule<About & Draft>[],
  draft: Draft,
  about: About,
): Promise<boolean> {
  if (!(await settled(() => draft))) return false
  const fault = firstFailure(rules, { ...about, ...draft })
  if (fault) refuse(fault, { duration: 3000 })
  return !fault
}
