import { noticeLost } from './booking'
import { refuse } from './notices/toast'
import { usePage } from './pages/usePage'
import { wasRefused } from './refused'
import { renew, untilAnswered, untilSettled, useReply, type Reply } from './reply'
import { useSubmit } from './submit'

/** Has something done each time the work comes into sight: with its page, if nothing else is said. */
type WhenShown = (handler: () => unknown) => unknown

/**
 * The work on a document as the service keeps it. Every change is made there, and what is shown is what it has then: a colleague
 * may work on the same document.
 */
export const useKeptWork = <Work>(load: () => Promise<Work | null | undefined>, start: Work, whenShown?: WhenShown) =>
  keepWork(useReply<Work>(load, start), whenShown)

/** The same over a reply that others on the page depend on too. */
export function keepWork<Kept extends Reply<unknown> & { ask(): Promise<boolean> }>(
  work: Kept,
  whenShown: WhenShown = usePage().onShow,
) {
  let isDoubtful = false
  whenShown(() => renew(work))

  /** Ends when the work is loaded: anew after a change whose answer was lost. False: it could not be. */
  async function known(): Promise<boolean> {
    if (isDoubtful) void work.again()
    const isKnown = await untilAnswered(work)
    isDoubtful &&= !isKnown
    return isKnown
  }

  /**
   * Sends a change. True: it is done with, and its panel may close. After one whose answer was lost, the work is loaded before
   * anything else is sent, and the user decides anew.
   */
  async function change(send: () => Promise<unknown>): Promise<boolean> {
    if (isDoubtful) {
      if (!(await known())) return false
      refuse('上次操作没有收到回复，请先核对单据内容', { duration: 3000 })
      return true
    }
    try {
      await noticeLost(send, () => (isDoubtful = true))
    } catch (error) {
      // Somebody else may have changed the document: the user sees why he was refused.
      if (wasRefused(error)) void work.again()
      throw error
    }
    void work.again()
    return true
  }

  return { work, change, known }
}

/** A button that changes such work. It is busy until what came of that shows; `done` hears before that it was sent. */
export const useChangeButton = ({ work, change }: Pick<ReturnType<typeof keepWork>, 'work' | 'change'>) =>
  useSubmit(
    async (send: () => Promise<unknown>, done?: () => unknown) => {
      if (!(await change(send))) return
      done?.()
      await untilSettled(work)
    },
    [work],
  )
