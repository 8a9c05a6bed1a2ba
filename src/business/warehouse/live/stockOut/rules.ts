import { decimal } from '@/utils/decimal'
import { firstFailure, firstFaulty, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { StockOutType } from '../../service'
import { hasAuxiliary, hasQuantity, isNumbered } from '../rules'
import type { Counted, LiveService, Quantity, Units } from '../service'
import { totalOf, type BatchRow } from './batches'
import type { LiveStockOutEdition } from './edition'
import type { Need } from './entries'

/** An entry as it is checked. */
export interface Leaving extends Counted, Units {
  batchNo?: string | null
  /** What lies where it is taken from. */
  availableQuantity?: Quantity
  need: Need
}

const isMore = ({ quantity, need }: Pick<Leaving, 'quantity' | 'need'>) =>
  decimal(quantity).plus(need.others).gt(decimal(need.waitOutQuantity))
const isNotThere = ({ quantity, availableQuantity }: Pick<Leaving, 'quantity' | 'availableQuantity'>) =>
  decimal(quantity).gt(decimal(availableQuantity))

export const quantityRules: Rule<Leaving>[] = [hasQuantity, hasAuxiliary]
export const batchRules: Rule<Leaving>[] = [isNumbered, ...quantityRules]
const limits: Rule<Leaving>[] = [
  [isMore, '本次出库数量不可大于待出库数量'],
  [isNotThere, '本次出库数量不可大于可出库库存数量'],
]

type Checked = Pick<LiveService, 'verifyOverInOutQuantity'>

/**
 * Of what a production asked for, more may leave where the tenant allows so many percent. Then that decides alone, and an empty
 * text lets the quantity pass. Nothing: the usual limits hold.
 */
async function overIssue(service: Checked, type: StockOutType, { quantity, need }: Pick<Leaving, 'quantity' | 'need'>) {
  if (type !== 'producePicking') return undefined
  const { data } = await service.verifyOverInOutQuantity({
    compareQuantity: need.stockOutQuantity,
    stockQuantity: decimal(need.alreadyStockOutQuantity).plus(need.others).plus(decimal(quantity)).toNumber(),
    type: 'PRODUCTION_OUT',
  })
  if (!isNull(data?.percent) && decimal(data?.percent).eq(0)) return undefined
  return data?.verifyPassed ? '' : `当前出库数量已超出申请出库数量的比例${data?.percent ?? ''}%,请重新填写`
}

/** What is wrong with an entry. `rules`: what comes before its limits. */
export const entryFault = async (rules: Rule<Leaving>[], entry: Leaving, type: StockOutType, service: Checked) =>
  firstFailure(rules, entry) ?? (await overIssue(service, type, entry)) ?? firstFailure(limits, entry)

/** What is wrong with the batches that were chosen for a line. */
export async function choiceFault(
  chosen: readonly BatchRow[],
  { auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient }: Units,
  need: Need,
  { auxiliaryOfBatch }: Pick<LiveStockOutEdition, 'auxiliaryOfBatch'>,
  type: StockOutType,
  service: Checked,
) {
  const rules: Rule<BatchRow & Units>[] = [
    hasQuantity,
    auxiliaryOfBatch,
    [isNotThere, '本次出库数量不可大于批次的可出库库存数量'],
  ]
  const faulty = firstFaulty(
    rules,
    chosen.map(row => ({ ...row, auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient })),
  )
  if (faulty) return `批次号【${faulty.entry.batchNo}】${faulty.fault}`
  const total = { ...totalOf(chosen), need }
  return (
    (await overIssue(service, type, total)) ?? (isMore(total) ? '所有选择批次的本次出库数量合计不可大于需出库数量' : undefined)
  )
}
