import { watch } from 'vue'
import { isAlike } from '@/kit/typed'
import { deepClone, isSameId } from '@/utils/tool'
import { writtenCost, type DeliveryInHand } from './deliveryInHand'
import type { CostLine, DeliverableLines } from './records'

/**
 * With chosen lines of orders, the service says what it costs to send them, and how they travel: such as a freight of 260 for two lines, by
 * sea. If both are taken out again, the freight goes too, and "by sea" goes with the last line of the delivery. What the user has entered
 * or changed himself stays.
 */
export function useOrderTerms(form: DeliveryInHand) {
  /** Costs with the ids of the ordered lines for which they came. */
  let brought: { cost: CostLine; ids: unknown[] }[] = []
  /** Those that the user had changed or removed when their lines went: they do not come again. */
  let own: CostLine[] = []
  let transType = ''
  const isThere = (id: unknown) => form.lines.some(({ omProductinfoid }) => isSameId(omProductinfoid, id))
  const hasGone = ({ ids }: { ids: unknown[] }) => !ids.some(isThere)
  const sameAs = (cost: CostLine) => (other: CostLine) => isAlike(writtenCost(other), writtenCost(cost))
  const isKnown = (cost: CostLine) => own.some(sameAs(cost)) || brought.some(other => sameAs(cost)(other.cost) && !hasGone(other))
  watch(
    () => form.lines.map(({ omProductinfoid }) => omProductinfoid),
    () => {
      const gone = brought.filter(hasGone).map(({ cost }) => cost)
      own.push(...gone.filter(cost => !form.costs.some(sameAs(cost))))
      form.costs = form.costs.filter(cost => !gone.some(sameAs(cost)) || isKnown(cost))
      brought = brought.filter(other => !hasGone(other))
      if (form.lines.length) return
      if (isSameId(form.head.omTransType, transType)) form.head.omTransType = ''
      transType = ''
    },
    { flush: 'sync' },
  )

  watch(
    () => [form.head.custCode, form.head.dimensionType].join(),
    () => ([brought, own] = [[], []]),
    { flush: 'sync' },
  )

  /** What came for the lines with these `ids`. Only costs that are new: of the others the user may have changed or removed some since. */
  return function newTerms({ omDeliverCostsList, omTransType = '' }: DeliverableLines, ids: unknown[]) {
    const all = omDeliverCostsList ?? []
    const costs = all.filter(cost => !isKnown(cost))
    // The answer does not say for which of the lines a cost is. One that is known has its lines, and gets only those that are added.
    const added = ids.filter(id => !isThere(id))
    const from = all.map(cost => ({ cost: deepClone(cost), ids: isKnown(cost) ? added : ids }))
    brought.push(...from.filter(other => other.ids.length))

    const { id, omTransType: shown } = form.head
    // What is stored, and what its orders say too, has come from them.
    const isOwn = shown && !isSameId(shown, transType) && !(id && isSameId(shown, omTransType))
    if (isOwn || !omTransType) return { costs, omTransType: shown }
    transType = omTransType
    return { costs, omTransType }
  }
}
