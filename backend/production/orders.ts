import { materials } from '../warehouse/materials'

/** What the factory is to make. */
export interface ProductionOrder {
  orderCode: string
  materialNo: string
  /** "0" to begin, "1" under way, "2" paused, "3" closed. */
  status: string
  /** How many steps of work it takes. */
  steps: number
}

/** Pelmora weighs in barrels what it makes, and so the same orders are of bolts there. */
export const weighedMaterial = 'M-2001'

export const createProductionOrders = (): ProductionOrder[] =>
  [
    // The first three of its steps have an inspection of each kind, the fourth only finished ones, the others none.
    { orderCode: 'SC2601', status: '1', steps: 6 },
    { orderCode: 'SC2602', status: '0', steps: 12 },
    { orderCode: 'SC2600', status: '3', steps: 1 },
  ].map((order, at) => ({ ...order, materialNo: materials[at + 7].materialNo }))
