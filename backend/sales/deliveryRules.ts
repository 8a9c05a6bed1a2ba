import type { Edition } from '../accounts'

/** Rules of an edition for its deliveries. */
export interface DeliveryRules {
  /** The delivered quantity must not exceed the stock. */
  checkAvailable: boolean
  /** Each line needs a warehouse. */
  requiredStock: boolean
  /** The address of the customer is required. */
  requiredDeliver: boolean
  /** Products can be delivered without an order. */
  canOmitOrder?: true
  hasDrafts?: true
  /** A cancelled delivery without an order can be submitted again. */
  canReopenCancelled?: true
  /** Submitting a delivery requires an approval template. */
  requiresApproval?: true
  /** A submitted delivery can be changed until the warehouse starts to issue it. */
  canChangeSubmitted?: true
}

const strict: DeliveryRules = { checkAvailable: true, requiredStock: true, requiredDeliver: true }
const lenient: DeliveryRules = { checkAvailable: false, requiredStock: false, requiredDeliver: false }
const arvelin: DeliveryRules = { ...strict, requiredDeliver: false, canOmitOrder: true, canChangeSubmitted: true }

const rulesByEdition: Partial<Record<Edition, DeliveryRules>> = {
  vantrel: { ...strict, requiredStock: false, canOmitOrder: true, hasDrafts: true, canReopenCancelled: true },
  lumbrisk: { ...strict, canOmitOrder: true, hasDrafts: true, requiresApproval: true },
  quondel: lenient,
  bremoth: strict,
  arvelin,
  'arvelin-b': arvelin,
  'arvelin-m': { ...arvelin, ...lenient },
  'arvelin-n': { ...arvelin, requiredStock: false },
}
export const deliveryRulesOf = ({ account }: { account: string }) => rulesByEdition[account as Edition] ?? lenient
