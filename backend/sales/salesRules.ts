import type { Edition } from '../accounts'

/** Rules of an edition for its sales orders. */
export interface SalesRules {
  /** `anyUnit`: each line has a sales unit of its own. `mainUnit`: products are sold in their main or auxiliary unit. */
  counts: 'anyUnit' | 'mainUnit'
  /** Submitting an order requires an approval template. */
  requiresApproval?: true
  hasPriceTypes?: true
  /** Orders are always sent with all lines. Lines that can no longer be changed are ignored. */
  sendsAllLines?: true
}

const inMainUnits: SalesRules = { counts: 'mainUnit' }
const arvelin: SalesRules = { ...inMainUnits, sendsAllLines: true }
/** Rules of the editions that have sales. */
const rulesByEdition: Partial<Record<Edition, SalesRules>> = {
  vantrel: { counts: 'anyUnit', requiresApproval: true },
  lumbrisk: { counts: 'anyUnit', requiresApproval: true, hasPriceTypes: true },
  quondel: { ...inMainUnits, requiresApproval: true },
  bremoth: inMainUnits,
  kelvarn: inMainUnits,
  arvelin,
  'arvelin-b': arvelin,
  'arvelin-m': arvelin,
  'arvelin-n': arvelin,
}
export const sellers = Object.keys(rulesByEdition) as Edition[]
export const salesRulesOf = ({ account }: { account: string }) => rulesByEdition[account as Edition] ?? inMainUnits
