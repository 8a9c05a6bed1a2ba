import type { SalesOrderLine } from '@/business/sales/records'
import { refuse } from '../../../answers'
import type { Factory, Trade, UserCall } from '../../../factory'
import type { Person } from '../../../people'
import { pageOf } from '../../../records'
import type { KeptOrder } from '../../../sales'
import { placeFields } from '../../../warehouse/places'
import { round } from '../../../warehouse/quantities'

interface LineQuestion {
  custCode?: string
  keyWord?: string
  omFaccode?: string
  omState?: string
  orderStartTime?: string
  orderEndTime?: string
  orderDeliverStateList?: string[]
  order?: string
  pageNo: number
  pageSize: number
}
interface Ordered {
  order: KeptOrder
  line: SalesOrderLine
}

/** Orders that were passed, also those that are in production by now. */
export const isPassed = ({ omState }: KeptOrder) => ['1', '4'].includes(omState)

/** Everything that somebody has ordered. */
export const orderedLines = ({ sales }: Factory, user: Person): Ordered[] =>
  sales.ordersOf(user).flatMap(order => order.omProductInfoList.map(line => ({ order, line })))

/** A quantity in the unit in which the line was sold. */
export const inSale = ({ meteringCoefficient }: SalesOrderLine, quantity: number) =>
  round(quantity / (Number(meteringCoefficient) || 1))

/** The lines of orders, to be delivered or to be given back. */
export const lineChoices: Trade = factory => {
  const { deliveries, returns } = factory

  function offered({ order, line }: Ordered, user: Person) {
    const { omFaccode, omFacname, omSettlcurrency, omSettlcurrencycn, omOrder, omOrderdate } = order
    const place = placeFields(deliveries.usualPlace(line.omProductmodel) ?? {})
    const quantity = inSale(line, Number(line.omQuantity))
    const salesStockOut = inSale(line, Number(line.omStockout))
    return {
      ...line,
      salesUnit: line.salesUnit ?? line.omUnit,
      salesUnitName: line.salesUnitName ?? line.unitName,
      salesUnitMeasure: line.salesUnitMeasure ?? line.unitMeasure,
      id: line.omProductinfoid,
      omProductinfoid: undefined,
      omOrderno: omOrder,
      omOrderDate: omOrderdate,
      omFaccode,
      omFacname,
      omSettlcurrency,
      omSettlcurrencycn,
      omReturnstock: place.warehouseCode || null,
      omReturnstockName: place.warehouseName || null,
      salesUnitQuantity: quantity,
      salesStockOut,
      notStockout: round(quantity - salesStockOut),
      salesStockReturnNum: inSale(line, returns.returned(user, line)) || null,
      omReturnQuantity: null,
    }
  }

  return {
    'DeliverOrder/queryDeliverDetailList': (asked: LineQuestion, { user }: UserCall) => {
      const { custCode, keyWord = '', omFaccode, orderStartTime: first, orderEndTime: last, orderDeliverStateList } = asked
      if (!custCode) return refuse(400, '请先选择客户')
      const stateOf = (line: SalesOrderLine) => {
        const waits = deliveries.waiting(user, line)
        return waits <= 0 ? 'delivered' : waits < Number(line.omQuantity) ? 'delivering' : 'unDeliver'
      }
      const found = orderedLines(factory, user).filter(
        ({ order, line }) =>
          order.custCode === custCode &&
          isPassed(order) &&
          (!omFaccode || order.omFaccode === omFaccode) &&
          (!first || order.omOrderdate >= first) &&
          (!last || order.omOrderdate <= last) &&
          (!orderDeliverStateList?.length || orderDeliverStateList.includes(stateOf(line))) &&
          [order.omOrder, line.custOmOrder, line.omProductmodel, line.omProductname, line.omProductspecification].some(text =>
            text?.includes(keyWord),
          ),
      )
      if (asked.order === 'asc') found.sort((one, other) => one.line.omExpectedtime!.localeCompare(other.line.omExpectedtime!))
      const { list, total } = pageOf(found, asked)
      return { list: list.map(ordered => offered(ordered, user)), total }
    },
  }
}
