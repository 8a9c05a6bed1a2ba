/*
 * Works out which sales order lines still have goods to ship and returns them one by one or
 * grouped. The handler first has openLines turn the user's orders into rows with a quantity left
 * to ship, then narrows these by order, product and keyword. A query for one order or product gets
 * the rows themselves. Other queries get one row per order or product, built by combineRows. The
 * figures are computed from the orders and the stock on each request, and nothing is stored.
 */
import type { ShortageRow } from '@/business/sales/records'
import type { Factory, Trade, UserCall } from '../../factory'
import type { Person } from '../../people'
import { pageOf } from '../../records'
import type { OrderRecord } from '../../sales'
import { sumOf } from '../../warehouse/quantities'
import { isApproved } from './deliveries/orderedLines'
import { stockOf } from './products'

interface ShortageQuery {
  /** "0" by product, "1" by order. */
  queryType: string
  /** A product code lists all shortages of the product. Without product and order, shortages are grouped. */
  omProductmodel?: string
  omOrder?: string
  keyWord?: string
  custCode?: string
  orderStartTime?: string
  orderEndTime?: string
  pageNo: number
  pageSize: number
}

/** Order lines that have not been fully shipped, of approved orders and orders in production. */
function openLines(
  factory: Factory,
  user: Person,
  { custCode, orderStartTime: startDate, orderEndTime: endDate }: ShortageQuery,
) {
  const rowsOf = (order: OrderRecord) =>
    order.omProductInfoList.map((line): ShortageRow => {
      // A line without omStockout counts as not shipped. With 10 ordered and 4 shipped, 6 remain
      // and the row is kept; with 10 shipped, 0 remain and the filter below drops it.
      const [quantity, shipped] = [Number(line.omQuantity), Number(line.omStockout ?? 0)]
      return {
        id: line.omProductinfoid,
        omOrder: order.omOrder,
        omProductmodel: line.omProductmodel,
        omProductname: line.omProductname,
        custName: order.custName,
        omOrderdate: order.omOrderdate,
        omContracttime: order.omContracttime,
        omUnit: line.unitName,
        quantity,
        omStockoutAll: shipped,
        unShipStock: sumOf([quantity, -shipped], part => part),
        stockQuantity: stockOf(factory, line.omProductmodel).inventoryQuantity || null,
        createdBy: order.createdBy,
        omMerchandiser: order.omMerchandisercn,
      }
    })
  // Both date bounds are inclusive, and a filter that was not sent does not restrict the orders.
  return factory.sales
    .ordersOf(user)
    .filter(
      order =>
        isApproved(order) &&
        (!custCode || order.custCode === custCode) &&
        (!startDate || order.omOrderdate >= startDate) &&
        (!endDate || order.omOrderdate <= endDate),
    )
    .flatMap(order => rowsOf(order).filter(({ unShipStock }) => Number(unShipStock) > 0))
}

/** Combines the rows of one order or product. Quantities in different units are not summed. */
function combineRows(rows: ShortageRow[], commonFields: (keyof ShortageRow)[]): ShortageRow {
  // The list must not be empty, as the unit of the first row is read below. The handler takes its
  // keys from existing rows, so a group has at least one.
  const [firstRow] = rows
  const totalOf = (field: 'quantity' | 'omStockoutAll' | 'unShipStock') =>
    rows.every(({ omUnit }) => omUnit === firstRow.omUnit) ? sumOf(rows, row => row[field]) : null
  // The common fields come from the first row alone, so the id of a group is the id of its first
  // line.
  return {
    ...Object.fromEntries(commonFields.map(field => [field, firstRow[field]])),
    quantity: totalOf('quantity'),
    omStockoutAll: totalOf('omStockoutAll'),
    unShipStock: totalOf('unShipStock'),
  }
}

export const shortages: Trade = factory => ({
  'Order/queryShortageAnalysis': (query: ShortageQuery, { user }: UserCall) => {
    const { queryType, keyWord = '' } = query
    const matchingLines = openLines(factory, user, query).filter(
      row =>
        (!query.omOrder || row.omOrder === query.omOrder) &&
        (!query.omProductmodel || row.omProductmodel === query.omProductmodel) &&
        [row.omOrder, row.omProductmodel, row.omProductname, row.custName].some(text => text!.includes(keyWord)),
    )
    if (query.omOrder || query.omProductmodel) return pageOf(matchingLines, query)
    // The conversion accepts the number 1 as well as the text. Any other value groups by product.
    const isByOrder = String(queryType) === '1'
    const keyOf = ({ omOrder, omProductmodel }: ShortageRow) => (isByOrder ? omOrder : omProductmodel)
    // A Set keeps the order of insertion, so groups appear in the order of their first matching
    // line.
    const keys = [...new Set(matchingLines.map(keyOf))]
    const commonFields: (keyof ShortageRow)[] = isByOrder
      ? ['id', 'omOrder', 'custName', 'omOrderdate', 'omContracttime', 'createdBy', 'omMerchandiser']
      : ['id', 'omProductmodel', 'omProductname', 'omUnit', 'stockQuantity']
    return pageOf(
      keys.map(key =>
        combineRows(
          matchingLines.filter(row => keyOf(row) === key),
          commonFields,
        ),
      ),
      query,
    )
  },
})
