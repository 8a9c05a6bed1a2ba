import { isSameId } from '@/utils/tool'
import type { Id, Issue } from './records'

/** Who may take an action: the user who raised the issue, its response group, its administrators, or everybody. */
type Role = 'sponsor' | 'group' | 'admin' | 'all'

export interface IssueAction {
  name: 'launch' | 'claim' | 'respond' | 'handle' | 'close' | 'sendBack' | 'assign' | 'withdraw'
  label: string
  role: Role
  /** Codes of `Issue.status` in which the action is available. */
  statuses: string[]
  /** Confirmation that the user is asked for first. */
  question?: string
}

const closingActions: IssueAction[] = [
  { name: 'close', label: '关闭', role: 'sponsor', statuses: ['6'], question: '确定关闭？' },
  { name: 'sendBack', label: '退回', role: 'sponsor', statuses: ['6'], question: '确定退回？' },
]
const openingActions: IssueAction[] = [
  { name: 'launch', label: '发起', role: 'sponsor', statuses: ['1'] },
  { name: 'claim', label: '认领', role: 'all', statuses: ['2'] },
]
const withdraw: IssueAction = { name: 'withdraw', label: '撤销', role: 'sponsor', statuses: ['2', '3'], question: '确定撤销？' }

export const standardActions: IssueAction[] = [
  ...openingActions,
  { name: 'respond', label: '响应', role: 'group', statuses: ['3'] },
  { name: 'handle', label: '处理', role: 'group', statuses: ['4', '5'] },
  ...closingActions,
  { name: 'assign', label: '指派/变更', role: 'admin', statuses: ['2', '3', '4'] },
  withdraw,
]
/** vantrel has no separate response: a claimed issue is handled directly. */
export const vantrelActions: IssueAction[] = [
  ...openingActions,
  { name: 'handle', label: '处理', role: 'group', statuses: ['3', '5'] },
  ...closingActions,
  { name: 'assign', label: '指派/变更', role: 'admin', statuses: ['2', '3'] },
  withdraw,
]

/** Actions that the user can take on an issue in its present state. */
export function issueActions(actions: IssueAction[], issue: Issue, isSponsor: boolean): IssueAction[] {
  const hasRole: Record<Role, boolean> = {
    sponsor: isSponsor,
    group: issue.isResponseGroup === 'Y',
    admin: issue.isAdmin === 'Y',
    all: true,
  }
  return actions.filter(({ role, statuses }) => hasRole[role] && statuses.includes(String(issue.status)))
}

/** Whether an action has taken effect on the stored issue. `responder`: the user selected for an assignment. */
export function hasTakenEffect({ name, statuses }: IssueAction, storedIssue: Issue, responder?: Id): boolean {
  if (name === 'assign') return isSameId(storedIssue.responseUser, responder)
  if (name === 'handle') return String(storedIssue.status) === '5'
  // Somebody else may have claimed the issue.
  return !statuses.includes(String(storedIssue.status)) && (name !== 'claim' || storedIssue.isResponseGroup === 'Y')
}
