import { sentChoice } from '@/business/sales/orders/bodies'
import type { ApprovalChoice } from '@/components/approval/flow'
import type { ReturnEdition } from './edition'
import type { ReturnInHand } from './returnInHand'
import { returnTotals } from './lines/totals'

/** As what a return is sent: it is only kept, the warehouse is asked to take it in, or somebody has to approve it before. */
export type SentAs = 'draft' | 'warehousing' | 'waitAudit'

/** A return as the service takes it. */
export function returnBody(
  { head, lines }: ReturnInHand,
  { sales }: Pick<ReturnEdition, 'sales'>,
  omState: SentAs,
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
    // An approval that refused it before says nothing of this time.
    processId: undefined,
    ccUserList: undefined,
    ...sentChoice(sales, approval),
    requiredApproval: approval ? true : undefined,
  }
}

export type ReturnBody = ReturnType<typeof returnBody>
