import { ref } from 'vue'
import { decimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { MaterialForm } from '../documents/materialForm'
import { auxiliaryFromMain, applyAuxiliaryQuantity, applyMainQuantity, wholeStockWarning } from '../moves/batchQuantities'
import type { MoveLine } from '../moves/move'
import { inBothUnits, quantityRules } from '../moves/rules'
import type { IssuedRecord, StockMoveMaterial } from '../service'

export const issueRules = quantityRules('出库数量')

type Quantities = Pick<MoveLine, 'moveQuantity' | 'auxiliaryMoveQuantity'>

/** The scanned or selected batch, with its stock and the quantities to issue in both units. */
export function useBatchInHand() {
  const stock = ref<MoveLine>()
  /** Quantities that the page has filled in. */
  let proposedQuantities: Quantities = {}

  const fullStockOf = ({ availableQuantity, auxiliaryStockQuantity }: StockMoveMaterial): Quantities => ({
    moveQuantity: availableQuantity ?? '',
    auxiliaryMoveQuantity: auxiliaryStockQuantity ?? '',
  })

  /** Sets the batch, and proposes its full stock. */
  function setBatch(material: StockMoveMaterial) {
    proposedQuantities = fullStockOf(material)
    stock.value = { ...material, row_id: '', ...proposedQuantities }
  }

  const isAsProposed = (field: keyof Quantities) => decimal(stock.value?.[field]).eq(decimal(proposedQuantities[field]))
  /** Whether the quantity differs from the proposal in at least one unit. */
  const isTyped = () => !isAsProposed('moveQuantity') || !isAsProposed('auxiliaryMoveQuantity')

  /**
   * Whether further batches are issued with this one: the total exceeds its stock. Their stock in the auxiliary unit is unknown.
   */
  const hasOtherBatches = ({ moveQuantity, availableQuantity }: MoveLine) =>
    !isNull(availableQuantity) && decimal(moveQuantity).gt(decimal(availableQuantity))

  /**
   * Quantity in the auxiliary unit, or an empty text if it is unknown. Without a coefficient, it is the full stock of the batch.
   */
  function auxiliaryOf(line: MoveLine) {
    const { moveQuantity, availableQuantity, coefficient } = line
    const isAll = decimal(moveQuantity).eq(decimal(availableQuantity)) || (!Number(coefficient) && !hasOtherBatches(line))
    return isAll ? fullStockOf(line).auxiliaryMoveQuantity : auxiliaryFromMain(line) || ''
  }

  /** Quantities before the batch total of a document replaced them, and the proposal at that time. */
  let ownQuantities: Record<'leaving' | 'proposed', Quantities> | undefined
  /** Sets the quantity to the total of the batches of a document. */
  function setBatchTotal(total: number) {
    const line = stock.value
    if (!line) return
    const { moveQuantity, auxiliaryMoveQuantity } = line
    // A quantity that the user has typed over an earlier total is remembered, too.
    if (!ownQuantities || !isAsProposed('moveQuantity'))
      ownQuantities = { leaving: { moveQuantity, auxiliaryMoveQuantity }, proposed: { ...proposedQuantities } }
    line.moveQuantity = proposedQuantities.moveQuantity = total
    // Without a coefficient, an auxiliary quantity typed by the user is kept.
    const isAuxiliaryTyped = !Number(line.coefficient) && !isAsProposed('auxiliaryMoveQuantity')
    if (isAuxiliaryTyped || (decimal(moveQuantity).eq(total) && auxiliaryMoveQuantity !== '')) return
    line.auxiliaryMoveQuantity = proposedQuantities.auxiliaryMoveQuantity = auxiliaryOf(line)
  }

  /**
   * Restores the quantities when the document is removed. Those typed by the user are kept for the next document: both of them if
   * this was the only batch, and only the `quantity` typed for this batch otherwise.
   */
  function resetBatchTotal(quantity: unknown, isOnlyBatch: boolean) {
    const line = stock.value
    if (!line || !ownQuantities) return
    const hasQuantity = decimal(quantity).gt(0)
    const shouldKeep = isOnlyBatch && decimal(line.moveQuantity).gt(0) && (hasQuantity || isTyped())
    if (!shouldKeep) {
      Object.assign(line, ownQuantities.leaving)
      proposedQuantities = { ...ownQuantities.proposed }
      if (hasQuantity) setBatchTotal(decimal(quantity).toNumber())
    }
    // Marks the quantity as typed by the user, so that the next document does not replace it.
    if (shouldKeep || hasQuantity) proposedQuantities.moveQuantity = undefined
    ownQuantities = undefined
  }

  /** Whether the main quantity is computed from the auxiliary one. */
  const isMainComputed = () => String(stock.value?.fixedUnit) === '1' && !!Number(stock.value?.coefficient)

  const checks = {
    moveQuantity: (line: MoveLine) => applyMainQuantity(line, issueRules),
    auxiliaryMoveQuantity: applyAuxiliaryQuantity,
  }
  /**
   * Checks a quantity when its field loses the focus. If it is invalid, clears it and returns the fault. The other quantity
   * stays.
   */
  function check(field: keyof Quantities) {
    const line = stock.value!
    const fault = checks[field](hasOtherBatches(line) ? { ...line, auxiliaryStockQuantity: Infinity } : { ...line })
    if (fault) line[field] = ''
    return fault
  }
  /** Updates the other quantity after one of them was typed. */
  const updateOtherQuantity = (field: keyof Quantities) => void checks[field](stock.value!)

  const quantityWarning = () => (hasOtherBatches(stock.value!) ? undefined : wholeStockWarning(stock.value!, '出库数量'))

  /** Fault if the auxiliary quantity was rejected or cleared. It may stay empty if the page could not compute it. */
  const auxiliaryFault = () =>
    isAsProposed('auxiliaryMoveQuantity') ? undefined : firstFailure([inBothUnits('出库数量')], stock.value!)

  let seenStock: MoveLine | undefined
  /** Remembers the quantities that the user sees when pressing a button. */
  const rememberSeen = () => (seenStock = stock.value && { ...stock.value })

  /**
   * Whether a quantity has changed only with the tap that sends: the tap also ends the input in the previous field. The total of
   * batches may change, since the user has seen their quantities.
   */
  function hasUnseenChange(hasBatches: boolean) {
    const line = stock.value!
    const { moveQuantity, auxiliaryMoveQuantity } = seenStock ?? line
    seenStock = undefined
    const isMainChanged = !hasBatches && !decimal(moveQuantity).eq(decimal(line.moveQuantity))
    return isMainChanged || (!!auxiliaryMoveQuantity && !line.auxiliaryMoveQuantity)
  }

  return {
    stock,
    setBatch,
    setBatchTotal,
    resetBatchTotal,
    isMainComputed,
    check,
    updateOtherQuantity,
    isTyped,
    quantityWarning,
    auxiliaryFault,
    rememberSeen,
    hasUnseenChange,
  }
}

/** Request body for issuing a batch. It leaves out the ids of the stock record, which are not those of a document line. */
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
