import { screen } from '@/kit/pages/screens'
import type { IssueEdition } from './edition'
import { issueForm, issueHandling } from './links'

/**
 * The screens of issues: whatever is abnormal in the factory. One is raised here or on a task of production, with the same fields
 * (`components/issues`), and followed here until it is closed. Its buttons depend on its state and on the user's part in it
 * (`actions.ts`).
 */
export const issueScreens = (edition: IssueEdition) => ({
  'issuesList/index': screen(() => import('./list/IssueList.vue'), { edition }),
  'issuesList/add/index': screen(() => import('./request/NewIssue.vue'), { edition }),
  'issuesList/add/edit': screen(() => import('./request/SavedIssue.vue'), { edition }, issueForm),
  'issuesList/dispose/index': screen(() => import('./handling/IssuePage.vue'), { edition }, issueHandling),
})
