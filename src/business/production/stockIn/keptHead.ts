import { reactive } from 'vue'
import type { ReportWork } from '../report/useReportWork'

const heads = new WeakMap<ReportWork, object>()

/** What is said of a report as a whole, such as who has made it, holds for the next one too, as long as the page is open. */
export function keptHead<Head extends object>(work: ReportWork, start: () => Head): Head {
  if (!heads.has(work)) heads.set(work, reactive(start()))
  return heads.get(work) as Head
}
