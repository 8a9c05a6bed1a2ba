/*
 * Decides whether a delivery may be saved or submitted. Faults refuse it, and the first one found
 * is returned as a message; warnings can be accepted by the user and are collected in full. The
 * fault check has to come first, because the warnings take a known customer and existing lines for
 * granted. Limits come from the order lines, the stock and the rules of the tenant, and nothing is
 * changed here.
 */
import type { CostLine, Delivery } from '@/business/sales/deliveries/records'
import type { OrderFile } from '@/business/sales/records'
import type { SentLine } from '@/pages/arvelin/sales/deliveries/records'
import type { Factory } from '../../../factory'
import type { Person } from '../../../people'
import { isDay } from '../../../records'
import { currencies, customerOf, placesOf } from '../../../sales/customers'
import type { DeliveryRecord } from '../../../sales/deliveries'
import { deliveryRulesOf } from '../../../sales/deliveryRules'
import { productOf } from '../../../sales/products'
import { salesRulesOf } from '../../../sales/salesRules'
import { round, sumOf } from '../../../warehouse/quantities'
import type { ApprovalChoice } from '../orderApprovals'
import { orderedLines } from './orderedLines'
import { lineFault, totalsFault } from './lineChecks'

/** A delivery as it is sent. */
export interface DeliveryBody extends Partial<Delivery>, ApprovalChoice {
  /** "draft": the delivery is saved, but not submitted. */
  operationCode?: string
  /**
   * Null and a missing list are both treated as no lines.
   */
  omDeliverProductInfoList?: SentLine[] | null
  omDeliverEnclosureList?: OrderFile[] | null
  omDeliverCostsList?: CostLine[] | null
}

/** A request to create or change a delivery. */
export interface DeliveryRequest {
  body: DeliveryBody
  user: Person
  existing?: DeliveryRecord
  /** The lines come from orders. */
  isFromOrders: boolean
  /**
   * A draft needs no more than a valid customer, at least one line and known products. Everything
   * else is checked on submission.
   */
  isDraft: boolean
}

/**
 * Accepts both true and "true", since flags arrive in either form. A missing value is false.
 */
const isTrue = (value: unknown) => String(value) === 'true'

/** Checks of deliveries that are saved or submitted: errors and warnings. */
export function createDeliveryChecks(factory: Factory) {
  const { deliveries } = factory

  function headFault({ body, user, isDraft }: DeliveryRequest) {
    const customer = customerOf(body.custCode)
    // The name is optional, but one that is sent has to belong to the customer code.
    if (!customer || (body.custName && body.custName !== customer.customerName)) return '客户有误'
    if (isDraft) return undefined
    if (!isDay(body.omDeliverdate)) return '需求发货日期有误'
    if (!['true', 'false'].includes(String(body.omIsinspection))) return '是否需要质检有误'
    // The currency can arrive under either spelling of the field, and the first one wins.
    const currency = body.omSettlecurrency || body.omSettlcurrency
    if (currency && !currencies.some(({ currencyCode }) => currencyCode === currency)) return '结算货币有误'
    if (deliveryRulesOf(user).requiredDeliver && !body.omCustContractAddr) return '请填写客户联系方式'
    const costs = body.omDeliverCostsList ?? []
    // An empty or null amount converts to 0 and passes, while a missing one or other text becomes
    // NaN and is refused.
    if (costs.some(({ omCostAmount }) => Number.isNaN(Number(omCostAmount)))) return '费用有误'
    return undefined
  }

  /** The order line of a delivery line, and its quantity that has not been delivered yet. */
  function orderLineOf(line: SentLine, { user, existing }: DeliveryRequest) {
    const orderedLine = orderedLines(factory, user).find(
      ({ line: orderLine }) => orderLine.omProductinfoid === line.omProductinfoid,
    )
    // Undefined if the user has no such order line. When a stored delivery is changed, it is
    // handed to openQuantity along with the line.
    return orderedLine && { ...orderedLine, openQuantity: deliveries.openQuantity(user, orderedLine.line, existing) }
  }

  function orderFault(lines: SentLine[], request: DeliveryRequest) {
    for (const line of lines) {
      const orderedLine = orderLineOf(line, request)
      // The product is compared as well, so a line id cannot be combined with a different product.
      if (!orderedLine || orderedLine.line.omProductmodel !== line.omProductmodel) return `${line.omProductmodel}：订单明细不存在`
      if (orderedLine.order.custCode !== request.body.custCode) return `订单${orderedLine.order.omOrder}不属于该客户`
      // Lines of the same order line are added up, because each could stay within the limit alone.
      // With 480 open, 480 + 120 = 600 is refused.
      const sameLines = lines.filter(({ omProductinfoid }) => omProductinfoid === line.omProductinfoid)
      if (sumOf(sameLines, ({ omDeliverquantity }) => omDeliverquantity) > orderedLine.openQuantity)
        return `${line.omProductmodel}：本次发货数量不能超过待发货数量`
    }
    return undefined
  }

  /** Currency of a line. The currency of the order has priority, since that of the customer may have changed. */
  function currencyFor(request: DeliveryRequest, line: SentLine) {
    const { omSettlecurrency, omSettlcurrency, custCode } = request.body
    const orderCurrency = request.isFromOrders ? orderLineOf(line, request)?.order.omSettlcurrency : undefined
    // Without any currency in order or request the customer must exist, so headFault has to have
    // passed before.
    return orderCurrency || omSettlecurrency || omSettlcurrency || customerOf(custCode)!.settlementCurrency!
  }

  const inStock = ({ omProductmodel, omDeliverstock }: SentLine) => deliveries.inStock(omProductmodel, omDeliverstock)

  /**
   * Whether a delivery that exceeds the stock is an error. For orders in any unit it is only a warning; tenants that weigh goods
   * check the batches instead.
   */
  const isLimitedByStock = ({ user, isFromOrders }: DeliveryRequest) =>
    deliveryRulesOf(user).checkAvailable &&
    user.tenantVO.subIndustryItem !== 'B' &&
    (salesRulesOf(user).counts === 'mainUnit' || (user.account === 'lumbrisk' && !isFromOrders))

  return {
    currencyFor,
    // The sequence matters: the head comes first because the currency of a line may depend on the
    // customer, and the totals come last, when each line has passed.
    fault(request: DeliveryRequest) {
      const { body, user, isFromOrders, isDraft } = request
      const lines = body.omDeliverProductInfoList ?? []
      const fault = headFault(request)
      if (fault) return fault
      if (!lines.length) return '请选择产品信息'
      const unknownLine = lines.find(({ omProductmodel }) => !productOf(omProductmodel))
      if (unknownLine) return `产品${unknownLine.omProductmodel}不存在`
      if (isDraft) return undefined
      // Inspection requires a warehouse on the lines even if the tenant's rules do not.
      const needsStock = deliveryRulesOf(user).requiredStock || isTrue(body.omIsinspection)
      for (const line of lines) {
        // The decimal places for amounts depend on the currency, which can differ from line to
        // line if they come from several orders.
        const places = placesOf(currencyFor(request, line))
        const lineError = lineFault(line, { user, needsStock, stock: factory.stock, places })
        if (lineError) return `${line.omProductmodel}：${lineError}`
        if (!deliveries.usualRecord(line.omProductmodel)) return `${line.omProductmodel}：产品尚未入库，不能发货`
        // A quantity equal to the stock still passes.
        if (isLimitedByStock(request) && Number(line.omDeliverquantity) > inStock(line))
          return `${line.omProductmodel}：所选仓库可用库存不足`
      }
      return (isFromOrders ? orderFault(lines, request) : undefined) ?? totalsFault(body, lines)
    },

    /** Warnings that the user has to accept before the delivery is submitted. */
    warnings(request: DeliveryRequest) {
      const { body, isFromOrders } = request
      // The user has already accepted the warnings, so none are worked out again.
      if (isTrue(body.examineFlag)) return []
      const shortages = body.omDeliverProductInfoList!.flatMap(line => {
        // For orders the whole open quantity has to be covered, even if less is sent. Sending 8 of
        // 9 open pieces with 8 in stock needs 9, so 1 is reported as missing.
        const neededQuantity = Math.max(
          Number(line.omDeliverquantity),
          (isFromOrders && orderLineOf(line, request)?.openQuantity) || 0,
        )
        const availableQuantity = inStock(line)
        // Lines sold by large package get no shortage warning, whatever the stock is.
        return line.saleMethod !== 'byLargePackage' && availableQuantity < neededQuantity
          ? [`产品${line.omProductmodel}库存不足，可用${availableQuantity}，尚缺${round(neededQuantity - availableQuantity)}`]
          : []
      })
      const customer = customerOf(body.custCode)!
      const creditWarnings = customer.enableCreditLimit === 'Y' ? [`客户${customer.customerAbbr}的应收款已超过信用额度`] : []
      return [...shortages, ...creditWarnings]
    },
  }
}
