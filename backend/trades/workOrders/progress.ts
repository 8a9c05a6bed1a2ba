/*
 * Calculates how far sales orders are produced and delivered, on each request and without storing
 * anything. Production comes from the good pieces of the work orders linked to a sales line,
 * delivery from the sales order as the user can find it. Lines are summarised by lineView, and
 * orderView combines the lines of one order. The three handlers lead from orders to their lines
 * and on to the work orders of a line.
 */
import type { SalesOrder, SalesOrderLine } from '@/business/workOrders/records'
import type { PageRequest } from '@/kit/pagedList'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import { pageOf, timeText } from '../../records'
import type { SalesLine } from '../../sales'
import { sumOf } from '../../warehouse/quantities'
import { orderViews } from './views'

/** Code that identifies a sales line without its order. */
const codeOf = ({ omOrder, omProductindex }: SalesLine) => `${omOrder}-${omProductindex}`
/**
 * Converts packages into pieces, the unit of the work orders: 4 packages of 10 are 40.
 */
const piecesOf = ({ omQuantity, packageAmount }: SalesLine) => omQuantity * packageAmount

/** Progress of sales orders. */
export const salesProgress: Trade = factory => {
  const { salesLines, sales, workOrders } = factory
  const { orderRow } = orderViews(factory)
  // Compares by identity, so a work order must hold the very object from salesLines; a copy with
  // equal fields would not be found.
  const ordersFor = (line: SalesLine) => workOrders.orders.filter(({ salesLine }) => salesLine === line)

  /** Delivered quantity of a line, in main units and not in packages. */
  function deliveredOf({ omOrder, omProductindex }: SalesLine, user: Person) {
    // An order that is not found for this user, or one without this line, counts as nothing
    // delivered.
    const lines = sales.find(user, omOrder)?.omProductInfoList
    return Number(lines?.find(entry => entry.omProductindex === omProductindex)?.omStockout ?? 0)
  }
  function deliveryOf(line: SalesLine, user: Person) {
    const deliveredQuantity = deliveredOf(line, user)
    // For a line of 40 pieces, 0 means not delivered, 15 partly delivered and 40 or more
    // completely delivered.
    if (!deliveredQuantity) return '未发货'
    return deliveredQuantity < piecesOf(line) ? '发货进行中' : '已完成发货'
  }

  function lineView(line: SalesLine, user: Person): SalesOrderLine {
    const orders = ordersFor(line)
    // Only the last step counts, as pieces from earlier steps are not finished yet. Each order
    // needs at least one step here.
    const finishedQuantity = sumOf(orders, ({ steps }) => workOrders.reports.goodOf(steps.at(-1)!))
    // Weighted by quantity and not averaged over the orders: 25 good pieces in orders of 40 and 60
    // give 0.25, shown as 25 percent.
    const share = finishedQuantity / sumOf(orders, ({ quantity }) => quantity)
    return {
      omProductindex: codeOf(line),
      omProductname: line.omProductname,
      omProductmodel: line.omProductmodel,
      omStateCn: share >= 1 ? '已完成' : '进行中',
      orderDeliverStateName: deliveryOf(line, user),
      imgUrlForApp: line.omProductmodel === 'M-3002' ? 'product.png' : '',
      completePercent: Number((100 * share).toFixed(2)),
      omQuantity: piecesOf(line),
    }
  }

  function orderView(omOrder: string, user: Person): SalesOrder {
    const { createdBy, omContracttime = '' } = sales.find(user, omOrder) ?? {}
    const lines = salesLines.filter(line => line.omOrder === omOrder)
    const deliveredQuantity = sumOf(lines, line => deliveredOf(line, user))
    // One unfinished line keeps the whole order in progress. The contract date is compared as text
    // with today's date, so an order due today is not overdue yet.
    return {
      omOrder,
      omStateCn: lines.every(line => lineView(line, user).omStateCn === '已完成') ? '已完成' : '进行中',
      productQuantity: sumOf(lines, piecesOf),
      omStockoutAll: deliveredQuantity,
      omDeliverQuantity: deliveredQuantity,
      createdByName: createdBy,
      omContracttime,
      overDueSituationcn: omContracttime < timeText().slice(0, 10) ? '逾期' : '正常',
    }
  }

  return {
    'kzrWmOrderProcess/queryOrderPage': ({ keyword = '', ...page }: { keyword?: string } & PageRequest, { user }) => {
      // An order with several lines appears in salesLines several times; the set leaves one row
      // for each, in the sequence of first appearance.
      const numbers = [...new Set(salesLines.map(({ omOrder }) => omOrder))]
      return pageOf(
        numbers.map(number => orderView(number, user)).filter(({ omOrder }) => omOrder.includes(keyword)),
        page,
      )
    },
    'kzrWmOrderProcess/queryOrderLinePage': ({ omOrderExact, ...page }: { omOrderExact: string } & PageRequest, { user }) => {
      const lines = salesLines.filter(({ omOrder }) => omOrder === omOrderExact)
      return pageOf(
        lines.map(line => lineView(line, user)),
        page,
      )
    },
    /** The work orders for a line. */
    'kzrWmOrderProcess/queryProgressPage': ({ orderLine, ...page }: { orderLine: string } & PageRequest, { user }) => {
      // The line code is the one that lineView returned as omProductindex. An unknown code gives
      // an empty page, not a refusal.
      const line = salesLines.find(entry => codeOf(entry) === orderLine)
      return pageOf(line ? ordersFor(line).map(order => orderRow(order, user)) : [], page)
    },
  }
}
