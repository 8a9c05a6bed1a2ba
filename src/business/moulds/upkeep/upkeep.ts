/*
 * Turns a stored upkeep into the draft of a form, and the draft into the body that is sent.
 */
import { storedNumber } from '@/utils/decimal'
import type { MouldEdition } from '../edition'
import type { UpkeepItem, UpkeepOrder } from '../records'
import type { UpkeepBody } from '../service'

/** Draft of an upkeep. */
export interface UpkeepDraft {
  maintainResult: string
  maintainRemark: string
  items: UpkeepItem[]
}

/**
 * The items are the stored array itself, not a copy.
 */
export const upkeepDraft = (storedOrder: Partial<UpkeepOrder> = {}): UpkeepDraft => ({
  maintainResult: String(storedOrder.maintainResult ?? ''),
  maintainRemark: storedOrder.maintainRemark ?? '',
  items: storedOrder.maintainExecuteItemList ?? [],
})

/**
 * An edition without `upkeepResults` sends neither result nor remark, since spreading 0 adds
 * nothing. Hours that yield no number are sent as 0.
 */
export const upkeepBody = (
  id: UpkeepOrder['id'],
  { maintainResult, maintainRemark, items }: UpkeepDraft,
  { upkeepResults }: Pick<MouldEdition, 'upkeepResults'>,
): UpkeepBody => ({
  id,
  ...(upkeepResults.length && { maintainResult, maintainRemark }),
  maintainExecuteItemList: items.map(({ id: item, manHours }) => ({ id: item, manHours: storedNumber(manHours) ?? 0 })),
})
