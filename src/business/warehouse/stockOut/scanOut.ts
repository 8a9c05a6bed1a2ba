import type { Place, PlaceLookups } from '@/components/places'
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
  /** Another material is looked for, which need not lie where the one before did. */
  clearPlace(place: { clear(from: keyof Place): void }): void
  /** Shown where the service does not say how much there is. */
  unknownStock?: 0
  /** What is checked before the work is sent. Of several faults the user is told the first. */
  checks: ('document' | 'batches' | 'line')[]
  /** The page that follows. */
  next: string
}

export const scanOut = (edition: StockOutEdition, more: Partial<ScanOutEdition> = {}): ScanOutEdition => ({
  ...edition,
  placeRules,
  findPlace: labelledPlace(edition.service),
  clearPlace: place => place.clear('factoryCode'),
  checks: ['batches', 'line', 'document'],
  next: './index',
  ...more,
})
