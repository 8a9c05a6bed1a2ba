import { noticeLost } from './booking'
import { refuse } from './notices/toast'
import { usePage } from './pages/usePage'
import { wasRefused } from './refused'
import { renew, untilAnswered, untilSettled, useReply, type Reply } from './reply'
import { useSubmit } from './submit'

/** Calls a handler each time the work comes into sight. Default: each time its page does. */
type WhenShown = (handler: () => unknown) => unknown

/**
 * Work on a document that the service saves with every change. The page always shows what the service has, since a colleague may
 * work on the same document.
 */
export const useKeptWork = <Work>(load: () => Promise<Work | null | undefined>, start: Work, whenShown?: WhenShown) =>
  keepWork(useReply<Work>(load, start), whenShown)

/** `useKeptWork` over a reply that other parts of the page depend on, too. */
export function keepWork<WorkReply extends Reply<unknown> & { ask(): Promise<boolean> }>(
  work: WorkReply,
  whenShown: WhenShown = usePage().onShow,
) {
  let isDoubtful = false
  whenShown(() => renew(work))

  /** Waits until the work is loaded, and reloads it after a change whose answer was lost. Returns false if that failed. */
  async function untilLoaded(): Promise<boolean> {
    if (isDoubtful) void work.again()
    const isLoaded = await untilAnswered(work)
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
      refuse('上次操作没有收到回复，请先核对单据内容', { duration: 3000 })
      return true
    }
    try {
      await noticeLost(send, () => (isDoubtful = true))
    } catch (error) {
      // Somebody else may have changed the document: once it is reloaded, the user sees why the change was refused.
      if (wasRefused(error)) void work.again()
      throw error
    }
    void work.again()
    return true
  }

  return { work, change, known: untilLoaded }
}

/**
 * A button that sends a change of the work. It is busy until the result is shown; `done` is called before that, once the change
 * is sent.
 */
export const useChangeButton = ({ work, change }: Pick<ReturnType<typeof keepWork>, 'work' | 'change'>) =>
  useSubmit(
    async (send: () => Promise<unknown>, done?: () => unknown) => {
      if (!(await change(send))) return
      done?.()
      await untilSettled(work)
    },
    [work],
  )
