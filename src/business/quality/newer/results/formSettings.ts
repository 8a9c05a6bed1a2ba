import type { Split, Verdict } from './verdict'

/** Settings of one form for the overall result of an inspection. */
export interface VerdictFormSettings {
  /** Whether the form asks for the quantity consumed by the inspection, which is neither accepted nor rejected. */
  countsConsumption?: boolean
  /** Whether the accepted and rejected quantities can be typed. "shown": read-only, since they follow from the result. */
  splitDisplay?: (result: string, isPeriod: boolean) => 'typed' | 'shown' | 'hidden'
  /** Maximum number of defects of one level. Default: unlimited. */
  maxDefects?: (verdict: Verdict) => number | string
  /** Whether the form asks for the number of defects by level, instead of a list of defects. */
  countsLevels?: boolean
  /** Whether the user can hide the form for the rest of the day. */
  isSkippable?: boolean
}

/** The form on its own page, and the one in the panel that opens before the submission. */
export interface VerdictForms {
  page: VerdictFormSettings
  sheet: VerdictFormSettings
}

/** For vantrel and the standard edition. */
export const plainResults: VerdictForms = { page: {}, sheet: {} }

/** Quantities of a batch that is accepted or rejected as a whole. */
export const wholeBatch = (result: string, batch: number | string): Split =>
  result === 'NG' ? { peNum: 0, reNum: batch } : { peNum: batch, reNum: 0 }

const withConsumption: VerdictFormSettings = {
  countsConsumption: true,
  maxDefects: ({ sampleSize }) => sampleSize,
}

/** For lumbrisk. */
export const resultsWithConsumption: VerdictForms = {
  page: withConsumption,
  sheet: {
    ...withConsumption,
    splitDisplay: (result, isPeriod) => (isPeriod ? 'hidden' : result === 'OK' ? 'shown' : 'typed'),
    countsLevels: true,
    isSkippable: true,
  },
}
