import type { QuantityPair } from '../service'

const isAlike = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/** Returns a function that fills in a proposed quantity, unless the user has changed the fields in the meantime. */
export function proposalFor(draft: QuantityPair) {
  const { quantity, auxiliaryQuantity } = draft
  const lastValues = { quantity, auxiliaryQuantity }
  return (proposal: QuantityPair) => {
    if (!isAlike(draft.quantity, lastValues.quantity)) return
    lastValues.quantity = draft.quantity = proposal.quantity
    if (isAlike(draft.auxiliaryQuantity, lastValues.auxiliaryQuantity))
      lastValues.auxiliaryQuantity = draft.auxiliaryQuantity = proposal.auxiliaryQuantity
  }
}
