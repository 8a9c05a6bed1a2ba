/*
 * Hands the shared issue screens their edition and exports the result.
 */
import { vantrelIssues } from '@/business/issues/edition'
import { issueScreens } from '@/business/issues/screens'

export default issueScreens(vantrelIssues)
