/*
 * Creates, changes and submits orders, and runs the same checks ahead of saving. Create and change
 * both normalise the body, look for faults, write the head and lines, and then submit if the
 * request asks for it. Faults are found before the first write, so a refusal does not leave a
 * half-written order. The two query actions stop after the checks and report a warning without
 * saving.
 */
import type { SalesOrderLine } from '@/business/sales/records'
import { succeed, envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import type { OrderRecord } from '../../sales'
import { totalsOf } from '../../sales/figures'
import { namesOfCodes, enteredHead } from '../../sales/heads'
import { salesRulesOf } from '../../sales/salesRules'
import { orderApprovals } from './orderApprovals'
import { createChecks, linesAfterChange, orderHandler, canChangeLines, type OrderChangeBody, type OrderBody } from './orderChecks'

/**
 * Without a warning, the falsy value itself is returned and no envelope is built.
 */
const warn = (warning?: string) => warning && envelope({ code: 700, msg: '', data: [warning] })

/**
 * A sent preparedByUserId replaces omMerchandiser. The result is a copy, so the request body stays
 * unchanged.
 */
const withMerchandiser = <Body extends OrderBody>(body: Body): Body =>
  body.preparedByUserId ? { ...body, omMerchandiser: body.preparedByUserId } : body

/** Creates, changes and submits orders. */
export const writing: Trade = factory => {
  const { newId, newNumber, people, sales } = factory
  const approvals = orderApprovals(factory)
  const { newFault, changeFault, warningOf } = createChecks(factory)

  // The first fault found wins: a missing template, then a bad approval choice, then a warning. A
  // text from warningOf blocks the submission here, whereas the query actions only report it.
  function submitFault(lines: SalesOrderLine[], body: OrderBody, user: Person, needsApproval: boolean) {
    if (needsApproval && !body.processId) return '订单需要审批，请选择审批模板'
    return (body.processId && approvals.choiceFault(body, user)) || warningOf(lines, body)
  }
  /** Submits an order. Without approval, submitting it a second time passes it. */
  function submit(order: OrderRecord, body: OrderBody, user: Person) {
    // With a processId, the state is left to the approval. Otherwise a draft goes from '0' to '2',
    // and a second submission takes it from '2' to '1'.
    if (body.processId) approvals.start(order, user, body)
    else sales.setState(order, order.omState === '2' ? '1' : '2')
  }

  const headOf = (body: OrderBody, lines: SalesOrderLine[]) => {
    const head = enteredHead(body)
    // Later spreads win, so looked-up names and computed totals replace entered values of the same
    // name.
    return { ...head, ...namesOfCodes(head, people), ...totalsOf(lines) }
  }

  return {
    'Order/create': (body: OrderBody, { user }) => {
      const orderBody = withMerchandiser(body)
      const { productinfoCrFormList: lines = [], omOrder, enclosureCrFormList: files = [] } = orderBody
      const needsApproval = !!salesRulesOf(user).requiresApproval
      // Choosing an approval template counts as submitting, even if the sent state is not '2'.
      const isSubmitting = orderBody.omState === '2' || !!orderBody.processId
      const fault = newFault(orderBody, user) ?? (isSubmitting ? submitFault(lines, orderBody, user, needsApproval) : undefined)
      if (fault) return refuse(400, fault)
      const order: OrderRecord = {
        ...headOf(orderBody, lines),
        id: newId('salesOrder'),
        omOrder: omOrder || newNumber('XS'),
        omState: '0',
        examineFlag: '',
        requiredApproval: String(needsApproval),
        crossUserPermission: 'true',
        createdBy: user.realName,
        omProductInfoList: sales.withIndexes(lines),
        files,
        contractFiles: [],
      }
      // The order is stored as a draft first, whatever state was sent. The submission below
      // therefore starts from '0' and leads to '2', not directly to '1'.
      sales.setState(order, '0')
      sales.ordersOf(user).unshift(order)
      if (isSubmitting) submit(order, orderBody, user)
      return succeed('操作成功')
    },

    'Order/{id}': orderHandler(factory, (order, body: OrderChangeBody, user) => {
      const orderBody = withMerchandiser(body)
      const isApprover = approvals.waitsFor(order, user)
      // Only an exact false refuses. Another falsy result continues as an ordinary change, so this
      // test must not be shortened to a negation.
      if (isApprover === false) return refuse(400, '订单审批中，不能修改')
      const isSubmitting = orderBody.operationCode === 'confirm'
      // An approver may change the order but not confirm it. Other users must send one of the two
      // listed codes.
      if (isApprover ? isSubmitting : !['updateorder', 'confirm'].includes(orderBody.operationCode!))
        return refuse(400, '操作有误')
      const lines = linesAfterChange(order, orderBody)
      // The requirement recorded when the order was created applies, even if the rules of the user
      // have changed since.
      const needsApproval = order.requiredApproval === 'true'
      const fault =
        changeFault(order, orderBody, user) ?? (isSubmitting ? submitFault(lines, orderBody, user, needsApproval) : undefined)
      if (fault) return refuse(400, fault)
      // Where the lines may not change, the stored ones stay, while the head is still written
      // below.
      if (canChangeLines(order)) order.omProductInfoList = sales.withIndexes(lines, order.omProductInfoList)
      // Object.assign skips undefined, so the stored files stay if no list was sent. An empty list
      // does replace them.
      Object.assign(order, headOf(orderBody, lines), orderBody.enclosureCrFormList && { files: orderBody.enclosureCrFormList })
      if (isApprover && orderBody.ccUsers) approvals.copyTo(order, orderBody.ccUsers)
      if (isSubmitting) submit(order, orderBody, user)
      return succeed('操作成功')
    }),

    'Order/queryProBomCompleteByCreate': (body: OrderBody, { user }) => {
      const orderBody = withMerchandiser(body)
      const fault = newFault(orderBody, user)
      return fault ? refuse(400, fault) : warn(warningOf(orderBody.productinfoCrFormList!, orderBody))
    },
    'Order/queryProBomCompleteByUpdate': orderHandler(factory, (order, body: OrderChangeBody, user) => {
      const orderBody = withMerchandiser(body)
      const fault = changeFault(order, orderBody, user)
      return fault ? refuse(400, fault) : warn(warningOf(linesAfterChange(order, orderBody), orderBody))
    }),
  }
}
