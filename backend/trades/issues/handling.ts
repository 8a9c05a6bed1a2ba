import type { IssueHandling } from '@/business/issues/records'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { timeText } from '../../records'
import { issueView } from './views'

interface OfTask {
  taskId: string
}

/** What is done about an issue, and what people say of it. */
export const issueHandling: Trade = ({ newId, reportedIssues }) => {
  const { find, note } = reportedIssues
  const gone = refuse(400, '申请单不存在')

  /** `status`: what it becomes. What was handed in may be mended until it is closed. */
  const write =
    (status: string, changeable: string[]) =>
    ({ id, ...handling }: IssueHandling & { id: string }, { user }: UserCall) => {
      const issue = find(id)
      if (!issue?.responders.includes(user)) return refuse(400, '您没有权限处理')
      if (!changeable.includes(issue.status)) return refuse(400, '申请单状态已变化，请刷新')
      if (status !== issue.status) note(issue, user, '提交处理')
      Object.assign(issue, { handling, status })
    }

  return {
    'questionTask/insertDealPm': write('6', ['5', '6']),
    'questionTask/insertSaveDealPm': write('5', ['5']),
    'questionTask/searchAssignment': ({ taskId }: OfTask, call) => {
      const issue = find(taskId)
      return issue ? issueView(issue, call) : gone
    },

    'questionTask/insertRecord': ({ taskId, recordDesc }: OfTask & { recordDesc: string }, { user }) => {
      const issue = find(taskId)
      return issue ? note(issue, user, recordDesc) : gone
    },
    'questionTask/queryRecord': ({ taskId }: OfTask) => find(taskId)?.steps ?? gone,
    'questionTask/insertComment': ({ taskId, comment }: OfTask & { comment: string }, { user }) => {
      const issue = find(taskId)
      if (!issue) return gone
      issue.comments.push({ id: newId('comment'), createTime: timeText(), createdByStr: user.realName, comment })
    },
    'questionTask/queryCommentList': ({ taskId }: OfTask) => find(taskId)?.comments ?? gone,
  }
}
