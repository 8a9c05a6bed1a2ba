import type { Factory } from '../../factory'
import { decide, startFlow } from '../../flows'
import { firstOrders } from '../../sales/firstOrders'
import { sellers, waysOf } from '../../sales/ways'
import { appName, isLed, orderApprovals, templates } from './approvalWays'

/** What was sent for approval before the day begins. */
export function applyFirst(factory: Factory) {
  const { applications, flows, people, sales } = factory
  const { decided } = orderApprovals(factory)
  const endOf = (account: string, omOrder: string) => (passed: boolean) => decided(sales.find({ account }, omOrder)!, passed)
  const personBy = (account: string) => people.find(person => person.account === account)!

  function link(account: string, omOrder: string, application: { id: string; startTime: string }, applicant: string) {
    const known = sales.firstApprovals.get(account) ?? {}
    const approval = {
      approvalInstanceId: application.id,
      approvalInitUserName: personBy(applicant).realName,
      approvalInitTime: application.startTime,
    }
    sales.firstApprovals.set(account, { ...known, [omOrder]: approval })
  }

  for (const account of sellers.filter(seller => isLed({ account: seller })))
    for (const flow of flows.filter(
      ({ appCode, ...users }) => appCode === 'OrderList' && Object.values(users).includes(account),
    )) {
      flow.ended = endOf(account, flow.businessKey)
      link(account, flow.businessKey, flow, flow.launchedBy)
    }

  /** Whose menu has no sales finds nothing to decide about them either. */
  const partiesOf = (account: string, approval?: string) =>
    !sellers.some(seller => seller === account)
      ? ['dengwei', 'hanxue']
      : approval === 'byOther'
        ? [account, 'hanxue']
        : ['dengwei', account]
  for (const account of ['standard', ...sellers.filter(seller => !isLed({ account: seller }))]) {
    const sent = firstOrders.filter(({ approval }) => approval === 'byUser' || (approval && waysOf({ account }).asksApproval))
    for (const [at, { omOrder, approval }] of sent.entries()) {
      const [applicant, approver] = partiesOf(account, approval)
      const more = { template: templates[0], appName, businessKey: omOrder, hoursAgo: 60 + at }
      const application = startFlow(factory, personBy(applicant), [personBy(approver)], more)
      if (approval === 'passed') decide(application, personBy(approver), 1)
      application.ended = endOf(account, omOrder)
      applications.push(application)
      link(account, omOrder, application, applicant)
    }
  }
}
