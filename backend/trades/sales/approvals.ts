/*
 * Answers requests about the approval of orders: the ways to choose from, their nodes, and the
 * details of an application or its order. The initial approvals are added to the factory once,
 * before the handlers are returned.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { nodesFor } from '../../flows'
import { approversOf, orderApprovals, templates } from './orderApprovals'
import { addInitialApprovals } from './firstApprovals'
import { wholeOrder } from './orders'

export const approvals: Trade = factory => {
  addInitialApprovals(factory)
  const { findApplication } = orderApprovals(factory)
  return {
    'Order/queryProcessList': () => templates,
    'Order/queryNodeList': ({ processId }: { processId: string }, { user }) => ({
      nodes: nodesFor(approversOf(processId, user)),
    }),
    'Order/queryApplyDetail': ({ approvalInstanceId }: { approvalInstanceId: string }) => {
      const application = findApplication(approvalInstanceId)
      // This reply has the start time as a timestamp.
      return application && { ...application, startTime: new Date(application.startTime).getTime() }
    },
    'Order/auditDetail': ({ approvalInstanceId, ecid }: { approvalInstanceId: string; ecid?: string }, { user }) => {
      // The tenant is compared only if the request names one.
      if (ecid && ecid !== user.ecid) return refuse(400, '租户有误')
      // An order that is not among those of the user gets the same refusal as an unknown id.
      const order = factory.sales.ordersOf(user).find(candidate => candidate.approvalInstanceId === approvalInstanceId)
      return order ? wholeOrder(factory, order) : refuse(400, '订单不存在')
    },
  }
}
