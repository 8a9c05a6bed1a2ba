import { deepClone } from '@/utils/tool'
import { isAlike } from './typed'

/** Whether the user has entered something in a form since it was last at rest. What the page itself fills in does not count. */
export function touchOf<Form>(form: () => Form) {
  let untouched = deepClone(form())
  const isTouched = () => !isAlike(form(), untouched)
  return {
    isTouched,
    rest: (at = form()) => void (untouched = deepClone(at)),
    fill(change: () => unknown) {
      const wasTouched = isTouched()
      change()
      if (!wasTouched) untouched = deepClone(form())
    },
  }
}
