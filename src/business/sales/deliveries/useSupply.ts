import { computed, ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { neededIf, renew, untilAnswered, useReply, type Reply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { isAlike } from '@/kit/typed'
import { isNull } from '@/utils/tool'
import type { DeliveryEdition } from './edition'
import type { DeliveryInHand } from './deliveryInHand'
import { limitsOf } from './limits'
import { renewOrdered } from './lines/newLines'
import { useOrderTerms } from './useOrderTerms'
import { useWarehouses } from './warehouses'

/**
 * From where a delivery can leave, and what its lines have to keep to. For lines of orders the service says it anew each time some are
 * chosen. Where only products are delivered, it is the same for all. `fill`: as of `useDraft`.
 */
export function useSupply(form: DeliveryInHand, { service, from }: DeliveryEdition, fill: (change: () => unknown) => void) {
  const known = ref(limitsOf({}))
  const { warehouses, offer, complete } = useWarehouses()

  const isSameForAll = !from.includes('order')
  const settings = useReply(async () => {
    const all = { facCode: '', sgCode: 'all', storageCategoryType: 'Y' }
    const [limits] = await Promise.all([
      service.queryDeliverParamConfig(),
      offer(async () => (await service.getFacStorModelList(all)).data?.sgList),
    ])
    known.value = limitsOf(limits.data ?? {})
  }, undefined)
  if (isSameForAll) void settings.ask()

  const isOfOrders = () => form.head.dimensionType === 'order'
  const newTerms = useOrderTerms(form)
  /** What the service knows of lines of orders, by their ids, or only from where these products can leave. */
  async function lookUp(ids: unknown[]) {
    const which = { omProductInfoIds: ids.filter(id => !isNull(id)).join() }
    const [found] = await Promise.all([
      isOfOrders() ? service.querySelDeliverOrderDetail(which) : undefined,
      offer(async () => (await service.queryDeliverStockList(which)).data),
    ])
    const data = found?.data ?? {}
    if (found) known.value = limitsOf(data)
    return { lines: data.omDeliverProductInfoList ?? [], ...newTerms(data, ids) }
  }

  /** A stored delivery does not say what still waits of its orders, and that changes while the phone sleeps. */
  const ofLines = useReply(
    async () => {
      const ids = form.lines.map(line => line.omProductinfoid)
      return { ids, ...(await lookUp(ids)) }
    },
    undefined,
    ({ ids, lines }) => {
      // Others may have been chosen meanwhile.
      const asked = form.lines.filter(line => ids.includes(line.omProductinfoid))
      if (isOfOrders()) fill(() => renewOrdered(asked, lines))
    },
  )
  const open = () => !isSameForAll && form.lines.length && renew(ofLines)
  const isBusy = usePageBusy()
  // Whoever comes back with more lines asks for those himself.
  usePage().onShow(() => isOfOrders() && !isBusy() && open())
  const waiting = () => form.lines.map(line => line.waitDeliverQuantity)
  const confirmSeen = async () => {
    const seen = waiting()
    return (await untilAnswered(ofLines)) && isAlike(seen, waiting())
  }

  return {
    warehouses,
    completeWarehouses: complete,
    limits: computed(() => (isSameForAll || isOfOrders() ? known.value : limitsOf({}))),
    lookUp,
    /** For a stored delivery, each time it came. */
    open,
    /** Replies without which the delivery cannot be sent. */
    needs: [settings, neededIf(() => form.lines.length > 0, Object.assign(ofLines, { confirmSeen }))] as Reply<unknown>[],
  }
}
