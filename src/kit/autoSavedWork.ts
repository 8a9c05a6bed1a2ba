import { detectLostAnswer } from './booking'
import { showError } from './notices/toast'
import { usePage } from './pages/usePage'
import { isRefusedByService } from './reportedError'
import { loadOrReload, waitOrRetry, waitForReply, useReply, type Reply } from './reply'
import { useSubmit } from './submit'

/** Calls a handler each time the work comes into sight. Default: each time its page does. */
type WhenShown = (handler: () => unknown) => unknown

/**
 * Work on a document that the service saves with every change. The page always shows what the service has, since a colleague may
 * work on the same document.
 */
export const useAutoSavedWork = <Work>(load: () => Promise<Work | null | undefined>, start: Work, registerOnShow?: WhenShown) =>
  autoSaveWork(useReply<Work>(load, start), registerOnShow)

/** `useAutoSavedWork` over a reply that other parts of the page depend on, too. */
export function autoSaveWork<WorkReply extends Reply<unknown> & { ask(): Promise<boolean> }>(
  work: WorkReply,
  registerOnShow: WhenShown = usePage().onShow,
) {
  let isDoubtful = false
  registerOnShow(() => loadOrReload(work))

  /** Waits until the work is loaded, and reloads it after a change whose answer was lost. Returns false if that failed. */
  async function untilLoaded(): Promise<boolean> {
    if (isDoubtful) void work.reload()
    const isLoaded = await waitOrRetry(work)
    isDoubtful &&= !isLoaded
    return isLoaded
  }

  /**
   * Sends a change, and returns whether its panel may close. After a change whose answer was lost, the work is reloaded and
   * nothing sent: the user has to check it and decide anew.
   */
  async function change(send: () => Promise<unknown>): Promise<boolean> {
    if (isDoubtful) {
      if (!(await untilLoaded())) return false
      showError('上次操作没有收到回复，请先核对单据内容', { duration: 3000 })
      return true
    }
    try {
      await detectLostAnswer(send, () => (isDoubtful = true))
    } catch (error) {
      // Somebody else may have changed the document: once it is reloaded, the user sees why the change was refused.
      if (isRefusedByService(error)) void work.reload()
      throw error
    }
    void work.reload()
    return true
  }

  return { work, change, untilLoaded }
}

/**
 * A button that sends a change of the work. It is busy until the result is shown; `closePanel` is called before that, as soon as
 * the panel of the change may close.
 */
export const useChangeButton = ({ work, change }: Pick<ReturnType<typeof autoSaveWork>, 'work' | 'change'>) =>
  useSubmit(
    async (send: () => Promise<unknown>, closePanel?: () => unknown) => {
      if (!(await change(send))) return
      closePanel?.()
      await waitForReply(work)
    },
    [work],
  )
