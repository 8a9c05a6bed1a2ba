import type { Factory } from '../../../factory'
import type { Person } from '../../../people'
import type { KeptDelivery } from '../../../sales/deliveries'
import { ledFlow } from '../../flowable'
import type { SentChoice } from '../approvalWays'

const appCode = 'SendManage'

/** The deliveries of lumbrisk go through an approval. */
export function deliveryApprovals(factory: Factory) {
  const { deliveries, flows } = factory

  const decided = (user: Pick<Person, 'account'>, delivery: KeptDelivery, passed: boolean) =>
    passed ? deliveries.hand(user, delivery) : deliveries.turn(delivery, 'draft')

  return {
    decided,
    start(delivery: KeptDelivery, user: Person, { ccUserList = [], submitRemark = '' }: SentChoice) {
      const { account } = user
      const flow = ledFlow(factory, {
        appCode,
        businessKey: delivery.omDeliverorder,
        launchedBy: account,
        approver: account,
        copies: ccUserList,
        submitRemark,
        ended: passed => decided(user, delivery, passed),
      })
      flows.push(flow)
      deliveries.turn(delivery, 'waitAudit')
    },
    /** Through what it went last. */
    flowOf: ({ omDeliverorder }: KeptDelivery, { account }: Pick<Person, 'account'>) =>
      [...flows]
        .reverse()
        .find(
          flow =>
            flow.appCode === appCode && flow.businessKey === omDeliverorder && [flow.launchedBy, flow.approver].includes(account),
        ),
  }
}

/** What was sent for approval before the day begins. */
export function applyFirstDeliveries(factory: Factory) {
  const owner = { account: 'lumbrisk' }
  const { decided } = deliveryApprovals(factory)
  for (const flow of factory.flows.filter(known => known.appCode === appCode && known.approver === owner.account))
    flow.ended = passed => decided(owner, factory.deliveries.find(owner, flow.businessKey)!, passed)
}
