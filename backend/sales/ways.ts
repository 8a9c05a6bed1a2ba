import type { Edition } from '../accounts'

/** What an edition asks of its orders. */
export interface SalesWays {
  /** It sells in any unit, or in the main and the auxiliary one. */
  counts: 'anyUnit' | 'mainUnit'
  /** Nothing is submitted without the way of its approval. */
  asksApproval?: true
  hasPriceTypes?: true
  /** An order is always sent whole. Lines that cannot be changed any more stay as they are. */
  comesWhole?: true
}

const inMainUnits: SalesWays = { counts: 'mainUnit' }
const arvelin: SalesWays = { ...inMainUnits, comesWhole: true }
/** Those who sell. */
const ways: Partial<Record<Edition, SalesWays>> = {
  vantrel: { counts: 'anyUnit', asksApproval: true },
  lumbrisk: { counts: 'anyUnit', asksApproval: true, hasPriceTypes: true },
  quondel: { ...inMainUnits, asksApproval: true },
  bremoth: inMainUnits,
  kelvarn: inMainUnits,
  arvelin,
  'arvelin-b': arvelin,
  'arvelin-m': arvelin,
  'arvelin-n': arvelin,
}
export const sellers = Object.keys(ways) as Edition[]
export const waysOf = ({ account }: { account: string }) => ways[account as Edition] ?? inMainUnits
