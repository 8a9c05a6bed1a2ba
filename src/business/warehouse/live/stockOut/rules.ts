import { decimal } from '@/utils/decimal'
import { firstFailure, firstFaulty, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { StockOutType } from '../../service'
import { hasAuxiliary, hasQuantity, isNumbered } from '../rules'
import type { QuantityPair, LiveService, Quantity, Units } from '../service'
import { totalOf, type BatchRow } from './batches'
import type { LiveStockOutEdition } from './edition'
import type { Need } from './entries'

/** Entry with the data that its rules need. */
export interface IssueEntry extends QuantityPair, Units {
  batchNo?: string | null
  /** Stock on the shelf that the entry is taken from. */
  availableQuantity?: Quantity
  need: Need
}

const exceedsNeed = ({ quantity, need }: Pick<IssueEntry, 'quantity' | 'need'>) =>
  decimal(quantity).plus(need.otherEntriesQuantity).gt(decimal(need.waitOutQuantity))
const exceedsStock = ({ quantity, availableQuantity }: Pick<IssueEntry, 'quantity' | 'availableQuantity'>) =>
  decimal(quantity).gt(decimal(availableQuantity))

export const quantityRules: Rule<IssueEntry>[] = [hasQuantity, hasAuxiliary]
export const batchRules: Rule<IssueEntry>[] = [isNumbered, ...quantityRules]
const limits: Rule<IssueEntry>[] = [
  [exceedsNeed, '本次出库数量不可大于待出库数量'],
  [exceedsStock, '本次出库数量不可大于可出库库存数量'],
]

type CheckService = Pick<LiveService, 'verifyOverInOutQuantity'>

/**
 * Checks the excess quantity that the tenant allows when goods are issued to production. Returns an error message, or an empty
 * text if the quantity is allowed. Undefined if the usual limits apply: for other documents, and if no excess is allowed.
 */
async function overIssue(service: CheckService, type: StockOutType, { quantity, need }: Pick<IssueEntry, 'quantity' | 'need'>) {
  if (type !== 'producePicking') return undefined
  const { data } = await service.verifyOverInOutQuantity({
    compareQuantity: need.stockOutQuantity,
    stockQuantity: decimal(need.alreadyStockOutQuantity).plus(need.otherEntriesQuantity).plus(decimal(quantity)).toNumber(),
    type: 'PRODUCTION_OUT',
  })
  if (!isNull(data?.percent) && decimal(data?.percent).eq(0)) return undefined
  return data?.verifyPassed ? '' : `当前出库数量已超出申请出库数量的比例${data?.percent ?? ''}%,请重新填写`
}

/** Error message for an entry. Empty or undefined if the entry is valid. `rules`: checked before its limits. */
export const entryFault = async (rules: Rule<IssueEntry>[], entry: IssueEntry, type: StockOutType, service: CheckService) =>
  firstFailure(rules, entry) ?? (await overIssue(service, type, entry)) ?? firstFailure(limits, entry)

/** Error message for the batches selected for a line. Empty or undefined if they are valid. */
export async function choiceFault(
  selectedRows: readonly BatchRow[],
  { auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient }: Units,
  need: Need,
  { batchAuxiliaryRule }: Pick<LiveStockOutEdition, 'batchAuxiliaryRule'>,
  type: StockOutType,
  service: CheckService,
) {
  const rules: Rule<BatchRow & Units>[] = [
    hasQuantity,
    batchAuxiliaryRule,
    [exceedsStock, '本次出库数量不可大于批次的可出库库存数量'],
  ]
  const invalidRow = firstFaulty(
    rules,
    selectedRows.map(row => ({ ...row, auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient })),
  )
  if (invalidRow) return `批次号【${invalidRow.entry.batchNo}】${invalidRow.fault}`
  const total = { ...totalOf(selectedRows), need }
  return (
    (await overIssue(service, type, total)) ??
    (exceedsNeed(total) ? '所有选择批次的本次出库数量合计不可大于需出库数量' : undefined)
  )
}
