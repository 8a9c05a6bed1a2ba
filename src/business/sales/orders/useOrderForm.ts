import { computed, onUnmounted, watch } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { trackCall } from '@/kit/notices/loading'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry, useReply } from '@/kit/reply'
import { storage } from '@/kit/storage'
import { useSubmit } from '@/kit/submit'
import { customerFirst } from '../customerFirst'
import { currencyKey, type SalesEdition } from '../edition'
import { useCustomerNames } from '../lines/useCustomerNames'
import { productChoice } from '../links'
import type { StoredOrder } from '../records'
import { newHead } from './head/newHead'
import { useOrderHead, type HeadWork } from './head/useOrderHead'
import { useSendOrder } from './useSendOrder'
import { useOrderDraft } from './useOrderDraft'

/** State of the order form. Without `id` it creates an order. `close` is called if the order is in approval, and so read-only. */
export function useOrderForm(edition: SalesEdition, id: string, close: () => void) {
  const { ask } = usePage()
  const { service } = edition

  const load = async (): Promise<StoredOrder | null> =>
    id ? (await service.queryOrderDetail(id)).data : { ...newHead(), id: '' }
  const draftState = useOrderDraft({ edition, load, open, close })
  const { order, form, fill, markSaved, canChangeLines, part } = draftState

  const head = useOrderHead(form, {
    edition,
    fill,
    async onCustomerChange() {
      if (form.lines.length && (await askUser('是否清空产品列表数据'))) form.lines = []
      // The new customer has other names and prices for the remaining products.
      if (edition.loadsCustomerNames) void customerNames.ask()
    },
    passToLines: (field, previousHead) => draftState.passToLines(field, head.places.value, previousHead),
  })
  const customerNames = useCustomerNames(form, edition, fill)
  function open(loaded: StoredOrder) {
    if (!loaded.id) return head.begin()
    head.open()
    if (edition.loadsCustomerNames && canChangeLines.value) void customerNames.ask()
  }

  if (edition.storesCurrency) {
    watch([part, head.currency], () => part.value === 'lines' && storage.set(currencyKey, head.currency.value))
    onUnmounted(() => storage.remove(currencyKey))
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    // New lines copy the tax rate and the dates of the order, which therefore have to be loaded before the products are chosen.
    await trackCall(Promise.all(head.optionalReplies.map(waitOrRetry)))
    const { custCode, omFaccode, omSettlcurrency, omOrdertaxrate, omExpectedtime, omContracttime } = form.head
    const choiceQuery = {
      custCode,
      facCode: omFaccode,
      currencyCode: omSettlcurrency,
      rate: String(omOrdertaxrate || 0),
      etime: omExpectedtime,
      omProductExpectedTime: omContracttime,
    }
    const newLines = await ask(productChoice, choiceQuery, edition.productPage)
    if (newLines?.length) draftState.appendLines(newLines)
  })

  const needsPrice = useReply(
    async () => (await service.queryParamConfigValue({ paramCode: 'requiredOrderPrice' })).msg === 'true',
    false,
  )
  if (edition.checksLinesOnSend && edition.units) void needsPrice.ask()

  const { sending, ...sendActions } = useSendOrder(form, {
    edition,
    order,
    load,
    isComplete: () => draftState.isComplete(head.fault(), needsPrice.data),
    names: head.lists.sentNames,
    markSaved,
    needsForSaving: head.needsForSaving,
    needs: [...head.needs, needsPrice],
    optionalReplies: head.optionalReplies,
  })

  return {
    ...draftState,
    ...sendActions,
    head,
    canSwitchTo: customerFirst(form, !!id),
    addLines,
    busy: computed(() => adding.value || sending.value),
  }
}

/** The parts of an order form that `OrderFrame` needs, also from editions with a form of their own. */
export type OrderWork = Omit<ReturnType<typeof useOrderForm>, 'head' | 'canSwitchTo'> & {
  head: Pick<HeadWork, 'places' | 'lineOrder' | 'lists'>
  canSwitchTo?: (to: 'base' | 'lines') => boolean
}
