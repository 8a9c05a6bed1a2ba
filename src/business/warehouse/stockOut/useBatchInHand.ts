import { ref } from 'vue'
import { decimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { MaterialForm } from '../documents/materialForm'
import { auxiliaryFromMain, auxiliaryTyped, mainTyped, overlookedQuantity } from '../moves/batchQuantities'
import type { MoveLine } from '../moves/move'
import { inBothUnits, quantityRules } from '../moves/rules'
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

  const isAsProposed = (field: keyof Quantities) => decimal(stock.value?.[field]).eq(decimal(proposed[field]))
  /** Something else is to leave than was proposed, in one unit or the other. */
  const isTyped = () => !isAsProposed('moveQuantity') || !isAsProposed('auxiliaryMoveQuantity')

  /** Others leave with it: how much there is of them in the second unit is not known. */
  const isWithOthers = ({ moveQuantity, availableQuantity }: MoveLine) =>
    !isNull(availableQuantity) && decimal(moveQuantity).gt(decimal(availableQuantity))

  /** What leaves in the second unit, as far as the page can tell. Without a relation it is all there is, until the user says less. */
  function auxiliaryOf(line: MoveLine) {
    const { moveQuantity, availableQuantity, coefficient } = line
    const isAll = decimal(moveQuantity).eq(decimal(availableQuantity)) || (!Number(coefficient) && !isWithOthers(line))
    return isAll ? allOf(line).auxiliaryMoveQuantity : auxiliaryFromMain(line) || ''
  }

  /** What was to leave before a document counted it, and what was proposed then. */
  let own: Record<'leaving' | 'proposed', Quantities> | undefined
  /** The batches of a document say how much leaves. */
  function count(sum: number) {
    const line = stock.value
    if (!line) return
    const { moveQuantity, auxiliaryMoveQuantity } = line
    // What he has typed over it since is his own as well.
    if (!own || !isAsProposed('moveQuantity'))
      own = { leaving: { moveQuantity, auxiliaryMoveQuantity }, proposed: { ...proposed } }
    line.moveQuantity = proposed.moveQuantity = sum
    // Without a relation between the units, what he says of the second one stays.
    const isSaid = !Number(line.coefficient) && !isAsProposed('auxiliaryMoveQuantity')
    if (isSaid || (decimal(moveQuantity).eq(sum) && auxiliaryMoveQuantity !== '')) return
    line.auxiliaryMoveQuantity = proposed.auxiliaryMoveQuantity = auxiliaryOf(line)
  }

  /**
   * The document goes, and with it what it has counted. What the user has typed since holds for the next one, too: if nothing else was
   * to leave, both quantities stay as they are, and beside other batches only the `quantity` that he typed for this one.
   */
  function uncount(quantity: unknown, isAlone: boolean) {
    const line = stock.value
    if (!line || !own) return
    const isOwn = decimal(quantity).gt(0)
    const stays = isAlone && decimal(line.moveQuantity).gt(0) && (isOwn || isTyped())
    if (!stays) {
      Object.assign(line, own.leaving)
      proposed = { ...own.proposed }
      if (isOwn) count(decimal(quantity).toNumber())
    }
    // It is his own, and no proposal that the next document may replace.
    if (stays || isOwn) proposed.moveQuantity = undefined
    own = undefined
  }

  /** The first quantity follows from the second one. */
  const isBound = () => String(stock.value?.fixedUnit) === '1' && !!Number(stock.value?.coefficient)

  const checks = {
    moveQuantity: (line: MoveLine) => mainTyped(line, issueRules),
    auxiliaryMoveQuantity: auxiliaryTyped,
  }
  /** A field is left: gives what is wrong with its quantity. Where it was only looked into, nothing follows from it. */
  function check(field: keyof Quantities) {
    const line = stock.value!
    const fault = checks[field](isWithOthers(line) ? { ...line, auxiliaryStockQuantity: Infinity } : { ...line })
    if (fault) line[field] = ''
    return fault
  }
  /** Another quantity was typed: fills in the other one. */
  const typed = (field: keyof Quantities) => void checks[field](stock.value!)

  const overlooked = () => (isWithOthers(stock.value!) ? undefined : overlookedQuantity(stock.value!, '出库数量'))

  /** What leaves in the second unit was refused or emptied. The page itself leaves it open where it cannot tell. */
  const lacking = () =>
    isAsProposed('auxiliaryMoveQuantity') ? undefined : firstFailure([inBothUnits('出库数量')], stock.value!)

  let aimedAt: MoveLine | undefined
  /** Remembers what the user sees while the finger comes down on a button. */
  const aim = () => (aimedAt = stock.value && { ...stock.value })

  /**
   * The tap that sends also leaves the field before it: a quantity that only changed then was seen by nobody. Where batches give it,
   * these are typed and seen.
   */
  function isUnseen(hasBatches: boolean) {
    const now = stock.value!
    const { moveQuantity, auxiliaryMoveQuantity } = aimedAt ?? now
    aimedAt = undefined
    const isOther = !hasBatches && !decimal(moveQuantity).eq(decimal(now.moveQuantity))
    return isOther || (!!auxiliaryMoveQuantity && !now.auxiliaryMoveQuantity)
  }

  return { stock, take, count, uncount, isBound, check, typed, isTyped, overlooked, lacking, aim, isUnseen }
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
