import { applicationPage } from '@/components/approval/flow'
import { given } from '@/testing/given'

export default [
  given(applicationPage)(async ({ first }) => {
    const question = { type: '0', keyword: '质量' }
    const { processInstanceId } = await first<{ processInstanceId: string }>('portal/workflow/queryTaskList', question)
    return { processInstanceId }
  }),
]
