/*
 * Moves issues through their statuses with one generic handler driven by a table. Each table key
 * becomes a request path, and its entry says from which statuses the step may start, where it
 * leads and who may take it. The handler checks existence, permission, status and responder in
 * that order, and changes the issue only after all checks have passed. Each completed step is
 * noted in the log.
 */
import { refuse } from '../../answers'
import type { Handler, Trade, UserCall } from '../../factory'
import type { ReportedIssue } from '../../issues'
import type { Person } from '../../people'
import { isVantrel } from './views'

interface Step {
  /**
   * Also identifies the step in the handler, which compares it for claiming, assigning and
   * withdrawing. Rewording one of these texts means changing the comparison too.
   */
  text: string
  from: string[]
  /** New status. Undefined if the status stays the same. */
  to?: string
  /**
   * Without this test, any user may take the step, as with claiming.
   */
  isAllowed?: (issue: ReportedIssue, user: Person) => boolean
  /** Differences in vantrel. */
  vantrel?: { from: string[] }
}
interface StepBody {
  taskIdPm: string
  responseUser?: string
}

const isSponsor = ({ sponsor }: ReportedIssue, user: Person) => sponsor === user
const isResponder = ({ responders }: ReportedIssue, user: Person) => responders.includes(user)

const steps: Record<string, Step> = {
  launchTask: { text: '发起', from: ['1'], to: '2', isAllowed: isSponsor },
  claimTask: { text: '认领', from: ['2'], to: '3' },
  responseTask: { text: '响应', from: ['3'], to: '4', isAllowed: isResponder },
  updateTaskStatus: { text: '处理', from: ['4', '5'], to: '5', isAllowed: isResponder, vantrel: { from: ['3', '5'] } },
  closeTask: { text: '关闭', from: ['6'], to: '7', isAllowed: isSponsor },
  returnTask: { text: '退回', from: ['6'], to: '5', isAllowed: isSponsor },
  assignTask: {
    text: '指派/变更',
    from: ['2', '3', '4'],
    isAllowed: (issue, user) => !isSponsor(issue, user),
    vantrel: { from: ['2', '3'] },
  },
  backoutTask: { text: '撤销', from: ['2', '3'], to: '1', isAllowed: isSponsor },
}

/** Steps of an issue from one status to the next. */
export const issueSteps: Trade = ({ people, reportedIssues }) => {
  const handlerOf =
    ({ text, from, to, isAllowed, vantrel }: Step): Handler =>
    ({ taskIdPm, responseUser }: StepBody, call: UserCall) => {
      const { user } = call
      const issue = reportedIssues.findIssue(taskIdPm)
      if (!issue) return refuse(400, '申请单不存在')
      if (isAllowed && !isAllowed(issue, user)) return refuse(400, `您没有权限${text}`)
      // The statuses for vantrel replace the general ones, they do not extend them. With
      // `updateTaskStatus`, an issue at '3' goes straight to '5' there, while elsewhere it must
      // reach '4' first.
      const states = (isVantrel(call) && vantrel?.from) || from
      if (!states.includes(issue.status)) return refuse(400, '申请单状态已变化，请刷新')
      // Claiming makes the caller the responder. For other steps this stays undefined unless
      // `responseUser` names a known person, and only assigning insists on one.
      const responder = text === '认领' ? user : people.find(({ id }) => id === responseUser)
      if (text === '指派/变更' && !responder) return refuse(400, '请选择人员')
      // Replaces earlier responders, so the previous one can no longer take the steps reserved for
      // responders.
      if (responder) issue.responders = [responder]
      // A withdrawn issue returns to '1' without responders, ready to be launched and claimed
      // anew.
      if (text === '撤销') issue.responders = []
      // An assigned issue counts as claimed.
      issue.status = to ?? (issue.status === '2' ? '3' : issue.status)
      reportedIssues.note(issue, user, text)
    }
  return Object.fromEntries(Object.entries(steps).map(([path, step]) => [`questionTask/${path}`, handlerOf(step)]))
}
