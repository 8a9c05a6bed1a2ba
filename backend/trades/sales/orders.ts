import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import type { KeptOrder } from '../../sales'
import { customerOf, placesOf } from '../../sales/customers'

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

/** An order with its lines. */
export const wholeOrder = (order: KeptOrder) => {
  const { price: unitDecimal, money: moneyDecimal } = placesOf(order.omSettlcurrency)
  return {
    ...listed(order),
    enableCreditLimit: customerOf(order.custCode)?.enableCreditLimit,
    unitDecimal,
    moneyDecimal,
    omProductInfoList: order.omProductInfoList,
    orderPagination: {},
  }
}

/** The orders as they are read. */
export const orders: Trade = ({ sales }) => ({
  'Order/queryOrderList': ({ keyWord = '', omState, custCode, ...asked }: OrderQuestion, { user }) => {
    const { orderStartTime: first, orderEndTime: last } = asked
    const found = sales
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
    const order = sales.find(user, orderId)
    return order && wholeOrder(order)
  },
  'Order/queryEnclosureList/{id}': ({ id }: { id: string }, { user }) => sales.find(user, id)?.files,
  'Order/queryContractEnclosureList/{id}': ({ id }: { id: string }, { user }) => sales.find(user, id)?.contractFiles,
})
