import { ref, shallowRef, watch } from 'vue'
import { toast } from '@/kit/notices/toast'
import { firstFailure } from '@/utils/rules'
import type { StockOutBatchEntry } from '../service'
import type { StockOutEdition } from './edition'

/** A batch for which the user says how much of it leaves. */
export interface BatchInHand extends Partial<StockOutBatchEntry> {
  /** What the line still has to give. */
  stilStockOutQuantity: number
}

interface Entered {
  quantity: StockOutBatchEntry['quantity']
  /** The next batch is to be scanned. */
  goesOn: boolean
}

/** Asks for the quantity of one batch at a time. */
export function useQuantityEntry(rules: StockOutEdition['quantityRules']) {
  const show = ref(false)
  const batch = shallowRef<BatchInHand>()
  const mayGoOn = ref(false)
  let answer: ((entered?: Entered) => void) | undefined

  watch(show, open => open || answer?.(), { flush: 'sync' })

  function ask(asked: BatchInHand, scanned: boolean): Promise<Entered | undefined> {
    show.value = false
    batch.value = asked
    mayGoOn.value = scanned
    show.value = true
    return new Promise(resolve => (answer = resolve))
  }

  function confirm(draft: BatchInHand, goesOn: boolean): boolean {
    const fault = firstFailure(rules, draft)
    if (fault) toast(fault, { duration: 3000 })
    else answer?.({ quantity: draft.quantity, goesOn })
    return !fault
  }

  return { show, batch, mayGoOn, ask, confirm }
}
