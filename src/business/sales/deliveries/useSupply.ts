import { computed, ref } from 'vue'
import { neededIf, renew, useReply, type Reply } from '@/kit/reply'
import { isNull } from '@/utils/tool'
import type { DeliveryEdition } from './edition'
import type { DeliveryInHand } from './inHand'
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
    const all = { facCode: '', sgCode: 'all', storageCategoryType: 'Y' } as const
    const [limits] = await Promise.all([
      service.queryDeliverParamConfig(),
      offer(async () => (await service.getFacStorModelList(all)).data?.sgList),
    ])
    known.value = limitsOf(limits.data ?? {})
  }, undefined)
  if (isSameForAll) void settings.ask()

  const newTerms = useOrderTerms(form)
  /** What the service knows of lines of orders, by their ids, or only from where these products can leave. */
  async function lookUp(ids: unknown[]) {
    const which = { omProductInfoIds: ids.filter(id => !isNull(id)).join() }
    const [found] = await Promise.all([
      form.head.dimensionType === 'order' ? service.querySelDeliverOrderDetail(which) : undefined,
      offer(async () => (await service.queryDeliverStockList(which)).data),
    ])
    const data = found?.data ?? {}
    if (found) known.value = limitsOf(data)
    return { lines: data.omDeliverProductInfoList ?? [], ...newTerms(data) }
  }

  /** A stored delivery does not say what still waits of its orders. */
  const ofStored = useReply(
    () => lookUp(form.lines.map(line => line.omProductinfoid)),
    undefined,
    ({ lines }) => fill(() => form.head.dimensionType === 'order' && renewOrdered(form.lines, lines)),
  )

  return {
    warehouses,
    completeWarehouses: complete,
    limits: computed(() => (isSameForAll || form.head.dimensionType === 'order' ? known.value : limitsOf({}))),
    lookUp,
    /** For a stored delivery, each time it came. */
    open: () => !isSameForAll && form.lines.length && renew(ofStored),
    /** Replies without which the delivery cannot be sent. */
    needs: [settings, neededIf(() => form.lines.length > 0, ofStored)] as Reply<unknown>[],
  }
}
