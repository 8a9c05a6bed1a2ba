import { definedFields } from '@/utils/sparse'
import { editableLines } from './lines/newLines'
import type { ReturnLine, SalesReturn, StoredReturn } from './records'

/** Form data of a return. */
export interface ReturnFormData {
  head: SalesReturn
  lines: ReturnLine[]
}

/** Head of an empty return. */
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

/** Fields by which two versions of a return are compared: the editable ones, and some that are calculated from the others. */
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

export const returnLineContent = (line: ReturnLine) => lineFields.map(field => line[field])
/** Content of a return, compared to find out whether it was stored. */
export const returnContent = ({ head, lines }: ReturnFormData) => ({
  head: [headFields.map(field => head[field])],
  lines: lines.map(returnLineContent),
})

/** Form data of a stored return. Fields that the service leaves empty become empty strings. */
export function returnFormData({ returnProductList, ...head }: StoredReturn): ReturnFormData {
  return {
    head: {
      ...newReturn(),
      ...definedFields(head),
      omReturndiMension: head.omReturndiMension === 'customer' ? 'customer' : 'order',
    },
    lines: editableLines(returnProductList),
  }
}

/** Whether the return has not been submitted yet, and so can be edited. */
export const isDraft = ({ omState }: Pick<StoredReturn, 'omState'>) => omState === 'draft'
