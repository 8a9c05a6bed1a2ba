import { nextTick, ref, shallowRef, watch } from 'vue'
import { refuse } from '@/kit/notices/toast'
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

/** Asks for the quantities of batches, one after the other. */
export function useQuantityEntry(rules: StockOutEdition['quantityRules']) {
  const show = ref(false)
  const batch = shallowRef<BatchInHand>()
  const mayGoOn = ref(false)
  let entered: Entered | undefined
  let closed: (() => void) | undefined
  let last: Promise<unknown> = Promise.resolve()

  watch(show, isOpen => isOpen || closed?.(), { flush: 'sync' })

  async function open(asked: BatchInHand, scanned: boolean) {
    // The popup before this one has to be seen to close, or its quantity would stand there again.
    await nextTick()
    entered = undefined
    batch.value = asked
    mayGoOn.value = scanned
    show.value = true
    await new Promise<void>(resolve => (closed = resolve))
    return entered
  }

  function ask(asked: BatchInHand, scanned: boolean): Promise<Entered | undefined> {
    const answer = last.then(() => open(asked, scanned))
    last = answer
    return answer
  }

  function confirm(draft: BatchInHand, goesOn: boolean): boolean {
    const fault = firstFailure(rules, draft)
    if (fault) refuse(fault, { duration: 3000 })
    else entered = { quantity: draft.quantity, goesOn }
    return !fault
  }

  return { show, batch, mayGoOn, ask, confirm }
}
