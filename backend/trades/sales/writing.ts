import type { SalesOrderLine } from '@/business/sales/records'
import { done, envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import type { KeptOrder } from '../../sales'
import { totalsOf } from '../../sales/figures'
import { namesBeside, writtenHead } from '../../sales/heads'
import { waysOf } from '../../sales/ways'
import { orderApprovals } from './approvalWays'
import { createChecks, linesAfter, ofOrder, takesLines, type SentChange, type SentOrder } from './sent'

const warn = (warning?: string) => warning && envelope({ code: 700, msg: '', data: [warning] })

const withMerchandiser = <Sent extends SentOrder>(sent: Sent): Sent =>
  sent.preparedByUserId ? { ...sent, omMerchandiser: sent.preparedByUserId } : sent

/** Writing orders, and submitting them. */
export const writing: Trade = factory => {
  const { newId, newNumber, people, sales } = factory
  const approvals = orderApprovals(factory)
  const { newFault, changeFault, warningOf } = createChecks(factory)

  function submitFault(lines: SalesOrderLine[], sent: SentOrder, user: Person, needsApproval: boolean) {
    if (needsApproval && !sent.processId) return '订单需要审批，请选择审批模板'
    return (sent.processId && approvals.choiceFault(sent, user)) || warningOf(lines, sent)
  }
  /** What needs an approval waits for it. Where nobody approves, whoever confirms a submitted order passes it. */
  function submit(order: KeptOrder, sent: SentOrder, user: Person) {
    if (sent.processId) approvals.start(order, user, sent)
    else sales.turn(order, order.omState === '2' ? '1' : '2')
  }

  const headOf = (sent: SentOrder, lines: SalesOrderLine[]) => {
    const head = writtenHead(sent)
    return { ...head, ...namesBeside(head, people), ...totalsOf(lines) }
  }

  return {
    'Order/create': (body: SentOrder, { user }) => {
      const sent = withMerchandiser(body)
      const { productinfoCrFormList: lines = [], omOrder, enclosureCrFormList: files = [] } = sent
      const needsApproval = !!waysOf(user).asksApproval
      const submits = sent.omState === '2' || !!sent.processId
      const fault = newFault(sent, user) ?? (submits ? submitFault(lines, sent, user, needsApproval) : undefined)
      if (fault) return refuse(400, fault)
      const order: KeptOrder = {
        ...headOf(sent, lines),
        id: newId('salesOrder'),
        omOrder: omOrder || newNumber('XS'),
        omState: '0',
        examineFlag: '',
        requiredApproval: String(needsApproval),
        crossUserPermission: 'true',
        createdBy: user.realName,
        omProductInfoList: sales.numbered(lines),
        files,
        contractFiles: [],
      }
      sales.turn(order, '0')
      sales.ordersOf(user).unshift(order)
      if (submits) submit(order, sent, user)
      return done('操作成功')
    },

    'Order/{id}': ofOrder(factory, (order, body: SentChange, user) => {
      const sent = withMerchandiser(body)
      const decides = approvals.waitsFor(order, user)
      if (decides === false) return refuse(400, '订单审批中，不能修改')
      const submits = sent.operationCode === 'confirm'
      if (decides ? submits : !['updateorder', 'confirm'].includes(sent.operationCode!)) return refuse(400, '操作有误')
      const lines = linesAfter(order, sent)
      const needsApproval = order.requiredApproval === 'true'
      const fault = changeFault(order, sent, user) ?? (submits ? submitFault(lines, sent, user, needsApproval) : undefined)
      if (fault) return refuse(400, fault)
      if (takesLines(order)) order.omProductInfoList = sales.numbered(lines, order.omProductInfoList)
      Object.assign(order, headOf(sent, lines), sent.enclosureCrFormList && { files: sent.enclosureCrFormList })
      if (decides && sent.ccUsers) approvals.copyTo(order, sent.ccUsers)
      if (submits) submit(order, sent, user)
      return done('操作成功')
    }),

    'Order/queryProBomCompleteByCreate': (body: SentOrder, { user }) => {
      const sent = withMerchandiser(body)
      const fault = newFault(sent, user)
      return fault ? refuse(400, fault) : warn(warningOf(sent.productinfoCrFormList!, sent))
    },
    'Order/queryProBomCompleteByUpdate': ofOrder(factory, (order, body: SentChange, user) => {
      const sent = withMerchandiser(body)
      const fault = changeFault(order, sent, user)
      return fault ? refuse(400, fault) : warn(warningOf(linesAfter(order, sent), sent))
    }),
  }
}
