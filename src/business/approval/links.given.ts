import { applicationPage } from '@/components/approval/flow'
import { given } from '@/testing/given'

interface Sent {
  approvalInstanceId?: string
}

export default [
  given(applicationPage)(async ({ address, ask, first }) => {
    if (address.endsWith('/approval/order')) {
      const { list } = await ask<{ list: Sent[] }>('Order/queryOrderList', { pageNo: 1, pageSize: 20 })
      return { processInstanceId: list.find(({ approvalInstanceId }) => approvalInstanceId)!.approvalInstanceId! }
    }
    const question = { type: '0', keyword: '质量' }
    const { processInstanceId } = await first<{ processInstanceId: string }>('portal/workflow/queryTaskList', question)
    return { processInstanceId }
  }),
]
