import type { Counted } from '../service'

const isAlike = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/** Fills in what is proposed late, as long as the user has left the fields alone. */
export function proposalFor(draft: Counted) {
  const { quantity, auxiliaryQuantity } = draft
  const filled = { quantity, auxiliaryQuantity }
  return (proposed: Counted) => {
    if (!isAlike(draft.quantity, filled.quantity)) return
    filled.quantity = draft.quantity = proposed.quantity
    if (isAlike(draft.auxiliaryQuantity, filled.auxiliaryQuantity))
      filled.auxiliaryQuantity = draft.auxiliaryQuantity = proposed.auxiliaryQuantity
  }
}
