import { isSameId } from '@/utils/tool'
import type { Id, Issue } from './records'

/** Who may do something with an issue: whoever raised it, those who deal with it, those who assign it, or everybody. */
type Role = 'sponsor' | 'group' | 'admin' | 'all'

export interface IssueAction {
  name: 'launch' | 'claim' | 'respond' | 'handle' | 'close' | 'sendBack' | 'assign' | 'withdraw'
  label: string
  role: Role
  /** The states in which it can be done. */
  at: string[]
  /** What the user is asked before. */
  question?: string
}

const ends: IssueAction[] = [
  { name: 'close', label: '关闭', role: 'sponsor', at: ['6'], question: '确定关闭？' },
  { name: 'sendBack', label: '退回', role: 'sponsor', at: ['6'], question: '确定退回？' },
]
const begins: IssueAction[] = [
  { name: 'launch', label: '发起', role: 'sponsor', at: ['1'] },
  { name: 'claim', label: '认领', role: 'all', at: ['2'] },
]
const withdraw: IssueAction = { name: 'withdraw', label: '撤销', role: 'sponsor', at: ['2', '3'], question: '确定撤销？' }

export const standardActions: IssueAction[] = [
  ...begins,
  { name: 'respond', label: '响应', role: 'group', at: ['3'] },
  { name: 'handle', label: '处理', role: 'group', at: ['4', '5'] },
  ...ends,
  { name: 'assign', label: '指派/变更', role: 'admin', at: ['2', '3', '4'] },
  withdraw,
]
/** In vantrel whoever has an issue deals with it at once. */
export const vantrelActions: IssueAction[] = [
  ...begins,
  { name: 'handle', label: '处理', role: 'group', at: ['3', '5'] },
  ...ends,
  { name: 'assign', label: '指派/变更', role: 'admin', at: ['2', '3'] },
  withdraw,
]

/** What the user can do with an issue now. */
export function issueActions(actions: IssueAction[], issue: Issue, isSponsor: boolean): IssueAction[] {
  const may: Record<Role, boolean> = {
    sponsor: isSponsor,
    group: issue.isResponseGroup === 'Y',
    admin: issue.isAdmin === 'Y',
    all: true,
  }
  return actions.filter(({ role, at }) => may[role] && at.includes(String(issue.status)))
}

/** Whether something was done, by what the issue says now. `responder`: to whom it was to be assigned. */
export function wasDone({ name, at }: IssueAction, now: Issue, responder?: Id): boolean {
  if (name === 'assign') return isSameId(now.responseUser, responder)
  if (name === 'handle') return String(now.status) === '5'
  // Somebody else may have claimed it.
  return !at.includes(String(now.status)) && (name !== 'claim' || now.isResponseGroup === 'Y')
}
