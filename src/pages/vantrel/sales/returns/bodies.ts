import { sentChoice } from '@/business/sales/orders/bodies'
import type { ApprovalChoice } from '@/components/approval/flow'
import type { ReturnEdition } from './edition'
import type { ReturnFormData } from './returnFormData'
import { returnTotals } from './lines/totals'

/** State in which a return is sent: saved as draft, handed to the warehouse, or handed to an approver. */
export type SentState = 'draft' | 'warehousing' | 'waitAudit'

/** Request body of a return. */
export function returnBody(
  { head, lines }: ReturnFormData,
  { sales }: Pick<ReturnEdition, 'sales'>,
  omState: SentState,
  approval?: ApprovalChoice,
) {
  const products = lines.map(line => ({ ...line, row_id: undefined }))
  const { inUnits, amount, taxAmount } = returnTotals(lines)
  return {
    ...head,
    id: head.id || undefined,
    returnProductList: products,
    productinfoCrFormList: products,
    omReturnType: 'hasDeliverReturn',
    omReturnQuantity: inUnits,
    omReturnAmount: amount,
    omTaxReturnAmount: taxAmount,
    omState,
    // Removes the data of an earlier approval that was rejected.
    processId: undefined,
    ccUserList: undefined,
    ...sentChoice(sales, approval),
    requiredApproval: approval ? true : undefined,
  }
}

export type ReturnBody = ReturnType<typeof returnBody>
