import { nextTick } from 'vue'
import { waitForOpenCalls } from './loading'
import { openChoice } from './pickOne'
import { countShownErrors, showError } from './toast'

/**
 * Called before a form is sent: waits for the lookups that fill it. Returns false if the user has to decide anew: a lookup has
 * failed, a picker is open, or the value of `shownValue` has changed since the tap. `since`: the number of calls started before the
 * form was opened, where earlier ones are not for it.
 */
export async function waitForLookups(shownValue: () => unknown = () => undefined, since?: number): Promise<boolean> {
  const refusalsBefore = countShownErrors()
  // The tap may have taken the focus from a field, whose value is checked only then.
  await nextTick()
  if (countShownErrors() > refusalsBefore) return false
  const shownBefore = JSON.stringify(shownValue())
  if (!(await waitForOpenCalls(since)) || openChoice.value) return false
  if (JSON.stringify(shownValue()) === shownBefore) return true
  showError('内容有变动，请核对后再提交', { duration: 2500 })
  return false
}
