import { deepClone } from '@/utils/tool'
import { isAlike } from './mergeForm'

/**
 * Tells whether the user has changed a form. `markUnchanged` takes its state, or the one given, as unchanged; `fillSilently`
 * applies a change of the page itself, which does not count.
 */
export function trackChanges<Form>(form: () => Form) {
  let unchangedForm = deepClone(form())
  const isTouched = () => !isAlike(form(), unchangedForm)
  return {
    isTouched,
    markUnchanged: (state = form()) => void (unchangedForm = deepClone(state)),
    fillSilently(change: () => unknown) {
      const wasTouched = isTouched()
      change()
      if (!wasTouched) unchangedForm = deepClone(form())
    },
  }
}
