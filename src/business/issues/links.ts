import { pageLink } from '@/kit/pages/link'
import type { Issue } from './records'

// Addresses are written as the list sees them.

export const newIssue = './add/index'
/** One that was saved and not raised yet. */
export const issueForm = pageLink<{ data: Issue }>('./add/edit', '', { data: true })
/** What it is, what was done about it, and by whom. `currentIndex`: the tab to begin with. `isDetail` "1": read only. */
export const issueHandling = pageLink<{ data: Issue; currentIndex?: number | string; isDetail?: string }>('./dispose/index', '', {
  data: true,
})
