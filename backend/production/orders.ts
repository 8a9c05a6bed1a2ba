import { materials } from '../warehouse/materials'

/** An order to produce a material. */
export interface ProductionOrder {
  orderCode: string
  materialNo: string
  /** "0" not started, "1" running, "2" paused, "3" closed. */
  status: string
  /** Number of process steps. */
  steps: number
}

/** Material that pelmora reports by weight. For pelmora, all orders are shown with this material. */
export const weighedMaterial = 'M-2001'

export const createProductionOrders = (): ProductionOrder[] =>
  [
    // Steps 1 to 3 of this order have an open inspection of each kind, step 4 only completed ones, the others none.
    { orderCode: 'SC2601', status: '1', steps: 6 },
    { orderCode: 'SC2602', status: '0', steps: 12 },
    { orderCode: 'SC2600', status: '3', steps: 1 },
  ].map((order, at) => ({ ...order, materialNo: materials[at + 7].materialNo }))
