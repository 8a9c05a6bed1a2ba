/*
 * Decides whether a sent delivery is accepted, and of what its sender must be warned first. fault
 * goes from the head through the products to each line, then to the orders and totals, and returns
 * the first error found; a draft stops early, once its customer and products are known. warnings
 * is meant to run only after fault found nothing, as it relies on a valid customer and on lines
 * being there. Stock, waiting quantities and order lines are looked up anew each time, and nothing
 * is changed.
 */
import type { CostLine, Delivery } from '@/business/sales/deliveries/records'
import type { OrderFile } from '@/business/sales/records'
import type { SentLine } from '@/pages/_arvelin/kzrcom/deliveries/records'
import type { Factory } from '../../../factory'
import type { Person } from '../../../people'
import { isDay } from '../../../records'
import { currencies, customerOf, placesOf } from '../../../sales/customers'
import type { KeptDelivery } from '../../../sales/deliveries'
import { deliveryWaysOf } from '../../../sales/deliveryWays'
import { productOf } from '../../../sales/products'
import { waysOf } from '../../../sales/ways'
import { round, sumOf } from '../../../warehouse/quantities'
import type { SentChoice } from '../approvalWays'
import { orderedLines } from './orderedLines'
import { lineFault, totalsFault } from './lineChecks'

/** A delivery as it is sent. */
export interface SentDelivery extends Partial<Delivery>, SentChoice {
  /** "draft": it is only kept. */
  operationCode?: string
  omDeliverProductInfoList?: SentLine[] | null
  omDeliverEnclosureList?: OrderFile[] | null
  omDeliverCostsList?: CostLine[] | null
}

/** A new delivery, or the one that is written anew. */
export interface Writing {
  /**
   * The request as it came in, with fields that can be missing or have more than one spelling.
   */
  sent: SentDelivery
  user: Person
  /**
   * The kept record when a delivery is written anew; it is passed on when the waiting quantity is
   * worked out.
   */
  known?: KeptDelivery
  /** Its lines are those of orders. */
  isOfOrders: boolean
  /**
   * True for a draft, which skips most checks.
   */
  saves: boolean
}

/**
 * Flags arrive as booleans or as texts, and both forms of true count.
 */
const isTrue = (value: unknown) => String(value) === 'true'

/** What is wrong with a delivery that somebody sends, and of what he is warned. */
export function createDeliveryChecks(factory: Factory) {
  const { deliveries } = factory

  function headFault({ sent, user, saves }: Writing) {
    const customer = customerOf(sent.custCode)
    // The name is compared only if it was sent. This also guards the later lookups that take the
    // customer for granted.
    if (!customer || (sent.custName && sent.custName !== customer.customerName)) return '客户有误'
    if (saves) return undefined
    if (!isDay(sent.omDeliverdate)) return '需求发货日期有误'
    if (!['true', 'false'].includes(String(sent.omIsinspection))) return '是否需要质检有误'
    // The currency can come under either spelling, and may be missing, since currencyFor has
    // further sources.
    const currency = sent.omSettlecurrency || sent.omSettlcurrency
    if (currency && !currencies.some(({ currencyCode }) => currencyCode === currency)) return '结算货币有误'
    if (deliveryWaysOf(user).requiredDeliver && !sent.omCustContractAddr) return '请填写客户联系方式'
    const costs = sent.omDeliverCostsList ?? []
    // A missing amount becomes NaN and is refused, while an empty text counts as 0 and passes.
    if (costs.some(({ omCostAmount }) => Number.isNaN(Number(omCostAmount)))) return '费用有误'
    return undefined
  }

  /** The line of an order that is delivered, and what of it still waits. */
  function orderedOf(line: SentLine, { user, known }: Writing) {
    // The search covers only the user's own orders, so a line of somebody else's order counts as
    // not existing.
    const found = orderedLines(factory, user).find(({ line: ordered }) => ordered.omProductinfoid === line.omProductinfoid)
    return found && { ...found, waits: deliveries.waiting(user, found.line, known) }
  }

  function orderFault(lines: SentLine[], writing: Writing) {
    for (const line of lines) {
      const ordered = orderedOf(line, writing)
      if (!ordered || ordered.line.omProductmodel !== line.omProductmodel) return `${line.omProductmodel}：订单明细不存在`
      if (ordered.order.custCode !== writing.sent.custCode) return `订单${ordered.order.omOrder}不属于该客户`
      // One order line can be split over several delivery lines, for example by warehouse. With 10
      // waiting, two lines of 6 are refused together, although each would fit alone.
      const same = lines.filter(({ omProductinfoid }) => omProductinfoid === line.omProductinfoid)
      if (sumOf(same, ({ omDeliverquantity }) => omDeliverquantity) > ordered.waits)
        return `${line.omProductmodel}：本次发货数量不能超过待发货数量`
    }
    return undefined
  }

  /** An order may have another currency than its customer has by now. */
  function currencyFor(writing: Writing, line: SentLine) {
    // The currency of the order comes first, then the one in the request, and at last that of the
    // customer.
    const { omSettlecurrency, omSettlcurrency, custCode } = writing.sent
    const ordered = writing.isOfOrders ? orderedOf(line, writing)?.order.omSettlcurrency : undefined
    return ordered || omSettlecurrency || omSettlcurrency || customerOf(custCode)!.settlementCurrency!
  }

  const inStock = ({ omProductmodel, omDeliverstock }: SentLine) => deliveries.inStock(omProductmodel, omDeliverstock)

  /** Who delivers from orders in any unit is only warned when too little is there. Whoever weighs goods looks at their batches. */
  const stockIsLimit = ({ user, isOfOrders }: Writing) =>
    deliveryWaysOf(user).checkAvailable &&
    user.tenantVO.subIndustryItem !== 'B' &&
    (waysOf(user).counts === 'mainUnit' || (user.account === 'lumbrisk' && !isOfOrders))

  return {
    currencyFor,
    fault(writing: Writing) {
      const { sent, user, isOfOrders, saves } = writing
      const lines = sent.omDeliverProductInfoList ?? []
      const fault = headFault(writing)
      if (fault) return fault
      if (!lines.length) return '请选择产品信息'
      // Later checks read the product without testing for it, so unknown ones have to be caught
      // here, for drafts too.
      const unknown = lines.find(({ omProductmodel }) => !productOf(omProductmodel))
      if (unknown) return `产品${unknown.omProductmodel}不存在`
      if (saves) return undefined
      // A delivery that needs inspection has to name its warehouses even if the user's rules don't
      // ask for them.
      const needsStock = deliveryWaysOf(user).requiredStock || isTrue(sent.omIsinspection)
      for (const line of lines) {
        // The decimal places are looked up for each line, because lines of different orders can
        // have different currencies.
        const places = placesOf(currencyFor(writing, line))
        const wrong = lineFault(line, { user, needsStock, stock: factory.stock, places })
        if (wrong) return `${line.omProductmodel}：${wrong}`
        // A product without a usual place is refused here as never stocked.
        if (!deliveries.usualPlace(line.omProductmodel)) return `${line.omProductmodel}：产品尚未入库，不能发货`
        if (stockIsLimit(writing) && Number(line.omDeliverquantity) > inStock(line))
          return `${line.omProductmodel}：所选仓库可用库存不足`
      }
      return (isOfOrders ? orderFault(lines, writing) : undefined) ?? totalsFault(sent, lines)
    },

    /** What the user has to accept before it is delivered. */
    warnings(writing: Writing) {
      const { sent, isOfOrders } = writing
      // The sender has already accepted the warnings, so he isn't asked again.
      if (isTrue(sent.examineFlag)) return []
      const short = sent.omDeliverProductInfoList!.flatMap(line => {
        // The whole waiting quantity of the order line counts, not just this delivery. With 50
        // waiting, 20 to deliver and 30 in stock, the warning says that 20 are missing.
        const wanted = Math.max(Number(line.omDeliverquantity), (isOfOrders && orderedOf(line, writing)?.waits) || 0)
        const there = inStock(line)
        return line.saleMethod !== 'byLargePackage' && there < wanted
          ? [`产品${line.omProductmodel}库存不足，可用${there}，尚缺${round(wanted - there)}`]
          : []
      })
      const customer = customerOf(sent.custCode)!
      const owes = customer.enableCreditLimit === 'Y' ? [`客户${customer.customerAbbr}的应收款已超过信用额度`] : []
      return [...short, ...owes]
    },
  }
}
