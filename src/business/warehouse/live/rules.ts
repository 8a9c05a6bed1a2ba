import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { QuantityPair, Units } from './service'

// Rules for entries. Each panel lists them in its own order.

export const isNumbered: Rule<{ batchNo?: string | null }> = [({ batchNo }) => !batchNo, '请填写批次号']
export const hasQuantity: Rule<QuantityPair> = [({ quantity }) => !decimal(quantity).gt(0), '数量需大于0']
/** 0 is valid, since few goods may not fill one auxiliary unit. */
export const hasAuxiliary: Rule<QuantityPair & Units> = [
  ({ auxiliaryUnitCode, auxiliaryQuantity }) =>
    auxiliaryUnitCode && (isNull(auxiliaryQuantity) || decimal(auxiliaryQuantity).lt(0)),
  '辅数量需大于0',
]

/**
 * Whether the draft of a panel can be stored. If not, the user has been told the reason, or a pending lookup has just changed the
 * draft.
 */
export async function passes<Draft extends object, About extends object>(
  rules: readonly Rule<About & Draft>[],
  draft: Draft,
  about: About,
): Promise<boolean> {
  if (!(await waitForLookups(() => draft))) return false
  const fault = firstFailure(rules, { ...about, ...draft })
  if (fault) showError(fault, { duration: 3000 })
  return !fault
}
