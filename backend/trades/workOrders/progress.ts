import dayjs from 'dayjs'
import type { SalesOrder, SalesOrderLine } from '@/business/workOrders/records'
import type { PageAsked } from '@/kit/pagedList'
import type { Trade } from '../../factory'
import { colleaguesOf } from '../../people'
import { pageOf } from '../../records'
import type { SalesLine } from '../../sales'
import { sumOf } from '../../warehouse/quantities'
import { orderViews } from './views'

/** Here a line is known by itself, without its order. */
const codeOf = ({ omOrder, omProductindex }: SalesLine) => `${omOrder}-${omProductindex}`
const piecesOf = ({ omQuantity, packageAmount }: SalesLine) => omQuantity * packageAmount
const deliveryOf = (line: SalesLine) => {
  if (!line.delivered) return '未发货'
  return line.delivered < piecesOf(line) ? '发货进行中' : '已完成发货'
}

/** How far the orders of customers have come. */
export const salesProgress: Trade = factory => {
  const { salesLines, workOrders, people } = factory
  const { listedOrder } = orderViews(factory)
  const ordersFor = (line: SalesLine) => workOrders.orders.filter(({ salesLine }) => salesLine === line)

  function lineView(line: SalesLine): SalesOrderLine {
    const orders = ordersFor(line)
    const made = sumOf(orders, ({ steps }) => workOrders.reports.goodOf(steps.at(-1)!))
    const share = made / sumOf(orders, ({ wanted }) => wanted)
    return {
      omProductindex: codeOf(line),
      omProductname: line.omProductname,
      omProductmodel: line.omProductmodel,
      omStateCn: share >= 1 ? '已完成' : '进行中',
      orderDeliverStateName: deliveryOf(line),
      imgUrlForApp: line.omProductmodel === 'M-3002' ? 'product.png' : '',
      completePercent: Number((100 * share).toFixed(2)),
      omQuantity: piecesOf(line),
    }
  }

  function orderView(omOrder: string, at: number): SalesOrder {
    const lines = salesLines.filter(line => line.omOrder === omOrder)
    return {
      omOrder,
      omStateCn: lines.every(line => lineView(line).omStateCn === '已完成') ? '已完成' : '进行中',
      productQuantity: sumOf(lines, piecesOf),
      omStockoutAll: sumOf(lines, ({ delivered }) => delivered),
      omDeliverQuantity: sumOf(lines, ({ delivered }) => delivered),
      createdByName: colleaguesOf(people).at(-1)!.realName,
      omContracttime: dayjs()
        .add(at ? -2 : 12, 'day')
        .format('YYYY-MM-DD'),
      overDueSituationcn: at ? '逾期' : '正常',
    }
  }

  return {
    'kzrWmOrderProcess/queryOrderPage': ({ keyword = '', ...page }: { keyword?: string } & PageAsked) => {
      const numbers = [...new Set(salesLines.map(({ omOrder }) => omOrder))]
      return pageOf(
        numbers.map(orderView).filter(({ omOrder }) => omOrder.includes(keyword)),
        page,
      )
    },
    'kzrWmOrderProcess/queryOrderLinePage': ({ omOrderExact, ...page }: { omOrderExact: string } & PageAsked) =>
      pageOf(salesLines.filter(({ omOrder }) => omOrder === omOrderExact).map(lineView), page),
    /** The work orders for a line. */
    'kzrWmOrderProcess/queryProgressPage': ({ orderLine, ...page }: { orderLine: string } & PageAsked, { user }) => {
      const line = salesLines.find(known => codeOf(known) === orderLine)
      return pageOf(line ? ordersFor(line).map(order => listedOrder(order, user)) : [], page)
    },
  }
}
