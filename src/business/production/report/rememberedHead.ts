import { reactive } from 'vue'
import { formatDate } from '@/utils/dates'
import type { StepsWork } from '../steps/useStepsWork'

const heads = new WeakMap<StepsWork, { head: object; day: string }>()

/**
 * Head of a report, such as its reporters. It is kept for the next report as long as the page is open. `daily`: values that are
 * reset on another day.
 */
export function rememberedHead<Head extends object>(work: StepsWork, start: () => Head, daily?: Partial<Head>): Head {
  const day = formatDate()
  const entry = heads.get(work) ?? { head: reactive(start()), day }
  if (entry.day !== day) Object.assign(entry.head, daily)
  heads.set(work, { ...entry, day })
  return entry.head as Head
}
