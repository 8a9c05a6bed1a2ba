import { filledIn } from '@/utils/sparse'
import { storedReturns } from './lines/newLines'
import type { ReturnLine, SalesReturn, StoredReturn } from './records'

/** A return as it is written. */
export interface ReturnInHand {
  head: SalesReturn
  lines: ReturnLine[]
}

/** The head of a return that nobody has written anything in. */
export const newReturn = (): SalesReturn => ({
  omReturnNo: '',
  omState: '',
  omReturndiMension: 'order',
  custCode: '',
  custName: '',
  custAbbr: '',
  remark: '',
  omCustContract: '',
  omCustContractInfo: '',
  omCustContractAddr: '',
})

/** What is written in a return, and what shows all that follows from it. */
const headFields = Object.keys(newReturn()).filter(field => field !== 'omState') as (keyof SalesReturn)[]
const lineFields: (keyof ReturnLine)[] = [
  'omProductinfoid',
  'omProductmodel',
  'returnUnit',
  'returnUnitQuantity',
  'omReturnQuantity',
  'fzQuantity',
  'omPackageSize',
  'omPackageNum',
  'returnUnitPrice',
  'returnTaxUnitPrice',
  'omTaxrate',
  'omTaxReturnAmount',
  'omReturnStock',
  'omCustProductName',
  'remark',
]

export const writtenInLine = (line: ReturnLine) => lineFields.map(field => line[field])
/** What somebody has written in a return, to find out whether it was stored. */
export const writtenIn = ({ head, lines }: ReturnInHand) => ({
  head: [headFields.map(field => head[field])],
  lines: lines.map(writtenInLine),
})

/** A stored return as it is worked on. What the service has left empty is an empty text. */
export function returnInHand({ returnProductList, ...head }: StoredReturn): ReturnInHand {
  return {
    head: { ...newReturn(), ...filledIn(head), omReturndiMension: head.omReturndiMension === 'customer' ? 'customer' : 'order' },
    lines: storedReturns(returnProductList),
  }
}

/** As long as nobody has sent it, it can be changed. */
export const isDraft = ({ omState }: Pick<StoredReturn, 'omState'>) => omState === 'draft'
