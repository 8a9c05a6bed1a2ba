import type { Factory, Trade } from '../../factory'
import { pageOf } from '../../records'
import type { KeptOrder } from '../../sales'
import { currencyOf, customerOf } from '../../sales/customers'
import { stockOf } from './products'

interface OrderQuestion {
  keyWord?: string
  omState?: string
  custCode?: string
  orderStartTime?: string
  orderEndTime?: string
  pageNo: number
  pageSize: number
}

const listed = ({ omProductInfoList: _lines, files: _files, contractFiles: _contract, ...order }: KeptOrder) => order

/** An order with its lines, and what its factory has in stock of each. */
export const wholeOrder = (factory: Factory, order: KeptOrder) => {
  // Also 0 where nobody has set them: only the currency tells that apart.
  const { unitDecimal, moneyDecimal } = currencyOf(order.omSettlcurrency)
  return {
    ...listed(order),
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

/** The orders as they are read. */
export const orders: Trade = factory => ({
  'Order/queryOrderList': ({ keyWord = '', omState, custCode, ...asked }: OrderQuestion, { user }) => {
    const { orderStartTime: first, orderEndTime: last } = asked
    const found = factory.sales
      .ordersOf(user)
      .filter(
        order =>
          (!omState || order.omState === omState) &&
          (!custCode || order.custCode === custCode) &&
          (!first || order.omOrderdate >= first) &&
          (!last || order.omOrderdate <= last) &&
          [order.omOrder, order.custName, order.custAbbr ?? ''].some(text => text.includes(keyWord)),
      )
    return pageOf(found.map(listed), asked)
  },
  'Order/queryOrderDetail': ({ orderId }: { orderId: string }, { user }) => {
    const order = factory.sales.find(user, orderId)
    return order && wholeOrder(factory, order)
  },
  'Order/queryEnclosureList/{id}': ({ id }: { id: string }, { user }) => factory.sales.find(user, id)?.files,
  'Order/queryContractEnclosureList/{id}': ({ id }: { id: string }, { user }) => factory.sales.find(user, id)?.contractFiles,
})
