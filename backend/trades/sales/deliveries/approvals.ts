/*
 * Runs the approval of a delivery as a flow in factory.flows. Starting one puts the delivery into
 * waitAudit, and the callback of the flow either requests the shipment or makes the delivery a
 * draft again. Flows that exist from the beginning were not created by start, so they get the same
 * callback in a separate step.
 */
import type { Factory } from '../../../factory'
import type { Person } from '../../../people'
import type { DeliveryRecord } from '../../../sales/deliveries'
import { newDocumentFlow } from '../../flowable'
import type { ApprovalChoice } from '../orderApprovals'

/**
 * Orders of lumbrisk have their flows in the same list, so this code and the business key together
 * identify the flow of a delivery.
 */
const appCode = 'SendManage'

/** Approval of deliveries, which only lumbrisk has. */
export function deliveryApprovals(factory: Factory) {
  const { deliveries, flows } = factory

  const applyDecision = (user: Pick<Person, 'account'>, delivery: DeliveryRecord, passed: boolean) =>
    passed ? deliveries.requestShipment(user, delivery) : deliveries.setState(delivery, 'draft')

  return {
    applyDecision,
    start(delivery: DeliveryRecord, user: Person, { ccUserList = [], submitRemark = '' }: ApprovalChoice) {
      const { account } = user
      const flow = newDocumentFlow(factory, {
        appCode,
        businessKey: delivery.omDeliverorder,
        launchedBy: account,
        approver: account,
        copies: ccUserList,
        submitRemark,
        onEnd: passed => applyDecision(user, delivery, passed),
      })
      flows.push(flow)
      deliveries.setState(delivery, 'waitAudit')
    },
    /** Latest approval of a delivery. */
    flowOf: ({ omDeliverorder }: DeliveryRecord, { account }: Pick<Person, 'account'>) =>
      [...flows]
        .reverse()
        .find(
          flow =>
            flow.appCode === appCode && flow.businessKey === omDeliverorder && [flow.launchedBy, flow.approver].includes(account),
        ),
  }
}

/** Connects the initial approvals with their deliveries. */
export function linkInitialApprovals(factory: Factory) {
  const owner = { account: 'lumbrisk' }
  const { applyDecision } = deliveryApprovals(factory)
  // The callback looks the delivery up by its business key when the decision comes, not when it is
  // set.
  for (const flow of factory.flows.filter(candidate => candidate.appCode === appCode && candidate.approver === owner.account))
    flow.onEnd = passed => applyDecision(owner, factory.deliveries.find(owner, flow.businessKey)!, passed)
}
