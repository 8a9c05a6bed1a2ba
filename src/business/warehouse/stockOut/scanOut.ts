import type { PlaceLookups } from '@/components/places'
import type { Rule } from '@/utils/rules'
import { labelledPlace } from '../places'
import type { StockOutWorkCommand } from '../service'
import { placeRules } from './checks'
import type { StockOutEdition } from './edition'

/** How an edition issues a material without a list of documents. */
export interface ScanOutEdition extends StockOutEdition {
  placeRules: Rule<StockOutWorkCommand>[]
  /** Where the labels of places are looked up. */
  findPlace: PlaceLookups['find']
  /** Another material may leave from the place of the one before. */
  keepsPlace?: true
  /** Shown where the service does not say how much there is. */
  unknownStock?: 0
  /** The document is asked for before anything else. */
  documentFirst?: true
  /** The page that follows. */
  next: string
}

export const scanOut = (edition: StockOutEdition, more: Partial<ScanOutEdition> = {}): ScanOutEdition => ({
  ...edition,
  placeRules,
  findPlace: labelledPlace(edition.service),
  next: './index',
  ...more,
})
