/*
 * Takes deliveries through their life: saving them as drafts or submitting them, changing,
 * cancelling and deleting them. Both create requests share saveDelivery, which first settles
 * whether the delivery may be written, then runs the checks, then returns any warnings, and only
 * after that touches the records. A submitted delivery goes either to approval or straight to the
 * warehouse as a shipment. Records are changed in place, in the list that deliveries keeps for the
 * user.
 */
import type { LineOrigin } from '@/business/sales/deliveries/records'
import { succeed, envelope, refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import type { Person } from '../../../people'
import { customerOf } from '../../../sales/customers'
import type { DeliveryRecord } from '../../../sales/deliveries'
import { deliveryRulesOf } from '../../../sales/deliveryRules'
import { orderApprovals } from '../orderApprovals'
import { linkInitialApprovals, deliveryApprovals } from './approvals'
import { createDeliveryChecks, type DeliveryBody } from './deliveryChecks'

/**
 * These fields are copied from the request as they are. One that is missing becomes an empty text,
 * so writing a delivery anew clears what is not sent again.
 */
const enteredFields = [
  ['omDeliverdate', 'omIsinspection', 'omDeliverremark', 'remark', 'omTransType', 'omInputNo', 'omTransCompany'],
  ['omNetWeight', 'omRoughWeight', 'omContainerInfo', 'omCustContract', 'omCustContractInfo', 'omCustContractAddr'],
].flat() as (keyof DeliveryBody)[]

/** Reply with warnings. arvelin gets a single text, and its pages add the question themselves. */
const warn = (texts: string[], { account }: Person) => {
  // Two warnings become one text joined by a semicolon for arvelin, and for others a list of two
  // questions.
  const data = account.startsWith('arvelin') ? `${texts.join('；')}，` : texts.map(text => `${text}，是否继续？`)
  return envelope({ code: 700, msg: '', data })
}

/** Creates, changes, cancels and deletes deliveries. */
export const writing: Trade = factory => {
  const { deliveries, newId, newNumber } = factory
  const checks = createDeliveryChecks(factory)
  const approvals = deliveryApprovals(factory)
  const { choiceFault } = orderApprovals(factory)
  // Runs once, when the trade is set up, and not for each request.
  linkInitialApprovals(factory)

  // Drafts and cancelled deliveries depend on the user's rules, and a cancelled one must also be
  // without an order. A submitted one can be changed only while its shipment is still to do, as
  // the warehouse would otherwise be working from old lines.
  function canChange({ omState, deliverOrderType, issue }: DeliveryRecord, user: Person) {
    const { hasDrafts, canReopenCancelled, canChangeSubmitted } = deliveryRulesOf(user)
    if (omState === 'draft') return hasDrafts
    if (omState === 'cancel') return canReopenCancelled && deliverOrderType === 'customer'
    return canChangeSubmitted && omState === 'forout' && issue?.status === 'todo'
  }

  // The source is fixed for each route, and the returned function handles the requests.
  const saveDelivery =
    (source: LineOrigin) =>
    (body: DeliveryBody, { user }: { user: Person }) => {
      const { requiresApproval, hasDrafts, canOmitOrder } = deliveryRulesOf(user)
      const { id, omDeliverorder: number, operationCode, dimensionType } = body
      const existing = id ? deliveries.find(user, id) : undefined
      // The lookup also accepts delivery numbers, so the id is compared again to make sure that
      // the record was not found by its number.
      if (id && existing?.id !== id) return refuse(404, '发货单不存在')
      if (existing && existing.omDeliverorder !== number) return refuse(400, '发货单号有误')
      // A number from the request is used for a new delivery only if none of the user's deliveries
      // has it.
      if (!existing && number && deliveries.find(user, number)) return refuse(400, `发货单号${number}已存在`)
      if (existing && !canChange(existing, user)) return refuse(400, `发货单${existing.omStatename}，不能修改`)
      const isDraft = operationCode === 'draft'
      if (isDraft && !hasDrafts) return refuse(400, '操作有误')
      // The order route gives "order" in any case. On the customer route the sent dimension comes
      // first, then the kept type, so a draft sent there with "order" remains one of orders.
      const deliveredFrom = source === 'order' ? source : (dimensionType ?? existing?.deliverOrderType ?? source)
      // Only a draft may name another dimension than its route.
      if (!isDraft && dimensionType && dimensionType !== source) return refuse(400, '发货维度有误')
      if (!canOmitOrder && deliveredFrom === 'customer') return refuse(400, '请按订单发货')

      const request = { body, user, existing, isFromOrders: deliveredFrom === 'order', isDraft }
      const needsApproval = !!requiresApproval && !isDraft
      // The approver's choice is looked at only when approval is needed and the delivery itself
      // has no fault.
      const fault = checks.fault(request) ?? (needsApproval ? choiceFault(body, user) : undefined)
      if (fault) return refuse(400, fault)
      const warnings = isDraft ? [] : checks.warnings(request)
      // Nothing has been changed up to here, so the user can simply send the delivery again with
      // examineFlag set.
      if (warnings.length) return warn(warnings, user)

      const { customerName, customerAbbr } = customerOf(body.custCode)!
      // The kept record is spread first, so id, number and creator survive a change, while the
      // fields after it are replaced.
      const delivery = {
        ...(existing ?? {
          id: newId('salesDelivery'),
          omDeliverorder: number || newNumber('FH'),
          createdBy: user.id,
          createdByName: user.realName,
          crossUserPermission: 'false',
        }),
        ...Object.fromEntries(enteredFields.map(field => [field, body[field] ?? ''])),
        omIsinspection: String(body.omIsinspection ?? false),
        custCode: body.custCode,
        custName: customerName,
        custAbbr: customerAbbr,
        omSettlcurrency: checks.currencyFor(request, body.omDeliverProductInfoList![0]),
        omCancelReason: '',
        examineFlag: '',
        deliverOrderType: deliveredFrom,
        deliverProductList: body.omDeliverProductInfoList!,
        omDeliverCostsList: body.omDeliverCostsList ?? [],
        omDeliverEnclosureList: body.omDeliverEnclosureList ?? [],
      } as DeliveryRecord
      // This has to come before the record is overwritten, while it still has its old lines and
      // shipment.
      if (existing?.issue) deliveries.cancelShipment(user, existing)
      // Assigning into the existing object keeps its place in the list. The old shipment came
      // along with the spread above, so it has to be removed explicitly.
      const savedDelivery = existing ? Object.assign(existing, delivery, { issue: undefined }) : delivery
      // New deliveries go to the front of the list.
      if (!existing) deliveries.deliveriesOf(user).unshift(savedDelivery)
      if (isDraft) deliveries.setState(savedDelivery, 'draft')
      else if (needsApproval) approvals.start(savedDelivery, user, body)
      else deliveries.requestShipment(user, savedDelivery)
      return succeed(isDraft ? '保存成功' : '操作成功')
    }

  return {
    'DeliverOrder/createByCustomer': saveDelivery('customer'),
    'DeliverOrder/createByOverOrder': saveDelivery('order'),
    'DeliverOrder/cancelDeliverOrder': (body: { omDeliverorder: string; omCancelReason?: string }, { user }) => {
      const delivery = deliveries.find(user, body.omDeliverorder)
      if (!delivery) return refuse(404, '发货单不存在')
      const { omState, omStatename, createdBy, crossUserPermission } = delivery
      // Only a missing reason is refused; an empty text is accepted.
      if (body.omCancelReason === undefined) return refuse(400, '请填写取消原因')
      const { requiresApproval, canChangeSubmitted } = deliveryRulesOf(user)
      // Where approval is required, only a delivery in state forout can be cancelled. Elsewhere
      // any state will do except cancel itself.
      if (omState === 'cancel' || (requiresApproval && omState !== 'forout')) return refuse(400, `发货单${omStatename}，不能取消`)
      // Under this rule only the creator can cancel, unless crossUserPermission has been changed
      // from the "false" that new deliveries start with.
      if (canChangeSubmitted && crossUserPermission === 'false' && createdBy !== user.id)
        return refuse(400, '不是本人创建的发货单不能取消')
      // The shipment is withdrawn first, then the state is set, and the orders are updated last so
      // that they see the delivery as cancelled.
      deliveries.cancelShipment(user, delivery)
      deliveries.setState(delivery, 'cancel').omCancelReason = body.omCancelReason
      deliveries.updateOrders(user, delivery)
      return succeed('取消成功')
    },
    'DeliverOrder/delete/{id}': ({ id }: { id: string }, { user }) => {
      const delivery = deliveries.find(user, id)
      if (!delivery) return refuse(404, '发货单不存在')
      if (!['draft', 'cancel'].includes(delivery.omState)) return refuse(400, `发货单${delivery.omStatename}，不能删除`)
      const book = deliveries.deliveriesOf(user)
      // The record is removed by identity, which relies on find returning the very object that is
      // in this list.
      book.splice(book.indexOf(delivery), 1)
      return succeed('删除成功')
    },
  }
}
