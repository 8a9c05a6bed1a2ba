import type { Ids } from './ids'
import type { Person } from './people'
import { timeText } from './records'

type FlowUser = Pick<Person, 'id' | 'account' | 'realName'>

export interface FlowNode {
  name: string
  taskDefinitionKey: string
  approvalUsers: FlowUser[]
  ccUsers: FlowUser[]
  /** 0: not reached, 1: waits, 2: decided. */
  approvalState: number
  /** 0 refused, 1 passed, 4 ended, 7 handed over, 8 waits. */
  status?: number
  startTime?: string
  endTime?: string
  /** Whose decision it was. */
  handledBy?: string
}

export interface Application {
  id: string
  businessKey: string
  startTime: string
  isEnded: boolean
  endTime?: string
  /** 1 waits, 2 passed, 3 sent back or refused, 4 withdrawn. */
  flowState: number
  variables: { username: string; appName: string; processId: string; ccUserList: string[] }
  submitRemark: string
  applicant: string
  nodes: FlowNode[]
  /** The service of the document learns of it. */
  ended?: (passed: boolean) => void
}

export const flowUser = ({ id, account, realName }: Person): FlowUser => ({ id, account, realName })

/** The node that waits for a decision. */
export const waitingNode = ({ isEnded, nodes }: Application) =>
  isEnded ? undefined : nodes.find(({ approvalState }) => approvalState === 1)

function reach(node: FlowNode, hoursAgo = 0) {
  Object.assign(node, { approvalState: 1, status: 8, startTime: timeText(hoursAgo) })
}

/** The way of an application through the hands of its approvers, before it begins. */
export const nodesFor = (approvers: Person[]) =>
  approvers.map((approver, index): FlowNode => {
    const name = index ? '经理审批' : '主管审批'
    return { name, taskDefinitionKey: `node${index + 1}`, approvalUsers: [flowUser(approver)], ccUsers: [], approvalState: 0 }
  })

/** Starts a flow in which one approver follows the other. */
export function startFlow(
  { newId, newNumber }: Ids,
  applicant: Person,
  approvers: Person[],
  more: {
    template: { processId: string; processName: string }
    copies?: Pick<Person, 'account'>[]
    hoursAgo?: number
    /** What it is about, where that is a document. */
    appName?: string
    businessKey?: string
  },
): Application {
  const nodes = nodesFor(approvers)
  reach(nodes[0], more.hoursAgo)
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

/** A passed node leads to the next one; anything else ends the flow. */
export function decide(application: Application, user: Person, status: 0 | 1 | 4) {
  const node = waitingNode(application)
  if (!node) return
  Object.assign(node, { approvalState: 2, status, endTime: timeText(), handledBy: user.account })
  const next = application.nodes.find(({ approvalState }) => !approvalState)
  if (status === 1 && next) return reach(next)
  end(application, status === 1 ? 2 : 3)
}

/** `flowState`: 2 passed, 3 refused, 4 withdrawn. */
export function end(application: Application, flowState: 2 | 3 | 4) {
  const open = waitingNode(application)
  if (open) Object.assign(open, { approvalState: 2, status: 4, endTime: timeText() })
  Object.assign(application, { isEnded: true, endTime: timeText(), flowState })
  application.ended?.(flowState === 2)
}
