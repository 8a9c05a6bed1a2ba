import { pageLink } from '@/kit/pages/link'
import type { Issue } from './records'

// Addresses are relative to the list.

export const newIssue = './add/index'
/** Form of an issue that is saved and not raised yet. */
export const issueForm = pageLink<{ data: Issue }>('./add/edit', '', { data: true })
/** Report, handling and history of an issue. `currentIndex`: the tab to open first. `isDetail` "1": read only. */
export const issueHandling = pageLink<{ data: Issue; currentIndex?: number | string; isDetail?: string }>('./dispose/index', '', {
  data: true,
})
