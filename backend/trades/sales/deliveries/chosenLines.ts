/*
 * Prepares the content of a new delivery from order lines that the user has selected. Both
 * handlers first resolve the selection to lines that may be delivered together, or to an error
 * message. The stock list treats such a message as a selection without orders, while the detail
 * request refuses with it. The quantities offered come from what is still open on each line,
 * converted to sales units at the end.
 */
import type { OrderLineQuery } from '@/business/sales/deliveries/service'
import { refuse } from '../../../answers'
import type { Trade, UserCall } from '../../../factory'
import type { Person } from '../../../people'
import { orderedFields } from '../../../sales/deliveryLines'
import { deliveryRulesOf } from '../../../sales/deliveryRules'
import { salesRulesOf } from '../../../sales/salesRules'
import { placeFields } from '../../../warehouse/places'
import { round } from '../../../warehouse/quantities'
import { inSalesUnits, isApproved, orderedLines } from './orderedLines'
import { warehousesOf } from './places'

/** Initial content of a delivery for selected order lines. */
export const chosenLines: Trade = factory => {
  const { deliveries } = factory

  /** Selected order lines, by line ids or order numbers. Returns an error message if they cannot be delivered together. */
  function selectedLines({ omProductInfoIds, omOrders }: OrderLineQuery, user: Person) {
    // Line ids take priority, and order numbers count only without them. Empty parts are dropped,
    // so "a,,b" selects a and b.
    const selectedKeys = (omProductInfoIds || omOrders || '').split(',').filter(Boolean)
    const allLines = orderedLines(factory, user)
    // One order number can bring in several lines. The result follows the sequence of the selected
    // keys, which decides whose contact data is used later.
    const lines = selectedKeys.flatMap(id =>
      allLines.filter(({ order, line }) => (omProductInfoIds ? line.omProductinfoid : order.omOrder) === id),
    )
    // The lines were already filtered by the right kind of key, so it is enough that a key equals
    // either field of one of them.
    const missingKey = selectedKeys.find(
      id => !lines.some(({ order, line }) => [line.omProductinfoid, order.omOrder].includes(id)),
    )
    // An empty selection is an error too. A returned array therefore has at least one line.
    if (missingKey || !selectedKeys.length) return '订单明细不存在'
    const unapprovedLine = lines.find(({ order }) => !isApproved(order))
    if (unapprovedLine) return `订单${unapprovedLine.order.omOrder}${unapprovedLine.order.omStateCn}，不能发货`
    // The delivery gets a single customer, so all selected orders must have the same customer
    // code.
    if (new Set(lines.map(({ order }) => order.custCode)).size > 1) return '不同客户的订单不能一起发货'
    return lines
  }

  return {
    /** Products without an order can be delivered from any warehouse. */
    'DeliverOrder/queryDeliverStockList': (query: OrderLineQuery, { user }: UserCall) => {
      const lines = selectedLines(query, user)
      // Passing undefined, instead of an empty list, tells warehousesOf that there are no orders
      // to restrict the choice.
      return warehousesOf(typeof lines === 'string' ? undefined : lines.map(({ order }) => order.omFaccode))
    },

    'DeliverOrder/querySelDeliverOrderDetail': (query: OrderLineQuery, { user }: UserCall) => {
      const lines = selectedLines(query, user)
      if (typeof lines === 'string') return refuse(400, lines)
      const { checkAvailable, requiredStock } = deliveryRulesOf(user)
      const { counts } = salesRulesOf(user)
      // The customer is the same for all lines, but contact and address may differ between orders.
      // Those of the first selected line are used.
      const [{ order }] = lines
      return {
        checkAvailable: String(checkAvailable),
        requiredStock: String(requiredStock),
        omTransType: 'TRUCK',
        omOrderRemarks: [...new Set(lines.map(entry => entry.order.remark))].filter(Boolean).join('；'),
        custCode: order.custCode,
        custName: order.custName,
        omCustContract: order.omNewcontact,
        omCustContractInfo: order.omNewcontactinfo,
        omCustContractAddr: order.omNewcustomeradd,
        omDeliverProductInfoList: lines.flatMap(entry => {
          const { line } = entry
          // This is in the unit of omQuantity. With 12 ordered and 9 open, the delivered quantity
          // below is 12 - 9 = 3, and conversion to sales units comes last.
          const openQuantity = deliveries.openQuantity(user, line)
          // Lines that are delivered completely are left out, so the list can be empty although
          // the selection was valid.
          if (openQuantity <= 0) return []
          // If products are sold in main units, the user selects the warehouse of each line.
          const place = placeFields((counts === 'anyUnit' && deliveries.usualRecord(line.omProductmodel)) || {})
          return {
            ...orderedFields(entry.order, line, counts),
            // If products are sold in any unit, only orders contain the decimal places of the main unit.
            unitMeasure: counts === 'anyUnit' ? undefined : line.unitMeasure,
            omDeliverstock: place.warehouseCode,
            omDeliverstockName: place.warehouseName,
            stockNum: deliveries.inStock(line.omProductmodel, place.warehouseCode),
            salesUnitQuantity: inSalesUnits(line, Number(line.omQuantity)),
            hasDeliverQuantity: inSalesUnits(line, round(Number(line.omQuantity) - openQuantity)),
            waitDeliverQuantity: inSalesUnits(line, openQuantity),
          }
        }),
        omDeliverCostsList:
          order.omOrder === 'XS2612044'
            ? [{ omCostDate: order.omOrderdate, omCostItem: '运费', omCostAmount: 260, remark: '到付' }]
            : [],
      }
    },
  }
}
