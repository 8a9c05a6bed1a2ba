import type { ApplyDetail, FlowNode } from '@/api/workflow'
import { parseTime } from '@/utils/dates'
import { pageLink } from '@/kit/pages/link'

/** Answer of a page with an application: true after a decision, "tried" if the user left after a failed one. */
type DecisionOutcome = true | 'tried'

/** Page that shows an application. */
export const applicationPage = pageLink<{ processInstanceId: string; taskId?: string; applyType?: string }, DecisionOutcome>(
  '/pages/approval/details/index',
  'refresh',
  { processInstanceId: '流程实例id不存在' },
)

/**
 * Query of a document page that the approval centre of lumbrisk opens. `appId`: id of the task or of the flow. `isApproval`: "1"
 * if the user may decide there.
 */
export interface CentreDocumentQuery {
  businessKey?: string
  appId?: string
  processId?: string
  isApproval?: string
}
/** Answer of these document pages to the approval centre. There is no address, since each kind of document has its own page. */
export const centreDocumentPage = pageLink<CentreDocumentQuery, DecisionOutcome>('', 'refresh')

/** Approval template that was selected for a document, with the remark and the copy recipients. */
export interface ApprovalChoice {
  processId: string
  processName: string
  submitRemark: string
  /** Accounts of the copy recipients. */
  ccUserList: string[]
}

/** Which users may be added to the displayed flow. */
export interface FlowRights {
  addNodeApprovalUser?: boolean
  addNodeCcUser?: boolean
  /** Copy recipients of the whole approval. */
  addGlobCcUser?: boolean
  /** Whether users added to a node are sent to the backend at once. */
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
const finalStatuses = ['0', '1', '4']

export const isReached = ({ approvalState }: FlowNode) => Number(approvalState) >= 1

/** Node whose approvers have to act now. Undefined if there is none. */
export function waitingNode({ isEnded, nodes }: ApplyDetail): FlowNode | undefined {
  const latestNode = (nodes ?? []).filter(isReached).pop()
  return isEnded || !latestNode || finalStatuses.includes(String(latestNode.status)) ? undefined : latestNode
}

export const namesOf = (users?: { realName: string }[] | null) => (users ?? []).map(({ realName }) => realName).join(',')

/** Formats a time that a service sent. An unreadable one is returned unchanged. */
export const flowTime = (time?: string | number | null) => parseTime(time) || time
