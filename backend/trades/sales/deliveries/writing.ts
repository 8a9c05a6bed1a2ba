import type { DeliveredFrom } from '@/business/sales/deliveries/records'
import { done, envelope, refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import type { Person } from '../../../people'
import { customerOf } from '../../../sales/customers'
import type { KeptDelivery } from '../../../sales/deliveries'
import { deliveryWaysOf } from '../../../sales/deliveryWays'
import { orderApprovals } from '../approvalWays'
import { applyFirstDeliveries, deliveryApprovals } from './approvals'
import { createDeliveryChecks, type SentDelivery } from './sent'

const writtenFields = [
  ['omDeliverdate', 'omIsinspection', 'omDeliverremark', 'remark', 'omTransType', 'omInputNo', 'omTransCompany'],
  ['omNetWeight', 'omRoughWeight', 'omContainerInfo', 'omCustContract', 'omCustContractInfo', 'omCustContractAddr'],
].flat() as (keyof SentDelivery)[]

/** Arvelin is warned in one text, to which it adds the question by itself. */
const warn = (texts: string[], { account }: Person) => {
  const data = account.startsWith('arvelin') ? `${texts.join('；')}，` : texts.map(text => `${text}，是否继续？`)
  return envelope({ code: 700, msg: '', data })
}

/** Writing deliveries, sending and cancelling them. */
export const writing: Trade = factory => {
  const { deliveries, newId, newNumber } = factory
  const checks = createDeliveryChecks(factory)
  const approvals = deliveryApprovals(factory)
  const { choiceFault } = orderApprovals(factory)
  applyFirstDeliveries(factory)

  function mayChange({ omState, deliverOrderType, issue }: KeptDelivery, user: Person) {
    const { keepsDrafts, reopens, changesSent } = deliveryWaysOf(user)
    if (omState === 'draft') return keepsDrafts
    if (omState === 'cancel') return reopens && deliverOrderType === 'customer'
    return changesSent && omState === 'forout' && issue?.status === 'todo'
  }

  const write =
    (way: DeliveredFrom) =>
    (sent: SentDelivery, { user }: { user: Person }) => {
      const { asksApproval, keepsDrafts, byCustomer } = deliveryWaysOf(user)
      const { id, omDeliverorder: number, operationCode, dimensionType } = sent
      const known = id ? deliveries.find(user, id) : undefined
      if (id && known?.id !== id) return refuse(404, '发货单不存在')
      if (known && known.omDeliverorder !== number) return refuse(400, '发货单号有误')
      if (!known && number && deliveries.find(user, number)) return refuse(400, `发货单号${number}已存在`)
      if (known && !mayChange(known, user)) return refuse(400, `发货单${known.omStatename}，不能修改`)
      const saves = operationCode === 'draft'
      if (saves && !keepsDrafts) return refuse(400, '操作有误')
      const from = way === 'order' ? way : (dimensionType ?? known?.deliverOrderType ?? way)
      if (!saves && dimensionType && dimensionType !== way) return refuse(400, '发货维度有误')
      if (!byCustomer && from === 'customer') return refuse(400, '请按订单发货')

      const attempt = { sent, user, known, isOfOrders: from === 'order', saves }
      const needsApproval = !!asksApproval && !saves
      const fault = checks.fault(attempt) ?? (needsApproval ? choiceFault(sent, user) : undefined)
      if (fault) return refuse(400, fault)
      const warnings = saves ? [] : checks.warnings(attempt)
      if (warnings.length) return warn(warnings, user)

      const { customerName, customerAbbr } = customerOf(sent.custCode)!
      const delivery = {
        ...(known ?? {
          id: newId('salesDelivery'),
          omDeliverorder: number || newNumber('FH'),
          createdBy: user.id,
          createdByName: user.realName,
          crossUserPermission: 'false',
        }),
        ...Object.fromEntries(writtenFields.map(field => [field, sent[field] ?? ''])),
        omIsinspection: String(sent.omIsinspection ?? false),
        custCode: sent.custCode,
        custName: customerName,
        custAbbr: customerAbbr,
        omSettlcurrency: checks.currencyFor(attempt, sent.omDeliverProductInfoList![0]),
        omCancelReason: '',
        examineFlag: '',
        deliverOrderType: from,
        deliverProductList: sent.omDeliverProductInfoList!,
        omDeliverCostsList: sent.omDeliverCostsList ?? [],
        omDeliverEnclosureList: sent.omDeliverEnclosureList ?? [],
      } as KeptDelivery
      if (known?.issue) deliveries.takeBack(user, known)
      const kept = known ? Object.assign(known, delivery, { issue: undefined }) : delivery
      if (!known) deliveries.deliveriesOf(user).unshift(kept)
      if (saves) deliveries.turn(kept, 'draft')
      else if (needsApproval) approvals.start(kept, user, sent)
      else deliveries.hand(user, kept)
      return done(saves ? '保存成功' : '操作成功')
    }

  return {
    'DeliverOrder/createByCustomer': write('customer'),
    'DeliverOrder/createByOverOrder': write('order'),
    'DeliverOrder/cancelDeliverOrder': (sent: { omDeliverorder: string; omCancelReason?: string }, { user }) => {
      const delivery = deliveries.find(user, sent.omDeliverorder)
      if (!delivery) return refuse(404, '发货单不存在')
      const { omState, omStatename, createdBy, crossUserPermission } = delivery
      if (sent.omCancelReason === undefined) return refuse(400, '请填写取消原因')
      const { asksApproval, changesSent } = deliveryWaysOf(user)
      if (omState === 'cancel' || (asksApproval && omState !== 'forout')) return refuse(400, `发货单${omStatename}，不能取消`)
      if (changesSent && crossUserPermission === 'false' && createdBy !== user.id)
        return refuse(400, '不是本人创建的发货单不能取消')
      deliveries.takeBack(user, delivery)
      deliveries.turn(delivery, 'cancel').omCancelReason = sent.omCancelReason
      deliveries.tellOrders(user, delivery)
      return done('取消成功')
    },
    'DeliverOrder/delete/{id}': ({ id }: { id: string }, { user }) => {
      const delivery = deliveries.find(user, id)
      if (!delivery) return refuse(404, '发货单不存在')
      if (!['draft', 'cancel'].includes(delivery.omState)) return refuse(400, `发货单${delivery.omStatename}，不能删除`)
      const book = deliveries.deliveriesOf(user)
      book.splice(book.indexOf(delivery), 1)
      return done('删除成功')
    },
  }
}
