import type { Edition } from '../accounts'

/** What an edition asks of its deliveries. */
export interface DeliveryWays {
  /** No more leaves than is in stock. */
  checkAvailable: boolean
  /** Each line names the warehouse that it leaves. */
  requiredStock: boolean
  /** Nothing leaves without the address of its customer. */
  requiredDeliver: boolean
  /** Products are also delivered without an order. */
  byCustomer?: true
  keepsDrafts?: true
  /** What was to be delivered without an order, and was cancelled, can be sent again. */
  reopens?: true
  /** Nothing is confirmed without the way of its approval. */
  asksApproval?: true
  /** What waits to be issued can still be changed. */
  changesSent?: true
}

const strict: DeliveryWays = { checkAvailable: true, requiredStock: true, requiredDeliver: true }
const free: DeliveryWays = { checkAvailable: false, requiredStock: false, requiredDeliver: false }
const arvelin: DeliveryWays = { ...strict, requiredDeliver: false, byCustomer: true, changesSent: true }

const ways: Partial<Record<Edition, DeliveryWays>> = {
  vantrel: { ...strict, requiredStock: false, byCustomer: true, keepsDrafts: true, reopens: true },
  lumbrisk: { ...strict, byCustomer: true, keepsDrafts: true, asksApproval: true },
  quondel: free,
  bremoth: strict,
  arvelin,
  'arvelin-b': arvelin,
  'arvelin-m': { ...arvelin, ...free },
  'arvelin-n': { ...arvelin, requiredStock: false },
}
export const deliveryWaysOf = ({ account }: { account: string }) => ways[account as Edition] ?? free
