/*
 * Lets the responders of an issue save or submit their handling, and serves its log and comments.
 * Saving keeps status '5', while submitting sets '6', from which the handling can be submitted
 * again. The handlers look the issue up by id and change the found object in place.
 */
import type { IssueHandling } from '@/business/issues/records'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { timeText } from '../../records'
import { issueView } from './views'

interface TaskKey {
  taskId: string
}

/** Handling of issues, with their log and comments. */
export const issueHandling: Trade = ({ newId, reportedIssues }) => {
  const { findIssue, note } = reportedIssues
  const notFound = refuse(400, '申请单不存在')

  /** Handler that saves the handling and sets `status`. A submitted handling can be changed until the issue is closed. */
  const saveHandling =
    (status: string, allowedStatuses: string[]) =>
    ({ id, ...handling }: IssueHandling & { id: string }, { user }: UserCall) => {
      const issue = findIssue(id)
      // For an unknown id the optional chain yields undefined, so the caller gets the same refusal
      // as a user who is not among the responders.
      if (!issue?.responders.includes(user)) return refuse(400, '您没有权限处理')
      if (!allowedStatuses.includes(issue.status)) return refuse(400, '申请单状态已变化，请刷新')
      // Must run before the assignment below overwrites the status. Going from '5' to '6' is
      // logged; submitting again at '6' or saving at '5' is not.
      if (status !== issue.status) note(issue, user, '提交处理')
      // The handling is replaced as a whole, so a field left out of the request is gone
      // afterwards.
      Object.assign(issue, { handling, status })
    }

  return {
    'questionTask/insertDealPm': saveHandling('6', ['5', '6']),
    'questionTask/insertSaveDealPm': saveHandling('5', ['5']),
    'questionTask/searchAssignment': ({ taskId }: TaskKey, call) => {
      const issue = findIssue(taskId)
      return issue ? issueView(issue, call) : notFound
    },

    'questionTask/insertRecord': ({ taskId, recordDesc }: TaskKey & { recordDesc: string }, { user }) => {
      const issue = findIssue(taskId)
      return issue ? note(issue, user, recordDesc) : notFound
    },
    'questionTask/queryRecord': ({ taskId }: TaskKey) => findIssue(taskId)?.steps ?? notFound,
    'questionTask/insertComment': ({ taskId, comment }: TaskKey & { comment: string }, { user }) => {
      const issue = findIssue(taskId)
      if (!issue) return notFound
      issue.comments.push({ id: newId('comment'), createTime: timeText(), createdByStr: user.realName, comment })
    },
    'questionTask/queryCommentList': ({ taskId }: TaskKey) => findIssue(taskId)?.comments ?? notFound,
  }
}
