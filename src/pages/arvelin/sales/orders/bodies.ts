import { arvelinSales } from '@/business/sales/editions/arvelin'
import { createBody, saveBody, sentLines, type OrderFormData } from '@/business/sales/orders/bodies'
import type { ApprovalChoice } from '@/components/approval/flow'

const noApproval: ApprovalChoice = { processId: '', processName: '', submitRemark: '', ccUserList: [] }

/**
 * Request body of an order. The service of arvelin always expects the fields of the approval, and all lines of a stored order,
 * even if they cannot be changed any more. For a new order, `omMerchandiser` is the name of the merchandiser and
 * `preparedByUserId` their user id; for a stored one, `omMerchandiser` is the user id.
 */
export function orderBody(form: OrderFormData, isSubmission: boolean, needsApproval: boolean, approval = noApproval) {
  const { id, omMerchandiser, omMerchandisercn } = form.head
  const body = id
    ? {
        ...saveBody(form, arvelinSales, isSubmission ? 'confirm' : 'updateorder'),
        omProductInfoList: sentLines(form.lines, arvelinSales),
      }
    : {
        ...createBody(form, arvelinSales, isSubmission ? '2' : '0'),
        omMerchandiser: omMerchandisercn,
        preparedByUserId: omMerchandiser,
      }
  return { ...body, ...approval, requiredApproval: String(needsApproval) }
}
