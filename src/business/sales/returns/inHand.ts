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

/** A stored return as it is worked on. What the service has left empty is an empty text. */
export function returnInHand({ returnProductList, ...head }: StoredReturn): ReturnInHand {
  const filled = Object.fromEntries(Object.entries(head).filter(([, value]) => value !== null && value !== undefined))
  return {
    head: { ...newReturn(), ...filled, omReturndiMension: head.omReturndiMension === 'customer' ? 'customer' : 'order' },
    lines: storedReturns(returnProductList),
  }
}

/** As long as nobody has sent it, it can be changed. */
export const isDraft = ({ omState }: Pick<StoredReturn, 'omState'>) => omState === 'draft'
