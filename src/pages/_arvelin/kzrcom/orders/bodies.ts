import { arvelinSales } from '@/business/sales/editions/arvelin'
import { createBody, saveBody, sentLines, type OrderInHand } from '@/business/sales/orders/bodies'
import type { ApprovalChoice } from '@/components/approval/flow'

const noWay: ApprovalChoice = { processId: '', processName: '', submitRemark: '', ccUserList: [] }

/**
 * An order as arvelin's service takes it. It always wants to know of the approval, and gets a stored order whole, also where its lines
 * cannot be changed any more. A new order names its merchandiser, and says beside that which user he is; a stored one has the user.
 */
export function orderBody(form: OrderInHand, submits: boolean, needsApproval: boolean, approval = noWay) {
  const { id, omMerchandiser, omMerchandisercn } = form.head
  const body = id
    ? {
        ...saveBody(form, arvelinSales, submits ? 'confirm' : 'updateorder'),
        omProductInfoList: sentLines(form.lines, arvelinSales),
      }
    : {
        ...createBody(form, arvelinSales, submits ? '2' : '0'),
        omMerchandiser: omMerchandisercn,
        preparedByUserId: omMerchandiser,
      }
  return { ...body, ...approval, requiredApproval: String(needsApproval) }
}
