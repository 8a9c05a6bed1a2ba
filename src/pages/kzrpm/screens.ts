import { standardIssues } from '@/business/issues/edition'
import { issueScreens } from '@/business/issues/screens'

/** The issues of the standard edition, and of all others that have no pages of their own. */
export default issueScreens(standardIssues)
