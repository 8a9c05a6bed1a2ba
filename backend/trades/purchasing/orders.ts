/*
 * Lists purchase orders and their lines for buyers and suppliers, and moves them on by approval or
 * confirmation. Line lists follow one path: choose the lines by status or vendor, filter them by
 * the query, turn them into views for the user's edition, then cut the page. An order must leave
 * 'checking' for 'purchaseing' before its lines can be confirmed or offered for arrival. Batch
 * changes check the whole selection first, so they apply to all entries or to none.
 */
import { accountOf } from '../../accounts'
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import type { OrderLine } from '../../purchasing/orders'
import { timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { usesOrderUnits, hasConfirmationName, ownVendor, pageOfRows, isWithin, type Page } from './common'
import { createViews } from './views'

/**
 * Filters of the line lists. A missing or empty filter does not restrict the result.
 */
interface LineQuery extends Page {
  status?: string
  confirm?: string
  segment3?: string
  purchaseType?: string
  searchKey?: string
  orderNo?: string
  vendorCode?: string
  vendorCodeList?: string[]
  orderDateRangeList?: [string, string]
  planArrivalDateRangeList?: [string, string]
}

/** Purchase orders, for buyers and suppliers. */
export const orders: Trade = factory => {
  const { orders: all, arrivals } = factory.purchases
  const views = createViews(factory.purchases)

  // Keeps the lines that pass all given filters. The search text may be part of the order number,
  // the material number or the model name, and upper and lower case must match.
  function filterLines({ searchKey = '', ...query }: LineQuery, lines: OrderLine[]) {
    // The purchase type wins if the query has both fields. Either one is compared with segment3 of
    // the order.
    const type = query.purchaseType || query.segment3
    return lines.filter(
      line =>
        (!type || line.order.segment3 === type) &&
        (!query.status || line.order.status === query.status) &&
        (!query.confirm || line.confirm === query.confirm) &&
        (!query.orderNo || line.order.orderNo === query.orderNo) &&
        (!query.vendorCode || line.order.vendorCode === query.vendorCode) &&
        (!query.vendorCodeList?.length || query.vendorCodeList.includes(line.order.vendorCode)) &&
        isWithin(line.order.orderDate, query.orderDateRangeList) &&
        isWithin(line.planArrivalDate, query.planArrivalDateRangeList) &&
        [line.order.orderNo, line.materialNo, materialOf(line.materialNo)!.modelName].some(text => text.includes(searchKey)),
    )
  }
  const lineViews = (lines: OrderLine[], user: Person) =>
    lines.map(line => ({
      ...views.orderLine(line, usesOrderUnits(user)),
      ...(!hasConfirmationName(user) && { confirmName: undefined }),
    }))
  // Leaves out orders that are still drafts or wait for approval, so that neither arrivals nor
  // suppliers get their lines.
  const placedLines = () => views.lines().filter(({ order }) => !['newing', 'checking'].includes(order.status))

  return {
    'purchaseOrder/getDetailListByArrival': (query: LineQuery, { user }) => {
      // A line can be chosen for an arrival while its order is 'purchaseing' and some of its
      // quantity is open. Once nothing is open, it drops out of the list.
      const openLines = placedLines().filter(line => line.order.status === 'purchaseing' && arrivals.openOf(line) > 0)
      // Most editions only return the ordered and the arrived quantity, not the open one.
      const missingFields = !usesOrderUnits(user) && { syQty: undefined }
      const rows = lineViews(filterLines(query, openLines), user).map(line => ({ ...line, ...missingFields }))
      return pageOfRows(rows, query)
    },

    'basic/getNewDate': () => timeText(),
    'purchaseOrderDetail/purchugGetList': (query: LineQuery, { user }) => {
      const { list, total } = pageOfRows(lineViews(filterLines(query, views.lines()), user), query)
      // Only arvelin gets the total as a plain number. For other editions it is nested, so 25 rows
      // give { total: { total: 25 } }.
      return { list, total: accountOf(user).account === 'arvelin' ? total : { total } }
    },
    // The service ignores the purchase type.
    'purchaseOrderDetail/vendorQueryOrder': (query: LineQuery, { user }) => {
      const ownLines = placedLines().filter(({ order }) => order.vendorCode === ownVendor.vendorCode)
      return pageOfRows(lineViews(filterLines({ ...query, segment3: undefined }, ownLines), user), query)
    },
    'purchaseOrderDetail/batchConfirm': (keys: { detailId: string; orderNo: string }[]) => {
      // An unknown id gives undefined here. The check below refuses it, because its missing status
      // differs from 'purchaseing'.
      const selectedLines = keys.map(({ detailId }) => views.lines().find(({ id }) => id === detailId))
      // One line that is already confirmed or has another order status refuses the whole batch, as
      // does an empty selection.
      if (!selectedLines.length || selectedLines.some(line => line?.order.status !== 'purchaseing' || line.confirm !== 'N'))
        return refuse(400, '订单行状态已变化，请刷新')
      for (const line of selectedLines) line!.confirm = 'Y'
      return succeed(`已确认${selectedLines.length}条订单`)
    },

    'purchaseOrder/getList': (query: LineQuery) => {
      const { status, segment3, orderDateRangeList, searchKey = '' } = query
      // Here the search text is only compared with the order number, unlike in the line lists.
      const matchingOrders = all.filter(
        order =>
          (!status || order.status === status) &&
          (!segment3 || order.segment3 === segment3) &&
          isWithin(order.orderDate, orderDateRangeList) &&
          order.orderNo.includes(searchKey),
      )
      return pageOfRows(matchingOrders.map(views.order), query)
    },
    // Goods receipts refer to orders that do not exist here. They get the first order.
    'purchaseOrder/{id}': ({ id }: { id: string }) => views.order(all.find(order => order.id === id) ?? all[0]),
    'purchaseOrder/batchAgreeToPurchase': (keys: { id: string }[]) => {
      const selectedOrders = keys.map(({ id }) => all.find(order => order.id === id))
      // Only orders in 'checking' can be approved. An unknown id has no status and is refused as
      // well, so the assertion in the loop holds.
      if (!selectedOrders.length || selectedOrders.some(order => order?.status !== 'checking'))
        return refuse(400, '订单状态已变化，请刷新')
      for (const order of selectedOrders) order!.status = 'purchaseing'
      return succeed(`已同意${selectedOrders.length}张采购订单`)
    },
    'purchasePower/havePermission/{userId}': () => ({ purchaseOrderApprove: true }),
  }
}
