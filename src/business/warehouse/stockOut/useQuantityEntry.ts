import { nextTick, ref, shallowRef, watch } from 'vue'
import { showError } from '@/kit/notices/toast'
import { firstFailure } from '@/utils/rules'
import type { StockOutBatchEntry } from '../service'
import type { StockOutEdition } from './edition'

/** Batch whose quantity the user enters. */
export interface BatchQuantityDraft extends Partial<StockOutBatchEntry> {
  /** Remaining quantity of the line. */
  stilStockOutQuantity: number
}

interface QuantityEntry {
  quantity: StockOutBatchEntry['quantity']
  /** Whether the user wants to scan the next batch. */
  shouldScanNext: boolean
}

/** Asks the user for the quantities of batches, one at a time. */
export function useQuantityEntry(rules: StockOutEdition['quantityRules']) {
  const show = ref(false)
  const batch = shallowRef<BatchQuantityDraft>()
  const canScanNext = ref(false)
  let entry: QuantityEntry | undefined
  let onClose: (() => void) | undefined
  let lastAnswer: Promise<unknown> = Promise.resolve()

  watch(show, isOpen => isOpen || onClose?.(), { flush: 'sync' })

  async function open(draft: BatchQuantityDraft, isScanned: boolean) {
    // The previous popup has to close first, otherwise its quantity would be shown again.
    await nextTick()
    entry = undefined
    batch.value = draft
    canScanNext.value = isScanned
    show.value = true
    await new Promise<void>(resolve => (onClose = resolve))
    return entry
  }

  function ask(draft: BatchQuantityDraft, isScanned: boolean): Promise<QuantityEntry | undefined> {
    const answer = lastAnswer.then(() => open(draft, isScanned))
    lastAnswer = answer
    return answer
  }

  function confirm(draft: BatchQuantityDraft, shouldScanNext: boolean): boolean {
    const fault = firstFailure(rules, draft)
    if (fault) showError(fault, { duration: 3000 })
    else entry = { quantity: draft.quantity, shouldScanNext }
    return !fault
  }

  return { show, batch, canScanNext, ask, confirm }
}
