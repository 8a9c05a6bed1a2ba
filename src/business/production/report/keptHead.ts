import { reactive } from 'vue'
import type { StepsWork } from '../steps/useStepsWork'

const heads = new WeakMap<StepsWork, object>()

/** What is said of a report as a whole, such as who has made it, holds for the next one too, as long as the page is open. */
export function keptHead<Head extends object>(work: StepsWork, start: () => Head): Head {
  if (!heads.has(work)) heads.set(work, reactive(start()))
  return heads.get(work) as Head
}
