import { reactive, watch } from 'vue'
import { askUser, withdrawQuestion } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import type { InspectionRequest, WorkScans } from './scannedWork'

export interface KeptList {
  list: PagedList<unknown>
  /** The production task to which the list keeps. */
  taskCode(): string | undefined
  /** Keeps to a production task, or shows again what the user had asked for. */
  keepTo(taskCode?: string): void
  refresh(): Promise<unknown>
}

/** Asks for an inspection of a production task that has none, once the user agrees. */
export function useInspectionRequest(prepare: WorkScans['request'], { list, taskCode, keepTo, refresh }: KeptList) {
  const { shown } = usePage()

  /** Those whose inspection is on its way into the list: no second one is asked for. */
  const sent = reactive(new Set<string>())
  async function send(request: InspectionRequest, code: string) {
    sent.add(code)
    try {
      toast((await request.send()).msg || '操作成功', { icon: 'success', duration: 2000 })
      // The service takes a moment to make it.
      await new Promise(resolve => setTimeout(resolve, 1500))
      await refresh()
    } catch (error) {
      if (taskCode() === code) keepTo()
      ignoreRefusal(error)
    } finally {
      sent.delete(code)
    }
  }

  const request = useReply<InspectionRequest | string | null, string>(code => prepare!(code), null, propose)
  async function propose(found: InspectionRequest | string, code: string) {
    if (!shown.value) return
    if (typeof found === 'string') {
      refuse(found, { duration: 2500 })
      return keepTo()
    }
    const agreed = await askUser(found.question)
    // Something else was scanned meanwhile.
    if (request.state !== 'answered') return
    if (agreed) await send(found, code)
    else keepTo()
  }

  async function ask() {
    const code = taskCode()
    if (!prepare || !code || sent.has(code)) return
    await request.ask(code)
    if (request.state === 'failed') keepTo()
  }
  // Only an answer to a new question counts: whoever comes back from the last inspection does not want another one.
  watch(
    () => list.answers,
    () => list.loadStatus === 'nomore' && !list.rows.length && ask(),
  )

  return {
    ask,
    get isBusy() {
      return request.state === 'asked' || sent.has(taskCode() ?? '')
    },
    forget() {
      request.reset()
      withdrawQuestion()
    },
  }
}
