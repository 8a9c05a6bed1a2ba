import { watch } from 'vue'
import { isAlike } from '@/kit/mergeForm'
import { deepClone, isSameId } from '@/utils/tool'
import { deliveryCostContent, type DeliveryFormData } from './deliveryFormData'
import type { CostLine, DeliverableLines } from './records'

/**
 * With the selected order lines, the service sends their additional costs and their shipping method, such as a freight of 260 for
 * two lines, by sea. When both lines are removed again, the freight is removed too. The shipping method is cleared with the last
 * line of the delivery. Values that the user has entered or changed stay.
 */
export function useOrderTerms(form: DeliveryFormData) {
  /** The costs that the service sent, with the ids of the order lines they belong to. */
  let serviceCosts: { cost: CostLine; ids: unknown[] }[] = []
  /** Costs that the user had changed or removed before their lines were removed. They are not added again. */
  let userCosts: CostLine[] = []
  let transType = ''
  const isInDelivery = (id: unknown) => form.lines.some(({ omProductinfoid }) => isSameId(omProductinfoid, id))
  const hasNoLines = ({ ids }: { ids: unknown[] }) => !ids.some(isInDelivery)
  const sameAs = (cost: CostLine) => (other: CostLine) => isAlike(deliveryCostContent(other), deliveryCostContent(cost))
  const isKnown = (cost: CostLine) =>
    userCosts.some(sameAs(cost)) || serviceCosts.some(other => sameAs(cost)(other.cost) && !hasNoLines(other))
  watch(
    () => form.lines.map(({ omProductinfoid }) => omProductinfoid),
    () => {
      const removedCosts = serviceCosts.filter(hasNoLines).map(({ cost }) => cost)
      userCosts.push(...removedCosts.filter(cost => !form.costs.some(sameAs(cost))))
      form.costs = form.costs.filter(cost => !removedCosts.some(sameAs(cost)) || isKnown(cost))
      serviceCosts = serviceCosts.filter(other => !hasNoLines(other))
      if (form.lines.length) return
      if (isSameId(form.head.omTransType, transType)) form.head.omTransType = ''
      transType = ''
    },
    { flush: 'sync' },
  )

  watch(
    () => [form.head.custCode, form.head.dimensionType].join(),
    () => ([serviceCosts, userCosts] = [[], []]),
    { flush: 'sync' },
  )

  /**
   * Returns the new costs and the shipping method for the order lines with these `ids`.
   * Known costs are left as the user has them.
   */
  return function newTerms({ omDeliverCostsList, omTransType = '' }: DeliverableLines, ids: unknown[]) {
    const allCosts = omDeliverCostsList ?? []
    const costs = allCosts.filter(cost => !isKnown(cost))
    // The answer does not assign costs to single lines. A known cost keeps its lines, and gets the newly added ones.
    const addedIds = ids.filter(id => !isInDelivery(id))
    const costsWithLines = allCosts.map(cost => ({ cost: deepClone(cost), ids: isKnown(cost) ? addedIds : ids }))
    serviceCosts.push(...costsWithLines.filter(other => other.ids.length))

    const { id, omTransType: currentTransType } = form.head
    // In a stored delivery, a shipping method that equals the one of the orders was copied from them.
    const isOwn = currentTransType && !isSameId(currentTransType, transType) && !(id && isSameId(currentTransType, omTransType))
    if (isOwn || !omTransType) return { costs, omTransType: currentTransType }
    transType = omTransType
    return { costs, omTransType }
  }
}
