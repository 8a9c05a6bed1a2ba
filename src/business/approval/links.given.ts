import { applicationPage } from '@/components/approval/flow'
import { given } from '@/testing/given'

interface Sent {
  approvalInstanceId?: string
}

/** Of documents whose applications have a page of their own, where those stand that were sent. */
const lists: Record<string, string> = {
  '/approval/order': 'Order/queryOrderList',
  '/approval/return': 'ReturnOrder/queryReturnOrderPageList',
}

export default [
  given(applicationPage)(async ({ address, ask, first }) => {
    const document = Object.keys(lists).find(end => address.endsWith(end))
    if (document) {
      const { list } = await ask<{ list: Sent[] }>(lists[document], { pageNo: 1, pageSize: 20 })
      return { processInstanceId: list.find(({ approvalInstanceId }) => approvalInstanceId)!.approvalInstanceId! }
    }
    const question = { type: '0', keyword: '质量' }
    const { processInstanceId } = await first<{ processInstanceId: string }>('portal/workflow/queryTaskList', question)
    return { processInstanceId }
  }),
]
