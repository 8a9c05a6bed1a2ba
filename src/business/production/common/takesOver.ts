import { refuse } from '@/kit/notices/toast'
import { isNews } from '@/kit/news'
import { renewTyped } from '@/kit/typed'
import { deepClone } from '@/utils/tool'

/**
 * For a panel over a record that others change too, before it is sent: what has changed since it came `before` stands there, but for
 * what was typed over it, and the user is told to look at that first.
 */
export function takesOver<Draft extends object>(draft: Draft, before: Draft, now: Draft): boolean {
  // It may be his own, stored by a call whose answer was lost.
  if (!isNews(before, now) || !isNews(draft, now)) return false
  renewTyped(draft, before, deepClone(now))
  refuse('内容刚刚更新，请核对后再提交', { duration: 2500 })
  return true
}
