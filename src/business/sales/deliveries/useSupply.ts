import { computed, ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { replyIfNeeded, loadOrReload, waitOrRetry, useReply, type Reply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { isAlike } from '@/kit/mergeForm'
import { isNull } from '@/utils/tool'
import type { DeliveryEdition } from './edition'
import type { DeliveryFormData } from './deliveryFormData'
import { limitsOf } from './limits'
import { updateSupplyFigures } from './lines/newLines'
import { useOrderTerms } from './useOrderTerms'
import { useWarehouses } from './warehouses'

/**
 * The warehouses and the limits for the lines of a delivery. For order lines they are loaded each time some are selected. In
 * editions that deliver only products without an order, they are the same for all lines. `fill`: see `useDraft`.
 */
export function useSupply(form: DeliveryFormData, { service, origins }: DeliveryEdition, fill: (change: () => unknown) => void) {
  const loadedLimits = ref(limitsOf({}))
  const { warehouses, addWarehouses, completeWarehouses } = useWarehouses()

  const isSameForAll = !origins.includes('order')
  const settings = useReply(async () => {
    const warehouseQuery = { facCode: '', sgCode: 'all', storageCategoryType: 'Y' }
    const [limits] = await Promise.all([
      service.queryDeliverParamConfig(),
      addWarehouses(async () => (await service.getFacStorModelList(warehouseQuery)).data?.sgList),
    ])
    loadedLimits.value = limitsOf(limits.data ?? {})
  }, undefined)
  if (isSameForAll) void settings.ask()

  const isOfOrders = () => form.head.dimensionType === 'order'
  const newTerms = useOrderTerms(form)
  /** Loads the data of order lines by their ids. For products without an order, only their warehouses are loaded. */
  async function lookUp(ids: unknown[]) {
    const lineQuery = { omProductInfoIds: ids.filter(id => !isNull(id)).join() }
    const [orderLinesReply] = await Promise.all([
      isOfOrders() ? service.querySelDeliverOrderDetail(lineQuery) : undefined,
      addWarehouses(async () => (await service.queryDeliverStockList(lineQuery)).data),
    ])
    const data = orderLinesReply?.data ?? {}
    if (orderLinesReply) loadedLimits.value = limitsOf(data)
    return { lines: data.omDeliverProductInfoList ?? [], ...newTerms(data, ids) }
  }

  /** The remaining quantities of the order lines. A stored delivery lacks them, and they may change while the phone is asleep. */
  const lineSupply = useReply(
    async () => {
      const ids = form.lines.map(line => line.omProductinfoid)
      return { ids, ...(await lookUp(ids)) }
    },
    undefined,
    ({ ids, lines }) => {
      // Further lines may have been added meanwhile.
      const requestedLines = form.lines.filter(line => ids.includes(line.omProductinfoid))
      if (isOfOrders()) fill(() => updateSupplyFigures(requestedLines, lines))
    },
  )
  const open = () => !isSameForAll && form.lines.length && loadOrReload(lineSupply)
  const isBusy = usePageBusy()
  // While lines are being added, `lookUp` is called for them anyway.
  usePage().onShow(() => isOfOrders() && !isBusy() && open())
  const remainingQuantities = () => form.lines.map(line => line.waitDeliverQuantity)
  const reloadAndCompare = async () => {
    const shownQuantities = remainingQuantities()
    return (await waitOrRetry(lineSupply)) && isAlike(shownQuantities, remainingQuantities())
  }

  return {
    warehouses,
    completeWarehouses,
    limits: computed(() => (isSameForAll || isOfOrders() ? loadedLimits.value : limitsOf({}))),
    lookUp,
    /** Called each time a stored delivery was loaded. */
    open,
    /** Replies that are required before the delivery can be sent. */
    needs: [
      settings,
      replyIfNeeded(() => form.lines.length > 0, Object.assign(lineSupply, { reloadAndCompare })),
    ] as Reply<unknown>[],
  }
}
