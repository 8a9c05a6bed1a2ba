import type { Split, Verdict } from './verdict'

/** What one form for the result of a whole inspection has of its own. */
export interface ResultWay {
  /** The inspector also says how much of the batch was used up; that is neither accepted nor rejected. */
  countsConsumption?: boolean
  /** Whether he can say what is accepted and rejected; "shown": it follows from the result. */
  splitLook?: (result: string, isPeriod: boolean) => 'typed' | 'shown' | 'hidden'
  /** The most defects of one level; without it any number. */
  mostDefects?: (verdict: Verdict) => number | string
  /** He counts the defects of each level, and does not name them. */
  countsLevels?: boolean
  /** He can do without this form for the rest of the day. */
  isSkippable?: boolean
}

/** The form on a page of its own, and the one that opens before the submission once all items are done. */
export interface ResultWays {
  page: ResultWay
  sheet: ResultWay
}

/** vantrel and the standard edition */
export const plainResults: ResultWays = { page: {}, sheet: {} }

/** All of a batch is accepted, or all of it rejected. */
export const wholeBatch = (result: string, batch: number | string): Split =>
  result === 'NG' ? { peNum: 0, reNum: batch } : { peNum: batch, reNum: 0 }

const withConsumption: ResultWay = {
  countsConsumption: true,
  mostDefects: ({ sampleSize }) => sampleSize,
}

/** lumbrisk */
export const resultsWithConsumption: ResultWays = {
  page: withConsumption,
  sheet: {
    ...withConsumption,
    splitLook: (result, isPeriod) => (isPeriod ? 'hidden' : result === 'OK' ? 'shown' : 'typed'),
    countsLevels: true,
    isSkippable: true,
  },
}
