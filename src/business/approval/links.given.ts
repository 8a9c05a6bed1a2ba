import { applicationPage } from '@/components/approval/flow'
import { given } from '@/testing/given'

export default [
  given(applicationPage)(async ({ address, first }) => {
    if (address.includes('/lumbrisk/')) {
      // Its documents go through a service of their own.
      const { id } = await first<{ id: string }>('flowBefore/List/1', { keyword: 'XS' })
      return { processInstanceId: id }
    }
    const question = { type: '0', keyword: address.endsWith('/approval/order') ? '销售订单' : '质量' }
    const { processInstanceId } = await first<{ processInstanceId: string }>('portal/workflow/queryTaskList', question)
    return { processInstanceId }
  }),
]
