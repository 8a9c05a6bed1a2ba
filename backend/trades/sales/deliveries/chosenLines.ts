import type { WhichLines } from '@/business/sales/deliveries/service'
import { refuse } from '../../../answers'
import type { Trade, UserCall } from '../../../factory'
import type { Person } from '../../../people'
import { orderedFields } from '../../../sales/deliveryLines'
import { deliveryWaysOf } from '../../../sales/deliveryWays'
import { waysOf } from '../../../sales/ways'
import { placeFields } from '../../../warehouse/places'
import { round } from '../../../warehouse/quantities'
import { inSale, isPassed, orderedLines } from './orderedLines'
import { warehousesOf } from './places'

/** What a delivery begins with, once the lines of orders were chosen for it. */
export const chosenLines: Trade = factory => {
  const { deliveries } = factory

  /** The lines that were asked for, by their ids or by their orders; or what is wrong. */
  function chosen({ omProductInfoIds, omOrders }: WhichLines, user: Person) {
    const wanted = (omProductInfoIds || omOrders || '').split(',').filter(Boolean)
    const all = orderedLines(factory, user)
    const found = wanted.flatMap(id =>
      all.filter(({ order, line }) => (omProductInfoIds ? line.omProductinfoid : order.omOrder) === id),
    )
    const missing = wanted.find(id => !found.some(({ order, line }) => [line.omProductinfoid, order.omOrder].includes(id)))
    if (missing || !wanted.length) return '订单明细不存在'
    const open = found.find(({ order }) => !isPassed(order))
    if (open) return `订单${open.order.omOrder}${open.order.omStateCn}，不能发货`
    if (new Set(found.map(({ order }) => order.custCode)).size > 1) return '不同客户的订单不能一起发货'
    return found
  }

  return {
    /** What nobody has ordered may leave any warehouse. */
    'DeliverOrder/queryDeliverStockList': (asked: WhichLines, { user }: UserCall) => {
      const found = chosen(asked, user)
      return warehousesOf(typeof found === 'string' ? undefined : found.map(({ order }) => order.omFaccode))
    },

    'DeliverOrder/querySelDeliverOrderDetail': (asked: WhichLines, { user }: UserCall) => {
      const found = chosen(asked, user)
      if (typeof found === 'string') return refuse(400, found)
      const { checkAvailable, requiredStock } = deliveryWaysOf(user)
      const { counts } = waysOf(user)
      const [{ order }] = found
      return {
        checkAvailable: String(checkAvailable),
        requiredStock: String(requiredStock),
        omTransType: 'TRUCK',
        omOrderRemarks: [...new Set(found.map(entry => entry.order.remark))].filter(Boolean).join('；'),
        custCode: order.custCode,
        custName: order.custName,
        omCustContract: order.omNewcontact,
        omCustContractInfo: order.omNewcontactinfo,
        omCustContractAddr: order.omNewcustomeradd,
        omDeliverProductInfoList: found.flatMap(entry => {
          const { line } = entry
          const waits = deliveries.waiting(user, line)
          if (waits <= 0) return []
          // Where everything is sold in main units, each line is asked for its warehouse.
          const place = placeFields((counts === 'anyUnit' && deliveries.usualPlace(line.omProductmodel)) || {})
          return {
            ...orderedFields(entry.order, line, counts),
            // Where everything is sold in any unit, only the orders say how many places the main one has.
            unitMeasure: counts === 'anyUnit' ? undefined : line.unitMeasure,
            omDeliverstock: place.warehouseCode,
            omDeliverstockName: place.warehouseName,
            stockNum: deliveries.inStock(line.omProductmodel, place.warehouseCode),
            salesUnitQuantity: inSale(line, Number(line.omQuantity)),
            hasDeliverQuantity: inSale(line, round(Number(line.omQuantity) - waits)),
            waitDeliverQuantity: inSale(line, waits),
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
