import type { ApplyDetail, FlowNode } from '@/api/workflow'
import { parseTime } from '@/utils/dates'
import { pageLink } from '@/kit/pages/link'

/** Something was decided. "tried": the user left after a decision that was refused. */
type Decided = true | 'tried'

/** The page of an application. */
export const applicationPage = pageLink<{ processInstanceId: string; taskId?: string; applyType?: string }, Decided>(
  '/pages/approval/details/index',
  'refresh',
  { processInstanceId: '流程实例id不存在' },
)

/**
 * A document that lumbrisk's approval centre has opened: `appId` is the task or the flow, and with `isApproval` "1" the user may
 * decide there.
 */
export interface FromCentre {
  businessKey?: string
  appId?: string
  processId?: string
  isApproval?: string
}
/** Each kind of document has a page of its own; all tell the centre. */
export const decidedDocument = pageLink<FromCentre, Decided>('', 'refresh')

/** On which way a document is sent for approval. */
export interface ApprovalChoice {
  processId: string
  processName: string
  submitRemark: string
  /** The accounts of those who get a copy. */
  ccUserList: string[]
}

/** Who may be added to a flow that is shown. */
export interface FlowRights {
  addNodeApprovalUser?: boolean
  addNodeCcUser?: boolean
  /** Copy recipients of the whole approval. */
  addGlobCcUser?: boolean
  /** Whether the backend learns of users added to a node at once. */
  addUserApi?: boolean
}

export const nodeStatuses: Record<string, { text: string; type: string }> = {
  0: { text: '审核拒绝', type: 'error' },
  1: { text: '审核通过', type: 'success' },
  4: { text: '流程终止', type: 'error' },
  5: { text: '流程指派', type: 'primary' },
  6: { text: '流程加签', type: 'primary' },
  7: { text: '流程转审', type: 'primary' },
  8: { text: '进行中', type: 'warning' },
}
const decided = ['0', '1', '4']

export const isReached = ({ approvalState }: FlowNode) => Number(approvalState) >= 1

/** The node whose approvers must act now. */
export function waitingNode({ isEnded, nodes }: ApplyDetail): FlowNode | undefined {
  const last = (nodes ?? []).filter(isReached).pop()
  return isEnded || !last || decided.includes(String(last.status)) ? undefined : last
}

export const namesOf = (users?: { realName: string }[] | null) => (users ?? []).map(({ realName }) => realName).join(',')

/** A point in time as services give it; what cannot be read stays as it came. */
export const flowTime = (time?: string | number | null) => parseTime(time) || time
