import { accountOf } from '../../accounts'
import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import type { OrderLine } from '../../purchasing/orders'
import { timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { countsInOrderUnits, namesConfirmation, ownVendor, pageOfRows, within, type Page } from './asked'
import { createViews } from './views'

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

/** What was ordered, as the buyers see it and as the suppliers do. */
export const orders: Trade = factory => {
  const { orders: all, arrivals } = factory.purchases
  const views = createViews(factory.purchases)

  function linesFor({ searchKey = '', ...query }: LineQuery, lines: OrderLine[]) {
    const type = query.purchaseType || query.segment3
    return lines.filter(
      line =>
        (!type || line.order.segment3 === type) &&
        (!query.status || line.order.status === query.status) &&
        (!query.confirm || line.confirm === query.confirm) &&
        (!query.orderNo || line.order.orderNo === query.orderNo) &&
        (!query.vendorCode || line.order.vendorCode === query.vendorCode) &&
        (!query.vendorCodeList?.length || query.vendorCodeList.includes(line.order.vendorCode)) &&
        within(line.order.orderDate, query.orderDateRangeList) &&
        within(line.planArrivalDate, query.planArrivalDateRangeList) &&
        [line.order.orderNo, line.materialNo, materialOf(line.materialNo)!.modelName].some(text => text.includes(searchKey)),
    )
  }
  const shownLines = (lines: OrderLine[], user: Person) =>
    lines.map(line => ({
      ...views.orderLine(line, countsInOrderUnits(user)),
      ...(!namesConfirmation(user) && { confirmName: undefined }),
    }))
  const placed = () => views.lines().filter(({ order }) => !['newing', 'checking'].includes(order.status))

  return {
    'purchaseOrder/getDetailListByArrival': (query: LineQuery, { user }) => {
      const open = placed().filter(line => line.order.status === 'purchaseing' && arrivals.openOf(line) > 0)
      // In most editions, it only says how much was ordered, and how much of it has come.
      const unsaid = !countsInOrderUnits(user) && { syQty: undefined }
      const offered = shownLines(linesFor(query, open), user).map(line => ({ ...line, ...unsaid }))
      return pageOfRows(offered, query)
    },

    'basic/getNewDate': () => timeText(),
    'purchaseOrderDetail/purchugGetList': (query: LineQuery, { user }) => {
      const { list, total } = pageOfRows(shownLines(linesFor(query, views.lines()), user), query)
      return { list, total: accountOf(user).account === 'arvelin' ? total : { total } }
    },
    // It does not look at the purchase type.
    'purchaseOrderDetail/vendorQueryOrder': (query: LineQuery, { user }) => {
      const own = placed().filter(({ order }) => order.vendorCode === ownVendor.vendorCode)
      return pageOfRows(shownLines(linesFor({ ...query, segment3: undefined }, own), user), query)
    },
    'purchaseOrderDetail/batchConfirm': (sent: { detailId: string; orderNo: string }[]) => {
      const found = sent.map(({ detailId }) => views.lines().find(({ id }) => id === detailId))
      if (!found.length || found.some(line => line?.order.status !== 'purchaseing' || line.confirm !== 'N'))
        return refuse(400, '订单行状态已变化，请刷新')
      for (const line of found) line!.confirm = 'Y'
      return done(`已确认${found.length}条订单`)
    },

    'purchaseOrder/getList': (query: LineQuery) => {
      const { status, segment3, orderDateRangeList, searchKey = '' } = query
      const found = all.filter(
        order =>
          (!status || order.status === status) &&
          (!segment3 || order.segment3 === segment3) &&
          within(order.orderDate, orderDateRangeList) &&
          order.orderNo.includes(searchKey),
      )
      return pageOfRows(found.map(views.order), query)
    },
    // The receipts of a delivery name an order of their own.
    'purchaseOrder/{id}': ({ id }: { id: string }) => views.order(all.find(order => order.id === id) ?? all[0]),
    'purchaseOrder/batchAgreeToPurchase': (sent: { id: string }[]) => {
      const found = sent.map(({ id }) => all.find(order => order.id === id))
      if (!found.length || found.some(order => order?.status !== 'checking')) return refuse(400, '订单状态已变化，请刷新')
      for (const order of found) order!.status = 'purchaseing'
      return done(`已同意${found.length}张采购订单`)
    },
    'purchasePower/havePermission/{userId}': () => ({ purchaseOrderApprove: true }),
  }
}
