/*
 * Ties the approvals of the initial orders to those orders, for the sellers and for `standard`.
 * Sellers with their own approval service already have flows in `factory.flows`, which only need a
 * callback and a link. For the other accounts an application is started, decided if the order has
 * already passed, and added to `applications`. Both paths end in `linkApproval`, which fills
 * `sales.firstApprovals` by account and order number.
 */
import type { Factory } from '../../factory'
import { decide, startFlow } from '../../flows'
import { firstOrders } from '../../sales/firstOrders'
import { sellers, salesRulesOf } from '../../sales/salesRules'
import { appName, hasOwnApprovalService, orderApprovals, templates } from './orderApprovals'

/** Creates the approvals of the initial orders. */
export function addInitialApprovals(factory: Factory) {
  const { applications, flows, people, sales } = factory
  const { applyDecision } = orderApprovals(factory)
  // The order is looked up when the approval ends, not when the callback is made.
  const endOf = (account: string, omOrder: string) => (passed: boolean) =>
    applyDecision(sales.find({ account }, omOrder)!, passed)
  const personBy = (account: string) => people.find(person => person.account === account)!

  function linkApproval(account: string, omOrder: string, application: { id: string; startTime: string }, applicant: string) {
    const existing = sales.firstApprovals.get(account) ?? {}
    const approval = {
      approvalInstanceId: application.id,
      approvalInitUserName: personBy(applicant).realName,
      approvalInitTime: application.startTime,
    }
    // The spread keeps the links of the account's other orders, since the whole entry is replaced.
    sales.firstApprovals.set(account, { ...existing, [omOrder]: approval })
  }

  for (const account of sellers.filter(seller => hasOwnApprovalService({ account: seller })))
    for (const flow of flows.filter(
      ({ appCode, ...users }) => appCode === 'OrderList' && Object.values(users).includes(account),
    )) {
      flow.onEnd = endOf(account, flow.businessKey)
      linkApproval(account, flow.businessKey, flow, flow.launchedBy)
    }

  /**
   * Applicant and approver of an order. For accounts without sales both are colleagues, so that these users have nothing to
   * approve.
   */
  const participantsOf = (account: string, approval?: string) =>
    !sellers.some(seller => seller === account)
      ? ['dengwei', 'hanxue']
      : approval === 'byOther'
        ? [account, 'hanxue']
        : ['dengwei', account]
  for (const account of ['standard', ...sellers.filter(seller => !hasOwnApprovalService({ account: seller }))]) {
    const submittedOrders = firstOrders.filter(
      ({ approval }) => approval === 'byUser' || (approval && salesRulesOf({ account }).requiresApproval),
    )
    for (const [at, { omOrder, approval }] of submittedOrders.entries()) {
      const [applicant, approver] = participantsOf(account, approval)
      // `at` counts within the filtered list, so the third submitted order starts 62 hours ago.
      const options = { template: templates[0], appName, businessKey: omOrder, hoursAgo: 60 + at }
      const application = startFlow(factory, personBy(applicant), [personBy(approver)], options)
      if (approval === 'passed') decide(application, personBy(approver), 1)
      // Set after `decide`, so a decision made above does not reach `applyDecision`.
      application.onEnd = endOf(account, omOrder)
      applications.push(application)
      linkApproval(account, omOrder, application, applicant)
    }
  }
}
