import type { Place, PlaceLookups } from '@/components/places'
import type { Rule } from '@/utils/rules'
import { labelledPlace } from '../places'
import type { StockOutWorkCommand } from '../service'
import { placeRules } from './checks'
import type { StockOutEdition } from './edition'

/** How an edition issues a scanned material. */
export interface ScanOutEdition extends StockOutEdition {
  placeRules: Rule<StockOutWorkCommand>[]
  /** Looks up scanned place labels. */
  findPlace: PlaceLookups['find']
  /** Clears the place before another material is searched, which may be stored elsewhere. */
  clearPlace(place: { clear(from: keyof Place): void }): void
  /** Shown if the service does not return the available quantity. */
  unknownStock?: 0
  /** Checks before sending, in this order. The user is told the first fault only. */
  checks: ('document' | 'batches' | 'line')[]
  /** Page that opens after a successful booking. */
  nextPage: string
}

export const scanOut = (edition: StockOutEdition, overrides: Partial<ScanOutEdition> = {}): ScanOutEdition => ({
  ...edition,
  placeRules,
  findPlace: labelledPlace(edition.service),
  clearPlace: place => place.clear('factoryCode'),
  checks: ['batches', 'line', 'document'],
  nextPage: './index',
  ...overrides,
})
