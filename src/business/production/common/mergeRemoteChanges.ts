import { showError } from '@/kit/notices/toast'
import { hasChanged } from '@/kit/news'
import { mergeForm } from '@/kit/mergeForm'
import { deepClone } from '@/utils/tool'

/**
 * Called before a form is sent whose record others can change too. Merges their changes since the record was `lastSeen` into the
 * draft, but keeps typed values. Returns true if there were changes; the user is then asked to check them first.
 */
export function mergeRemoteChanges<Draft extends object>(draft: Draft, lastSeen: Draft, current: Draft): boolean {
  // The changes may be the user's own, stored by a request whose answer was lost.
  if (!hasChanged(lastSeen, current) || !hasChanged(draft, current)) return false
  mergeForm(draft, lastSeen, deepClone(current))
  showError('内容刚刚更新，请核对后再提交', { duration: 2500 })
  return true
}
