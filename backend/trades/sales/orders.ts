import type { Factory, Trade } from '../../factory'
import { pageOf } from '../../records'
import type { OrderRecord } from '../../sales'
import { currencyOf, customerOf } from '../../sales/customers'
import { stockOf } from './products'

interface OrderQuery {
  keyWord?: string
  omState?: string
  custCode?: string
  orderStartTime?: string
  orderEndTime?: string
  pageNo: number
  pageSize: number
}

const listRow = ({ omProductInfoList: _lines, files: _files, contractFiles: _contract, ...order }: OrderRecord) => order

/** An order with its lines, and the stock of each product in the factory of the order. */
export const wholeOrder = (factory: Factory, order: OrderRecord) => {
  // 0 can also mean that the decimal places are not set. Only the record of the currency tells the two apart.
  const { unitDecimal, moneyDecimal } = currencyOf(order.omSettlcurrency)
  return {
    ...listRow(order),
    enableCreditLimit: customerOf(order.custCode)?.enableCreditLimit,
    unitDecimal,
    moneyDecimal,
    omProductInfoList: order.omProductInfoList.map(line => ({
      ...line,
      ...stockOf(factory, line.omProductmodel, order.omFaccode),
    })),
    orderPagination: {},
  }
}

/** Lists and details of sales orders. */
export const orders: Trade = factory => ({
  'Order/queryOrderList': ({ keyWord = '', omState, custCode, ...query }: OrderQuery, { user }) => {
    const { orderStartTime: startDate, orderEndTime: endDate } = query
    const matchingOrders = factory.sales
      .ordersOf(user)
      .filter(
        order =>
          (!omState || order.omState === omState) &&
          (!custCode || order.custCode === custCode) &&
          (!startDate || order.omOrderdate >= startDate) &&
          (!endDate || order.omOrderdate <= endDate) &&
          [order.omOrder, order.custName, order.custAbbr ?? ''].some(text => text.includes(keyWord)),
      )
    return pageOf(matchingOrders.map(listRow), query)
  },
  'Order/queryOrderDetail': ({ orderId }: { orderId: string }, { user }) => {
    const order = factory.sales.find(user, orderId)
    return order && wholeOrder(factory, order)
  },
  'Order/queryEnclosureList/{id}': ({ id }: { id: string }, { user }) => factory.sales.find(user, id)?.files,
  'Order/queryContractEnclosureList/{id}': ({ id }: { id: string }, { user }) => factory.sales.find(user, id)?.contractFiles,
})
