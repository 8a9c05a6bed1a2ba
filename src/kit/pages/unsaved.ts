import { inject, toValue, type MaybeRefOrGetter } from 'vue'
import { isLeftInDoubt } from '../booking'
import { leaveField } from '../leaveField'
import { askUser } from '../notices/dialog'
import { pageKey } from './context'
import { usePage } from './usePage'

/** What he has sent without an answer is not lost for certain, and he must not send it anew unawares. */
const inDoubt = '上次提交没有收到回复，可能已经生效。离开后请先核对，再决定是否重新提交。'

/** What he is asked, where a page has words of its own. */
export type Question = MaybeRefOrGetter<string | undefined>

/** Asks before the user loses something that is not saved yet. True: it may go. `question`: where a page has words of its own. */
export const mayLose = async (isUnsaved: () => boolean, question = '有内容还没有保存，离开后将丢失。'): Promise<boolean> =>
  !isUnsaved() || !!(await askUser(question, '提示', '仍要离开'))

/** The same where he stays, and what he has entered begins anew. */
export const mayBeginAnew = async (isUnsaved: () => boolean): Promise<boolean> =>
  !isUnsaved() || (await askUser('已填写的内容将被清空，是否继续？'))

/**
 * Before the user leaves a page with something that is not saved yet, he is asked. Gives what a button of the page's own does to
 * leave. `close`: what he leaves, if it is only a panel on the page.
 */
export function useUnsaved(isUnsaved: () => boolean, close?: () => unknown, question?: Question) {
  const { goBack, onBack } = usePage()
  const { page } = inject(pageKey)!
  /** Some fields count only once they are left. */
  function isAtStake() {
    leaveField()
    return isUnsaved()
  }
  async function leave() {
    if (await mayLose(isAtStake, isLeftInDoubt(page) ? inDoubt : toValue(question))) await (close ?? goBack)()
  }
  onBack(() => {
    if (!isAtStake()) return false
    void leave()
    return true
  })
  return leave
}
