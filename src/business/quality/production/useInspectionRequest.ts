import { reactive, watch } from 'vue'
import { askUser, withdrawQuestion } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { useReply } from '@/kit/reply'
import type { InspectionRequest, WorkScans } from './scannedWork'

export interface TaskLimitedList {
  list: PagedList<unknown>
  /** Production task that the list is limited to. */
  taskCode(): string | undefined
  /** Limits the list to a production task. Without a code, the limit is removed. */
  limitTo(taskCode?: string): void
  refresh(): Promise<unknown>
}

/** Requests an inspection for a production task that has none, if the user agrees. */
export function useInspectionRequest(
  prepareRequest: WorkScans['request'],
  { list, taskCode, limitTo, refresh }: TaskLimitedList,
) {
  const { isShown } = usePage()

  /** Production tasks whose inspection was requested, but is not in the list yet. No second one is requested. */
  const pendingCodes = reactive(new Set<string>())
  async function send(request: InspectionRequest, code: string) {
    pendingCodes.add(code)
    try {
      toast((await request.send()).msg || '操作成功', { icon: 'success', duration: 2000 })
      // The service needs a moment to create the inspection.
      await new Promise(resolve => setTimeout(resolve, 1500))
      await refresh()
    } catch (error) {
      if (taskCode() === code) limitTo()
      ignoreReportedError(error)
    } finally {
      pendingCodes.delete(code)
    }
  }

  const request = useReply<InspectionRequest | string | null, string>(code => prepareRequest!(code), null, propose)
  async function propose(proposal: InspectionRequest | string, code: string) {
    if (!isShown.value) return
    if (typeof proposal === 'string') {
      showError(proposal, { duration: 2500 })
      return limitTo()
    }
    const hasAgreed = await askUser(proposal.question)
    // Another code was scanned in the meantime.
    if (request.state !== 'answered') return
    if (hasAgreed) await send(proposal, code)
    else limitTo()
  }

  async function ask() {
    const code = taskCode()
    if (!prepareRequest || !code || pendingCodes.has(code)) return
    await request.ask(code)
    if (request.state === 'failed') limitTo()
  }
  // Only after a new query, not after a refresh: a user who returns from the last inspection does not want another one.
  watch(
    () => list.loadCount,
    () => list.loadStatus === 'nomore' && !list.rows.length && ask(),
  )

  return {
    ask,
    get isBusy() {
      return request.state === 'asked' || pendingCodes.has(taskCode() ?? '')
    },
    forget() {
      request.reset()
      withdrawQuestion()
    },
  }
}
