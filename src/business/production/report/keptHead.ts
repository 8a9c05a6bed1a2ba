import { reactive } from 'vue'
import { formatDate } from '@/utils/dates'
import type { StepsWork } from '../steps/useStepsWork'

const heads = new WeakMap<StepsWork, { head: object; day: string }>()

/**
 * What is said of a report as a whole, such as who has made it, holds for the next one too, as long as the page is open. `daily`: what
 * of it is no longer true on another day.
 */
export function keptHead<Head extends object>(work: StepsWork, start: () => Head, daily?: Partial<Head>): Head {
  const day = formatDate()
  const kept = heads.get(work) ?? { head: reactive(start()), day }
  if (kept.day !== day) Object.assign(kept.head, daily)
  heads.set(work, { ...kept, day })
  return kept.head as Head
}
