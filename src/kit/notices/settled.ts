import { nextTick } from 'vue'
import { allAnswered } from './loading'
import { openChoice } from './pickOne'
import { refusalsTold, refuse } from './toast'

/**
 * Before a form is sent: ends when what was still looked up for it has come. False: the user has to decide anew, since that
 * failed, left something to pick, or changed what `shown` gives after the tap. `since`: where earlier calls are not for this form, how
 * many had begun before it.
 */
export async function settled(shown: () => unknown = () => undefined, since?: number): Promise<boolean> {
  const told = refusalsTold()
  // What became of a field that was left with this tap.
  await nextTick()
  if (refusalsTold() > told) return false
  const before = JSON.stringify(shown())
  if (!(await allAnswered(since)) || openChoice.value) return false
  if (JSON.stringify(shown()) === before) return true
  refuse('内容有变动，请核对后再提交', { duration: 2500 })
  return false
}
