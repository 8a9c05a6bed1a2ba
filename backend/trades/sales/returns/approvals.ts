import type { Factory } from '../../../factory'
import { startFlow } from '../../../flows'
import type { Person } from '../../../people'
import type { KeptReturn } from '../../../sales/returns'
import { approversOf, templates, type SentChoice } from '../approvalWays'

const appName = '销售退货'

/** Returns go through an approval, where their numbers stand for them. */
export function returnApprovals(factory: Factory) {
  const { applications, people, returns } = factory

  const decided = (entry: KeptReturn, passed: boolean) => (passed ? returns.hand(entry) : returns.turn(entry, 'draft'))

  return {
    start(entry: KeptReturn, user: Person, { processId = '', ccUserList = [], submitRemark = '' }: SentChoice) {
      const template = templates.find(known => known.processId === processId)!
      const copies = ccUserList.map(account => ({ account }))
      const more = { template, copies, appName, businessKey: entry.omReturnNo }
      const application = startFlow(factory, user, approversOf(processId, user), more)
      applications.push(Object.assign(application, { submitRemark, ended: (passed: boolean) => decided(entry, passed) }))
      returns.turn(entry, 'waitAudit')
    },
    /** Through what it went last. */
    flowOf: ({ omReturnNo }: Pick<KeptReturn, 'omReturnNo'>) =>
      [...applications]
        .reverse()
        .find(({ businessKey, variables }) => variables.appName === appName && businessKey === omReturnNo),
    /** What was sent for approval before the day begins. */
    applyFirst() {
      const [applicant, approver] = ['dengwei', 'vantrel'].map(account => people.find(person => person.account === account)!)
      const more = { template: templates[0], appName, businessKey: 'TH2612005', hoursAgo: 70 }
      const ended = (passed: boolean) => decided(returns.find(approver, more.businessKey)!, passed)
      applications.push(Object.assign(startFlow(factory, applicant, [approver], more), { ended }))
    },
  }
}
