import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'

/** Does something with a record of a list after the user has agreed. */
export const useRecordAction = (refresh: () => Promise<unknown>) =>
  useSubmit(async (question: string, send: () => Promise<ApiResponse>) => {
    if (!(await askUser(question))) return
    try {
      await send()
      toast('操作成功', { icon: 'success' })
    } finally {
      // A refusal says too that the record has changed: a colleague was faster.
      await refresh()
    }
  })
