/*
 * Sends orders into approval and keeps track of them until the decision. Two stores exist side by
 * side: approvals of lumbrisk are in factory.flows, those of other accounts in
 * factory.applications. The order keeps the id of its approval, and later calls look that id up in
 * both lists. A start relies on a choice that has passed the fault check, and the callback stored
 * with the approval carries the result back to the order.
 */
import type { Factory } from '../../factory'
import { end, startFlow, waitingNode, type Application } from '../../flows'
import type { Person } from '../../people'
import { timeText } from '../../records'
import type { KeptOrder } from '../../sales'
import { documentFlow, ledApplication, ledFlow } from '../flowable'

export const appName = '销售订单'
/** Whoever sends an order decides about it too, so that one person can try both. Large ones he looks at twice. */
export const templates = [
  { processId: 'flow-sales-order', processName: '销售订单审批' },
  { processId: 'flow-sales-large', processName: '大额订单审批' },
]
/**
 * The large way gives [user, user], two approvers who are the same person. Any other id, even an
 * unknown one, gives [user].
 */
export const approversOf = (processId: string, user: Person) => (processId === templates[1].processId ? [user, user] : [user])

/** On which way an order is sent for approval. */
export interface SentChoice {
  processId?: string
  ccUserList?: string[]
  submitRemark?: string
}

/** The documents of lumbrisk go through a service of their own. */
export const isLed = ({ account }: Pick<Person, 'account'>) => account === 'lumbrisk'

/** The ways of orders through their approval. */
export function orderApprovals(factory: Factory) {
  const { applications, flows, people, sales } = factory

  const decided = (order: KeptOrder, passed: boolean) => sales.turn(order, passed ? '1' : '0')

  // Flows of lumbrisk are converted by ledApplication, so that callers get one shape for both
  // kinds. An id in neither list gives undefined.
  function find(id: unknown): Application | undefined {
    const led = flows.find(flow => flow.id === id)
    return led ? ledApplication(led, people) : applications.find(application => application.id === id)
  }

  return {
    decided,
    find,
    // Returns the message of the first fault, or undefined. A missing processId matches no
    // template and is refused, while a missing copy list counts as empty and passes.
    choiceFault({ processId, ccUserList = [] }: SentChoice, user: Person) {
      const known = isLed(user) ? [documentFlow] : templates
      if (!known.some(template => template.processId === processId)) return '审批模板不存在'
      return ccUserList.every(account => people.some(person => person.account === account)) ? undefined : '抄送人不存在'
    },
    start(order: KeptOrder, user: Person, { processId = '', ccUserList = [], submitRemark = '' }: SentChoice) {
      const { omOrder: businessKey } = order
      const ended = (passed: boolean) => decided(order, passed)
      const { account } = user
      let id: string
      if (isLed(user)) {
        const shared = { appCode: 'OrderList', businessKey, launchedBy: account, approver: account, submitRemark, ended }
        const flow = ledFlow(factory, { ...shared, copies: ccUserList })
        flows.push(flow)
        id = flow.id
      } else {
        // The assertion holds only if choiceFault has accepted the processId before.
        const template = templates.find(known => known.processId === processId)!
        const copies = ccUserList.map(copied => ({ account: copied }))
        const flow = startFlow(factory, user, approversOf(processId, user), { template, copies, appName, businessKey })
        // Object.assign returns the same flow object, so the stored application is the one whose
        // id the order gets.
        applications.push(Object.assign(flow, { ended, submitRemark }))
        id = flow.id
      }
      Object.assign(order, {
        approvalInstanceId: id,
        approvalInitUserName: user.realName,
        approvalInitTime: timeText(),
        requiredApproval: 'true',
      })
      sales.turn(order, '2')
    },
    /** Whoever has handed the order back wants no decision any more. */
    withdraw({ approvalInstanceId }: KeptOrder) {
      const application = applications.find(({ id, isEnded }) => id === approvalInstanceId && !isEnded)
      if (application) end(application, 4)
      // A flow of lumbrisk is closed by setting its fields directly. Its ended callback is not
      // called here, so withdrawing does not decide about the order.
      const led = flows.find(({ id, isEnded }) => id === approvalInstanceId && !isEnded)
      if (led) Object.assign(led, { isEnded: true, flowState: 4 })
    },
    /** Whether an order waits for a decision, and for that of this user. */
    waitsFor({ approvalInstanceId }: KeptOrder, { account }: Person) {
      const application = find(approvalInstanceId)
      // There are three results: undefined if nothing is pending, true if the waiting node lists
      // this account, false if it does not.
      if (!application || application.isEnded) return undefined
      return !!waitingNode(application)?.approvalUsers.some(approver => approver.account === account)
    },
    // Replaces the earlier copy list instead of adding to it. Without an approval nothing happens.
    copyTo({ approvalInstanceId }: KeptOrder, ccUserList: string[]) {
      const application = applications.find(({ id }) => id === approvalInstanceId)
      if (application) application.variables.ccUserList = ccUserList
      const led = flows.find(({ id }) => id === approvalInstanceId)
      if (led) led.copies = ccUserList
    },
  }
}
