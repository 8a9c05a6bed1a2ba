import { standardIssues } from '@/business/issues/edition'
import { issueScreens } from '@/business/issues/screens'

/** Issue screens of the standard edition, shared by all editions without their own. */
export default issueScreens(standardIssues)
