/*
 * Ties returns to approval flows: it starts a flow for a submitted return, finds the latest one,
 * and turns the final decision into the next state. The link between the two is the number of the
 * return, kept as business key, together with the application name. The decision comes back
 * through an onEnd callback attached to the application.
 */
import type { Factory } from '../../../factory'
import { startFlow } from '../../../flows'
import type { Person } from '../../../people'
import type { ReturnRecord } from '../../../sales/returns'
import { approversOf, templates, type ApprovalChoice } from '../orderApprovals'

const appName = '销售退货'

/** Approval of returns, which refers to them by their numbers. */
export function returnApprovals(factory: Factory) {
  const { applications, people, returns } = factory

  // Passing does not finish a return, it only asks the warehouse to receive it. Rejecting makes it
  // a draft, the one state in which it can be changed or deleted.
  const applyDecision = (entry: ReturnRecord, passed: boolean) =>
    passed ? returns.requestReceipt(entry) : returns.setState(entry, 'draft')

  return {
    start(entry: ReturnRecord, user: Person, { processId = '', ccUserList = [], submitRemark = '' }: ApprovalChoice) {
      // The template must exist here, so the choice has to be checked beforehand, as bodyFault
      // does with choiceFault before a return is submitted.
      const template = templates.find(candidate => candidate.processId === processId)!
      const copies = ccUserList.map(account => ({ account }))
      const options = { template, copies, appName, businessKey: entry.omReturnNo }
      const application = startFlow(factory, user, approversOf(processId, user), options)
      // The callback holds the entry object itself, so the decision acts on this object even if
      // its fields were replaced meanwhile.
      applications.push(Object.assign(application, { submitRemark, onEnd: (passed: boolean) => applyDecision(entry, passed) }))
      returns.setState(entry, 'waitAudit')
    },
    /** Latest approval of a return. */
    flowOf: ({ omReturnNo }: Pick<ReturnRecord, 'omReturnNo'>) =>
      [...applications]
        .reverse()
        .find(({ businessKey, variables }) => variables.appName === appName && businessKey === omReturnNo),
    /** Creates the approval of the initial return. */
    addInitial() {
      const [applicant, approver] = ['dengwei', 'vantrel'].map(account => people.find(person => person.account === account)!)
      const options = { template: templates[0], appName, businessKey: 'TH2612005', hoursAgo: 70 }
      // The return is looked up when the decision falls, not when the approval is added.
      const onEnd = (passed: boolean) => applyDecision(returns.find(approver, options.businessKey)!, passed)
      applications.push(Object.assign(startFlow(factory, applicant, [approver], options), { onEnd }))
    },
  }
}
