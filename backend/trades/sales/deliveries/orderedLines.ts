/*
 * Flattens a user's orders into pairs of an order and one of its lines, and offers them as choices
 * for a delivery or return. A request filters the pairs, sorts them if asked, cuts out a page and
 * only then builds the rows, which need further lookups of stock places and returns. Order lines
 * count in main units while the rows show sales units, so quantities pass through inSalesUnits.
 * Other modules use orderedLines to find the order behind a line.
 */
import type { SalesOrderLine } from '@/business/sales/records'
import { refuse } from '../../../answers'
import type { Factory, Trade, UserCall } from '../../../factory'
import type { Person } from '../../../people'
import { pageOf } from '../../../records'
import type { OrderRecord } from '../../../sales'
import { placeFields } from '../../../warehouse/places'
import { round } from '../../../warehouse/quantities'

interface LineQuery {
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
/**
 * The order is kept beside its line because customer, currency and date are only on the order.
 */
interface OrderedLine {
  order: OrderRecord
  line: SalesOrderLine
}

/** Whether an order is approved, which includes orders in production. */
export const isApproved = ({ omState }: OrderRecord) => ['1', '4'].includes(omState)

/** All order lines of the user. */
export const orderedLines = ({ sales }: Factory, user: Person): OrderedLine[] =>
  sales.ordersOf(user).flatMap(order => order.omProductInfoList.map(line => ({ order, line })))

/** Converts main units to the sales unit of a line. */
export const inSalesUnits = ({ meteringCoefficient }: SalesOrderLine, quantity: number) =>
  round(quantity / (Number(meteringCoefficient) || 1))

/** Order lines to choose from for a delivery or return. */
export const lineChoices: Trade = factory => {
  const { deliveries, returns } = factory

  function choiceView({ order, line }: OrderedLine, user: Person) {
    const { omFaccode, omFacname, omSettlcurrency, omSettlcurrencycn, omOrder, omOrderdate } = order
    // Without a usual stock record the place stays empty, and the warehouse fields below become
    // null.
    const place = placeFields(deliveries.usualRecord(line.omProductmodel) ?? {})
    // With a coefficient of 12, 120 ordered and 36 shipped main units show as 10 and 3, which
    // leaves 7 in notStockout. A missing or zero coefficient counts as 1.
    const quantity = inSalesUnits(line, Number(line.omQuantity))
    const salesStockOut = inSalesUnits(line, Number(line.omStockout))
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
      salesStockReturnNum: inSalesUnits(line, returns.returnedQuantity(user, line)) || null,
      omReturnQuantity: null,
    }
  }

  return {
    'DeliverOrder/queryDeliverDetailList': (query: LineQuery, { user }: UserCall) => {
      // An empty search text matches any line that has at least one of the searched texts.
      const { custCode, keyWord = '', omFaccode, orderStartTime: startDate, orderEndTime: endDate, orderDeliverStateList } = query
      if (!custCode) return refuse(400, '请先选择客户')
      // Of 100 ordered, 100 open means unDeliver, 40 open delivering, and 0 or less delivered.
      // This runs only when the request filters by state.
      const stateOf = (line: SalesOrderLine) => {
        const openQuantity = deliveries.openQuantity(user, line)
        return openQuantity <= 0 ? 'delivered' : openQuantity < Number(line.omQuantity) ? 'delivering' : 'unDeliver'
      }
      // Both date bounds are inclusive and compared as texts, so they must have the same format as
      // the order date.
      const matchingLines = orderedLines(factory, user).filter(
        ({ order, line }) =>
          order.custCode === custCode &&
          isApproved(order) &&
          (!omFaccode || order.omFaccode === omFaccode) &&
          (!startDate || order.omOrderdate >= startDate) &&
          (!endDate || order.omOrderdate <= endDate) &&
          (!orderDeliverStateList?.length || orderDeliverStateList.includes(stateOf(line))) &&
          [order.omOrder, line.custOmOrder, line.omProductmodel, line.omProductname, line.omProductspecification].some(text =>
            text?.includes(keyWord),
          ),
      )
      // The filter made a new array, so sorting leaves the orders as they are. It has to come
      // before paging, or only the rows within a page would be in order. Each matching line needs
      // an expected time here.
      if (query.order === 'asc')
        matchingLines.sort((one, other) => one.line.omExpectedtime!.localeCompare(other.line.omExpectedtime!))
      const { list, total } = pageOf(matchingLines, query)
      return { list: list.map(ordered => choiceView(ordered, user)), total }
    },
  }
}
