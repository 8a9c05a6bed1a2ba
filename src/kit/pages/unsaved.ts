import { askUser } from '../notices/dialog'
import { usePage } from './usePage'

/** Asks before the user loses something that is not saved yet. True: it may go. `question`: where a page has words of its own. */
export const mayLose = async (isUnsaved: () => boolean, question = '有内容还没有保存，离开后将丢失。'): Promise<boolean> =>
  !isUnsaved() || !!(await askUser(question, '提示', '仍要离开'))

/**
 * Before the user leaves a page with something that is not saved yet, he is asked. Gives what a button of the page's own does to
 * leave. `close`: what he leaves, if it is only a panel on the page.
 */
export function useUnsaved(isUnsaved: () => boolean, close?: () => unknown, question?: string) {
  const { goBack, onBack } = usePage()
  async function leave() {
    if (await mayLose(isUnsaved, question)) await (close ?? goBack)()
  }
  onBack(() => {
    if (!isUnsaved()) return false
    void leave()
    return true
  })
  return leave
}
