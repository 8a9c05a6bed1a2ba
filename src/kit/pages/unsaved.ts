import { inject, toValue, type MaybeRefOrGetter } from 'vue'
import { hasUnansweredBooking } from '../booking'
import { commitField } from '../commitField'
import { askUser } from '../notices/dialog'
import { pageKey } from './context'
import { usePage } from './usePage'

/** Question after a booking without an answer: it may have taken effect, and must not be sent again without a check. */
const doubtQuestion = '上次提交没有收到回复，可能已经生效。离开后请先核对，再决定是否重新提交。'

/** Question for the user, where a page has its own wording. */
export type Question = MaybeRefOrGetter<string | undefined>

/** Asks before unsaved work is lost. Returns true if nothing is lost or the user agrees. */
export const confirmLoss = async (isUnsaved: () => boolean, question = '有内容还没有保存，离开后将丢失。'): Promise<boolean> =>
  !isUnsaved() || !!(await askUser(question, '提示', '仍要离开'))

/** Like `confirmLoss`, where the user stays on the page and its form begins anew. */
export const confirmReset = async (isUnsaved: () => boolean): Promise<boolean> =>
  !isUnsaved() || (await askUser('已填写的内容将被清空，是否继续？'))

/**
 * Asks before the user leaves a page with unsaved work. Returns a function that does the same for a button of the page.
 * `closePanel`: closes the form, where it is only a panel on the page.
 */
export function useUnsaved(isUnsaved: () => boolean, closePanel?: () => unknown, question?: Question) {
  const { goBack, onBack } = usePage()
  const { page } = inject(pageKey)!
  /** Some fields take their value only when they lose the focus. */
  function hasUnsavedWork() {
    commitField()
    return isUnsaved()
  }
  async function leave() {
    if (await confirmLoss(hasUnsavedWork, hasUnansweredBooking(page) ? doubtQuestion : toValue(question)))
      await (closePanel ?? goBack)()
  }
  onBack(() => {
    if (!hasUnsavedWork()) return false
    void leave()
    return true
  })
  return leave
}
