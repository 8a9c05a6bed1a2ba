import { computed, onUnmounted, watch } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { duringLoading } from '@/kit/notices/loading'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply } from '@/kit/reply'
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
import { useWrittenOrder } from './useWrittenOrder'

/** A sales order as it is written, kept and sent; a new one without `id`. `close`: it is in approval, and only read. */
export function useOrderForm(edition: SalesEdition, id: string, close: () => void) {
  const { ask } = usePage()
  const { service } = edition

  const load = async (): Promise<StoredOrder | null> =>
    id ? (await service.queryOrderDetail(id)).data : { ...newHead(), id: '' }
  const written = useWrittenOrder({ edition, load, open, close })
  const { order, form, fill, wasKept, takesChanges, part } = written

  const head = useOrderHead(form, {
    edition,
    fill,
    async customerChanged() {
      if (form.lines.length && (await askUser('是否清空产品列表数据'))) form.lines = []
      // He has other names and prices for what stays.
      if (edition.asksNames) void customerNames.ask()
    },
    passOn: (field, before) => written.passOn(field, head.places.value, before),
  })
  const customerNames = useCustomerNames(form, edition, fill)
  function open(found: StoredOrder) {
    if (!found.id) return head.begin()
    head.open()
    if (edition.asksNames && takesChanges.value) void customerNames.ask()
  }

  if (edition.storesCurrency) {
    watch([part, head.currency], () => part.value === 'lines' && storage.set(currencyKey, head.currency.value))
    onUnmounted(() => storage.remove(currencyKey))
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    // Lines begin with its tax rate and dates, and nobody gives them those that come while they are chosen.
    await duringLoading(Promise.all(head.wishes.map(untilAnswered)))
    const { custCode, omFaccode, omSettlcurrency, omOrdertaxrate, omExpectedtime, omContracttime } = form.head
    const given = {
      custCode,
      facCode: omFaccode,
      currencyCode: omSettlcurrency,
      rate: String(omOrdertaxrate || 0),
      etime: omExpectedtime,
      omProductExpectedTime: omContracttime,
    }
    const chosen = await ask(productChoice, given, edition.productPage)
    if (chosen?.length) written.take(chosen)
  })

  const needsPrice = useReply(
    async () => (await service.queryParamConfigValue({ paramCode: 'requiredOrderPrice' })).msg === 'true',
    false,
  )
  if (edition.checksLines && edition.units) void needsPrice.ask()

  const { sending, ...ways } = useSendOrder(form, {
    edition,
    order,
    load,
    isComplete: () => written.isComplete(head.fault(), needsPrice.data),
    names: head.lists.sentNames,
    wasKept,
    goesAlong: head.goesAlong,
    needs: [...head.needs, needsPrice],
    wishes: head.wishes,
  })

  return {
    ...written,
    ...ways,
    head,
    mayTurn: customerFirst(form, !!id),
    addLines,
    busy: computed(() => adding.value || sending.value),
  }
}

/** What the page of an order needs, in whichever way its edition writes one. */
export type OrderWork = Omit<ReturnType<typeof useOrderForm>, 'head' | 'mayTurn'> & {
  head: Pick<HeadWork, 'places' | 'lineOrder' | 'lists'>
  mayTurn?: (to: 'base' | 'lines') => boolean
}
