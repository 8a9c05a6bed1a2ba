import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'

/**
 * Runs an action on a record after the user has confirmed the `question`. If it is empty, `send` asks the user itself, and resolves
 * to undefined if they cancel.
 */
export const useRecordAction = (refresh: () => Promise<unknown>, onSuccess = refresh) =>
  useSubmit(async (question: string, send: () => Promise<ApiResponse | undefined>) => {
    if (question && !(await askUser(question))) return
    try {
      if (!(await send())) return
    } catch (error) {
      // A colleague may have changed the record before.
      await refresh()
      throw error
    }
    toast('操作成功', { icon: 'success' })
    await onSuccess()
  })
