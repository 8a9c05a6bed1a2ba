import { watch } from 'vue'
import { isAlike } from '@/kit/typed'
import { deepClone, isSameId } from '@/utils/tool'
import { writtenCost, type DeliveryInHand } from './deliveryInHand'
import type { CostLine, DeliverableLines } from './records'

/**
 * An order brings along what it costs to send its lines, and how they travel, each time some are chosen. Another customer, or another
 * way to deliver, clears the lines, and this goes with them. What the user has said himself stays.
 */
export function useOrderTerms(form: DeliveryInHand) {
  let brought: CostLine[] = []
  let transType = ''
  const isNew = (cost: CostLine) => !brought.some(known => isAlike(writtenCost(known), writtenCost(cost)))
  watch(
    () => [form.head.custCode, form.head.dimensionType].join(),
    () => {
      form.costs = form.costs.filter(isNew)
      brought = []
      if (isSameId(form.head.omTransType, transType)) form.head.omTransType = ''
      transType = ''
    },
    { flush: 'sync' },
  )

  /** Only costs that are new: of the others the user may have changed or removed some since. */
  return function newTerms({ omDeliverCostsList, omTransType = '' }: DeliverableLines) {
    const costs = (omDeliverCostsList ?? []).filter(isNew)
    brought = [...brought, ...deepClone(costs)]

    const { id, omTransType: shown } = form.head
    // What is stored, and what its orders say too, has come from them.
    const isOwn = shown && !isSameId(shown, transType) && !(id && isSameId(shown, omTransType))
    if (isOwn || !omTransType) return { costs, omTransType: shown }
    transType = omTransType
    return { costs, omTransType }
  }
}
