import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'

/** Does something with a record once the user has agreed. Without a question he still chooses: `send` answers nothing if not. */
export const useRecordAction = (refresh: () => Promise<unknown>, done = refresh) =>
  useSubmit(async (question: string, send: () => Promise<ApiResponse | undefined>) => {
    if (question && !(await askUser(question))) return
    try {
      if (!(await send())) return
    } catch (error) {
      // A refusal says too that the record has changed: a colleague was faster.
      await refresh()
      throw error
    }
    toast('操作成功', { icon: 'success' })
    await done()
  })
