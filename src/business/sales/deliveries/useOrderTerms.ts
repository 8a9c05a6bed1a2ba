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
  let transType = ''
  const isThere = (id: unknown) => form.lines.some(({ omProductinfoid }) => isSameId(omProductinfoid, id))
  const sameAs = (cost: CostLine) => brought.filter(other => isAlike(writtenCost(other.cost), writtenCost(cost)))
  const isKnown = (cost: CostLine) => sameAs(cost).some(({ ids }) => ids.some(isThere))
  watch(
    () => form.lines.map(({ omProductinfoid }) => omProductinfoid),
    () => {
      form.costs = form.costs.filter(cost => !sameAs(cost).length || isKnown(cost))
      brought = brought.filter(({ ids }) => ids.some(isThere))
      if (form.lines.length) return
      if (isSameId(form.head.omTransType, transType)) form.head.omTransType = ''
      transType = ''
    },
    { flush: 'sync' },
  )

  /** What came for the lines with these `ids`. Only costs that are new: of the others the user may have changed or removed some since. */
  return function newTerms({ omDeliverCostsList, omTransType = '' }: DeliverableLines, ids: unknown[]) {
    const all = omDeliverCostsList ?? []
    const costs = all.filter(cost => !isKnown(cost))
    // Asked once more for all lines, it is still not known which of them has brought a cost.
    const added = ids.filter(id => !isThere(id))
    brought.push(...deepClone(all).map(cost => ({ cost, ids: isKnown(cost) ? added : ids })))

    const { id, omTransType: shown } = form.head
    // What is stored, and what its orders say too, has come from them.
    const isOwn = shown && !isSameId(shown, transType) && !(id && isSameId(shown, omTransType))
    if (isOwn || !omTransType) return { costs, omTransType: shown }
    transType = omTransType
    return { costs, omTransType }
  }
}
