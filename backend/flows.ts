import type { Ids } from './ids'
import type { Person } from './people'
import { timeText } from './records'

type FlowUser = Pick<Person, 'id' | 'account' | 'realName'>

export interface FlowNode {
  name: string
  taskDefinitionKey: string
  approvalUsers: FlowUser[]
  ccUsers: FlowUser[]
  /** 0 not reached, 1 pending, 2 decided. */
  approvalState: number
  /** 0 rejected, 1 approved, 4 ended, 7 transferred, 8 pending. */
  status?: number
  startTime?: string
  endTime?: string
  /** Account of the person who decided. */
  handledBy?: string
}

export interface Application {
  id: string
  businessKey: string
  startTime: string
  isEnded: boolean
  endTime?: string
  /** 1 pending, 2 approved, 3 returned or rejected, 4 withdrawn. */
  flowState: number
  variables: { username: string; appName: string; processId: string; ccUserList: string[] }
  submitRemark: string
  applicant: string
  nodes: FlowNode[]
  /** Called when the flow ends, to update the document. */
  onEnd?: (passed: boolean) => void
}

export const flowUser = ({ id, account, realName }: Person): FlowUser => ({ id, account, realName })

/** The node that waits for a decision. */
export const waitingNode = ({ isEnded, nodes }: Application) =>
  isEnded ? undefined : nodes.find(({ approvalState }) => approvalState === 1)

function activate(node: FlowNode, hoursAgo = 0) {
  Object.assign(node, { approvalState: 1, status: 8, startTime: timeText(hoursAgo) })
}

/** Approval nodes of an application that has not started: one for each approver, in order. */
export const nodesFor = (approvers: Person[]) =>
  approvers.map((approver, index): FlowNode => {
    const name = index ? '经理审批' : '主管审批'
    return { name, taskDefinitionKey: `node${index + 1}`, approvalUsers: [flowUser(approver)], ccUsers: [], approvalState: 0 }
  })

/** Starts a flow in which the approvers decide one after the other. */
export function startFlow(
  { newId, newNumber }: Ids,
  applicant: Person,
  approvers: Person[],
  more: {
    template: { processId: string; processName: string }
    copies?: Pick<Person, 'account'>[]
    hoursAgo?: number
    /** Name of the document to approve. Default: the name of the template. */
    appName?: string
    businessKey?: string
  },
): Application {
  const nodes = nodesFor(approvers)
  activate(nodes[0], more.hoursAgo)
  return {
    id: newId('application'),
    businessKey: more.businessKey ?? newNumber('SQ'),
    startTime: timeText(more.hoursAgo),
    isEnded: false,
    flowState: 1,
    variables: {
      username: applicant.realName,
      appName: more.appName ?? more.template.processName,
      processId: more.template.processId,
      ccUserList: (more.copies ?? []).map(({ account }) => account),
    },
    submitRemark: '请尽快处理',
    applicant: applicant.account,
    nodes,
  }
}

/** Records a decision. An approval leads to the next node, any other decision ends the flow. */
export function decide(application: Application, user: Person, status: 0 | 1 | 4) {
  const node = waitingNode(application)
  if (!node) return
  Object.assign(node, { approvalState: 2, status, endTime: timeText(), handledBy: user.account })
  const nextNode = application.nodes.find(({ approvalState }) => !approvalState)
  if (status === 1 && nextNode) return activate(nextNode)
  end(application, status === 1 ? 2 : 3)
}

/** Ends a flow. `flowState`: 2 approved, 3 rejected, 4 withdrawn. */
export function end(application: Application, flowState: 2 | 3 | 4) {
  const pendingNode = waitingNode(application)
  if (pendingNode) Object.assign(pendingNode, { approvalState: 2, status: 4, endTime: timeText() })
  Object.assign(application, { isEnded: true, endTime: timeText(), flowState })
  application.onEnd?.(flowState === 2)
}
