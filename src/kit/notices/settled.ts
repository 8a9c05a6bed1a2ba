import { nextTick } from 'vue'
import { allAnswered } from './loading'
import { openChoice } from './pickOne'
import { refusalsTold, refuse } from './toast'

/**
 * Called before a form is sent: waits for the lookups that fill it. Returns false if the user has to decide anew: a lookup has
 * failed, a picker is open, or the value of `shown` has changed since the tap. `since`: the number of calls started before the
 * form was opened, where earlier ones are not for it.
 */
export async function settled(shown: () => unknown = () => undefined, since?: number): Promise<boolean> {
  const refusalsBefore = refusalsTold()
  // The tap may have taken the focus from a field, whose value is checked only then.
  await nextTick()
  if (refusalsTold() > refusalsBefore) return false
  const shownBefore = JSON.stringify(shown())
  if (!(await allAnswered(since)) || openChoice.value) return false
  if (JSON.stringify(shown()) === shownBefore) return true
  refuse('内容有变动，请核对后再提交', { duration: 2500 })
  return false
}
