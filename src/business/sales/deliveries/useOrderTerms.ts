import { watch } from 'vue'
import { isAlike } from '@/kit/typed'
import { deepClone, isSameId } from '@/utils/tool'
import { writtenCost, type DeliveryInHand } from './deliveryInHand'
import type { CostLine, DeliverableLines } from './records'

/**
 * An order brings along what it costs to send its lines, and how they travel, each time some are chosen. A cost goes with the last of the
 * lines with which it came, and the way with the last line of all. What the user has said himself stays.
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
    // Asked once more for all lines, it is still not known which of them has brought a cost.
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
