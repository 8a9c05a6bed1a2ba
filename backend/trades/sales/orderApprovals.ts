/*
 * Runs the approval of sales orders over two stores: `flows` for users with their own approval
 * service, and `applications` for everyone else. `start` creates an entry in one of them and
 * writes its id to the order as `approvalInstanceId`, which the later methods use to find it
 * again. When the approval ends, its `onEnd` callback sets the order's state through
 * `applyDecision`. Input to `start` has to pass `choiceFault` first, because `start` relies on the
 * template being there.
 */
import type { Factory } from '../../factory'
import { end, startFlow, waitingNode, type Application } from '../../flows'
import type { Person } from '../../people'
import { timeText } from '../../records'
import type { OrderRecord } from '../../sales/index'
import { documentFlow, toApplication, newDocumentFlow } from '../flowable'

export const appName = '销售订单'
/**
 * Approval templates. The approver is the user who submits the order, so that one person can try both roles. Large orders need
 * two approvals.
 */
export const templates = [
  { processId: 'flow-sales-order', processName: '销售订单审批' },
  { processId: 'flow-sales-large', processName: '大额订单审批' },
]
/**
 * The list has one entry per approval step, so a large order lists the same user twice.
 */
export const approversOf = (processId: string, user: Person) => (processId === templates[1].processId ? [user, user] : [user])

/** Approval template and copies that the user selects when submitting. */
export interface ApprovalChoice {
  processId?: string
  ccUserList?: string[]
  submitRemark?: string
}

/** Whether documents are approved by the separate approval service of lumbrisk. */
export const hasOwnApprovalService = ({ account }: Pick<Person, 'account'>) => account === 'lumbrisk'

/** Approval of sales orders. */
export function orderApprovals(factory: Factory) {
  const { applications, flows, people, sales } = factory

  // Passing sets state "1". A rejection returns the order to "0".
  const applyDecision = (order: OrderRecord, passed: boolean) => sales.setState(order, passed ? '1' : '0')

  // Looks in `flows` first and converts a hit with `toApplication`, so that callers can treat both
  // kinds alike. Methods that change an approval search the two lists themselves and write to the
  // stored entry.
  function findApplication(id: unknown): Application | undefined {
    const documentApproval = flows.find(flow => flow.id === id)
    return documentApproval ? toApplication(documentApproval, people) : applications.find(application => application.id === id)
  }

  return {
    applyDecision,
    findApplication,
    // A missing `processId` matches no template and is refused, while a missing copy list is
    // accepted as empty.
    choiceFault({ processId, ccUserList = [] }: ApprovalChoice, user: Person) {
      const availableTemplates = hasOwnApprovalService(user) ? [documentFlow] : templates
      if (!availableTemplates.some(template => template.processId === processId)) return '审批模板不存在'
      return ccUserList.every(account => people.some(person => person.account === account)) ? undefined : '抄送人不存在'
    },
    start(order: OrderRecord, user: Person, { processId = '', ccUserList = [], submitRemark = '' }: ApprovalChoice) {
      const { omOrder: businessKey } = order
      // Holds on to this order record, so the decision needs no further lookup.
      const onEnd = (passed: boolean) => applyDecision(order, passed)
      const { account } = user
      let id: string
      if (hasOwnApprovalService(user)) {
        const flowFields = {
          appCode: 'OrderList',
          businessKey,
          launchedBy: account,
          approver: account,
          submitRemark,
          onEnd,
        }
        const flow = newDocumentFlow(factory, { ...flowFields, copies: ccUserList })
        flows.push(flow)
        id = flow.id
      } else {
        // Without a prior `choiceFault` check, an unknown id would leave the template undefined
        // here.
        const template = templates.find(candidate => candidate.processId === processId)!
        const copies = ccUserList.map(copyAccount => ({ account: copyAccount }))
        const flow = startFlow(factory, user, approversOf(processId, user), { template, copies, appName, businessKey })
        // `Object.assign` extends `flow` itself, so the list holds the same object whose id is
        // read below.
        applications.push(Object.assign(flow, { onEnd, submitRemark }))
        id = flow.id
      }
      Object.assign(order, {
        approvalInstanceId: id,
        approvalInitUserName: user.realName,
        approvalInitTime: timeText(),
        requiredApproval: 'true',
      })
      // State "2" lasts until `onEnd` replaces it.
      sales.setState(order, '2')
    },
    /** Ends the approval of an order that was returned to draft. */
    withdraw({ approvalInstanceId }: OrderRecord) {
      // Ended approvals are skipped, so a decision already made is not overwritten.
      const application = applications.find(({ id, isEnded }) => id === approvalInstanceId && !isEnded)
      if (application) end(application, 4)
      const documentApproval = flows.find(({ id, isEnded }) => id === approvalInstanceId && !isEnded)
      // Sets the fields directly and does not call `onEnd`, so the order's state is not touched
      // here.
      if (documentApproval) Object.assign(documentApproval, { isEnded: true, flowState: 4 })
    },
    /** Whether the user is the next approver of an order. Undefined if the order is not in approval. */
    waitsFor({ approvalInstanceId }: OrderRecord, { account }: Person) {
      const application = findApplication(approvalInstanceId)
      if (!application || application.isEnded) return undefined
      // False means that the approval is open but this user is not next, which also covers an
      // approval without a waiting node.
      return !!waitingNode(application)?.approvalUsers.some(approver => approver.account === account)
    },
    copyTo({ approvalInstanceId }: OrderRecord, ccUserList: string[]) {
      const application = applications.find(({ id }) => id === approvalInstanceId)
      // The new list replaces the old one. The two kinds of approval keep it in different places.
      if (application) application.variables.ccUserList = ccUserList
      const documentApproval = flows.find(({ id }) => id === approvalInstanceId)
      if (documentApproval) documentApproval.copies = ccUserList
    },
  }
}
