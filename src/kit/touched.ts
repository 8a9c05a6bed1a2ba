import { deepClone } from '@/utils/tool'
import { isAlike } from './typed'

/**
 * Tells whether the user has changed a form. `rest` takes its state, or the one given, as unchanged; `fill` applies a change of
 * the page itself, which does not count.
 */
export function touchOf<Form>(form: () => Form) {
  let unchangedForm = deepClone(form())
  const isTouched = () => !isAlike(form(), unchangedForm)
  return {
    isTouched,
    rest: (state = form()) => void (unchangedForm = deepClone(state)),
    fill(change: () => unknown) {
      const wasTouched = isTouched()
      change()
      if (!wasTouched) unchangedForm = deepClone(form())
    },
  }
}
