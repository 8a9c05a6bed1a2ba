import { screen } from '@/kit/pages/screens'
import type { IssueEdition } from './edition'
import { issueForm, issueHandling } from './links'

/**
 * The screens for issues, the problems of a factory. An issue is raised here or from a production task, with the same fields
 * (`components/issues`), and handled here until it is closed. `actions.ts` says which buttons it has, by its state and the role of
 * the user.
 */
export const issueScreens = (edition: IssueEdition) => ({
  'issuesList/index': screen(() => import('./list/IssueList.vue'), { edition }),
  'issuesList/add/index': screen(() => import('./request/NewIssue.vue'), { edition }),
  'issuesList/add/edit': screen(() => import('./request/SavedIssue.vue'), { edition }, issueForm),
  'issuesList/dispose/index': screen(() => import('./handling/IssuePage.vue'), { edition }, issueHandling),
})
