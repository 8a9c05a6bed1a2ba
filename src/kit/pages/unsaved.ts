import { askUser } from '../notices/dialog'
import { usePage } from './usePage'

/**
 * Before the user leaves a page with something that is not saved yet, he is asked. Gives what a button of the page's own does to
 * leave. `close`: what he leaves, if it is only a panel on the page.
 */
export function useUnsaved(isUnsaved: () => boolean, close?: () => unknown) {
  const { goBack, onBack } = usePage()
  async function leave() {
    if (!isUnsaved() || (await askUser('有内容还没有保存，离开后将丢失。', '提示', '仍要离开'))) await (close ?? goBack)()
  }
  onBack(() => {
    if (!isUnsaved()) return false
    void leave()
    return true
  })
  return leave
}
