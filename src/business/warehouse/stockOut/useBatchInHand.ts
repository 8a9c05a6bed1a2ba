import { ref } from 'vue'
import { decimal } from '@/utils/decimal'
import type { MaterialForm } from '../documents/materialForm'
import { checkArrivalQuantity, checkAuxiliaryQuantity, convertNum, overlookedQuantity } from '../moves/batchQuantities'
import type { MoveLine } from '../moves/move'
import { quantityRules } from '../moves/rules'
import type { IssuedRecord, StockMoveMaterial } from '../service'

export const issueRules = quantityRules('出库数量')

type Quantities = Pick<MoveLine, 'moveQuantity' | 'auxiliaryMoveQuantity'>

/** A batch that the user has at hand: how much there is of it, and how much of it leaves. */
export function useBatchInHand() {
  const stock = ref<MoveLine>()
  /** What the page itself has filled in. */
  let proposed: Quantities = {}

  const allOf = ({ availableQuantity, auxiliaryStockQuantity }: StockMoveMaterial): Quantities => ({
    moveQuantity: availableQuantity ?? '',
    auxiliaryMoveQuantity: auxiliaryStockQuantity ?? '',
  })

  /** All there is of it is proposed. */
  function take(found: StockMoveMaterial) {
    proposed = allOf(found)
    stock.value = { ...found, row_id: '', ...proposed }
  }

  /** What was to leave before a document counted it. */
  let own: Quantities | undefined
  /** The batches of a document say how much leaves; an empty text: there are none any more. */
  function count(sum: number | '') {
    if (!stock.value) return
    const { coefficient, auxiliaryUnitMeasure, moveQuantity, auxiliaryMoveQuantity } = stock.value
    if (sum === '') {
      Object.assign(stock.value, own)
      own = undefined
      proposed = allOf(stock.value)
      return
    }
    own ??= { moveQuantity, auxiliaryMoveQuantity }
    proposed = { moveQuantity: sum, auxiliaryMoveQuantity: convertNum(coefficient, sum, 'ride', auxiliaryUnitMeasure) || '' }
    Object.assign(stock.value, proposed)
  }

  /** A quantity was typed: gives what is wrong with it, or fills in the other one. */
  function typed(field: 'moveQuantity' | 'auxiliaryMoveQuantity') {
    const line = stock.value!
    const fault = field === 'moveQuantity' ? checkArrivalQuantity(line, issueRules) : checkAuxiliaryQuantity(line)
    if (fault) line[field] = ''
    return fault
  }

  /** Something else is to leave than was proposed, in one unit or the other. */
  const isTyped = () =>
    (['moveQuantity', 'auxiliaryMoveQuantity'] as const).some(
      field => !decimal(stock.value?.[field]).eq(decimal(proposed[field])),
    )

  /** The batches of a document hide the auxiliary quantity that was typed before: as long as they leave the other alone, it counts. */
  function overlooked() {
    const line = stock.value!
    const isOwn = own && decimal(own.moveQuantity).eq(decimal(line.moveQuantity))
    return overlookedQuantity(isOwn ? { ...line, ...own } : line, '出库数量')
  }

  let aimedAt: MoveLine | undefined
  /** Remembers what the user sees while the finger comes down on a button. */
  const aim = () => (aimedAt = stock.value && { ...stock.value })

  /** The tap that sends also leaves the field before it: a quantity that only changed then was seen by nobody. */
  function isUnseen() {
    const now = stock.value!
    const { moveQuantity, auxiliaryMoveQuantity } = aimedAt ?? now
    aimedAt = undefined
    return !decimal(moveQuantity).eq(decimal(now.moveQuantity)) || (!!auxiliaryMoveQuantity && !now.auxiliaryMoveQuantity)
  }

  return { stock, take, count, typed, isTyped, overlooked, aim, isUnseen }
}

/** What a form says of such a batch. The ids of its stock record are not those of a document's line. */
export const issuedRecord = (form: MaterialForm, stock: MoveLine): IssuedRecord => ({
  ...form,
  batchNo: stock.batchNo,
  currentQuantity: stock.moveQuantity,
  auxiliaryQuantity: stock.auxiliaryMoveQuantity,
  availableQuantity: stock.availableQuantity,
  auxiliaryStockQuantity: stock.auxiliaryStockQuantity,
  unitMeasure: stock.unitMeasure,
  auxiliaryUnitMeasure: stock.auxiliaryUnitMeasure,
  coefficient: stock.coefficient,
  fixedUnit: stock.fixedUnit,
})
