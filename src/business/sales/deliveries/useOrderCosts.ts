import { watch } from 'vue'
import { isAlike } from '@/kit/typed'
import { deepClone } from '@/utils/tool'
import type { DeliveryInHand } from './inHand'
import type { CostLine } from './records'

/**
 * An order brings its costs along with each choice of its lines. Gives those that are new: of the others the user may have changed or
 * removed some since. Another customer, or another way to deliver, clears the lines, and these go with them.
 */
export function useOrderCosts(form: DeliveryInHand) {
  let brought: CostLine[] = []
  const isNew = (cost: CostLine) => !brought.some(known => isAlike(known, cost))
  watch(
    () => [form.head.custCode, form.head.dimensionType].join(),
    () => {
      form.costs = form.costs.filter(isNew)
      brought = []
    },
    { flush: 'sync' },
  )

  return function newCosts(came?: CostLine[] | null) {
    const costs = (came ?? []).filter(isNew)
    brought = [...brought, ...deepClone(costs)]
    return costs
  }
}
