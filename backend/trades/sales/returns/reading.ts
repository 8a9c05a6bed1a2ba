/*
 * Answers the reading side of returns: the filtered list, one return with current quantities, a
 * new number, the warehouses that can receive it, and prints. Stored returns come from the factory
 * and are limited to those of the user. Lists and details start from the same row, which adds the
 * id of the latest approval; details then add the lines, refreshed from the order lines.
 */
import { refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import { pageOf } from '../../../records'
import type { ReturnRecord } from '../../../sales/returns'
import { printed } from '../../files'
import { inSalesUnits, orderedLines } from '../deliveries/orderedLines'
import { warehousesOf } from '../deliveries/places'
import { returnApprovals } from './approvals'

interface ReturnQuery {
  keyWord?: string
  omState?: string
  custCode?: string
  pageNo: number
  pageSize: number
}

/** Lists, details and prints of returns. */
export const reading: Trade = factory => {
  const { returns, newNumber } = factory
  const { flowOf } = returnApprovals(factory)
  // Receipt and lines are taken out, so list rows stay small and the receipt is not sent. A return
  // that was never submitted has no flow and gets an undefined approval id.
  const listRow = ({ receipt: _receipt, returnProductList: _lines, ...entry }: ReturnRecord) => ({
    ...entry,
    approvalInstanceId: flowOf(entry)?.id,
  })

  return {
    'ReturnOrder/queryReturnOrderPageList': ({ keyWord = '', omState, custCode, ...page }: ReturnQuery, { user }) => {
      // An empty state or customer does not filter, and an empty keyword is contained in any text,
      // so a query without criteria gives the user's whole list.
      const matchingReturns = returns
        .returnsOf(user)
        .filter(
          entry =>
            (!omState || entry.omState === omState) &&
            (!custCode || entry.custCode === custCode) &&
            [entry.omReturnNo, entry.custName].some(text => text.includes(keyWord)),
        )
      return pageOf(matchingReturns.map(listRow), page)
    },
    /** The id can also be the number of the return, which is all that the approval centre has. */
    'ReturnOrder/queryReturnOrderInfo': ({ id }: { id: string }, { user }) => {
      const entry = returns.find(user, id)
      if (!entry) return refuse(404, '退货单不存在')
      // Collected once before the loop, since the same order lines serve the lines of the whole
      // return.
      const allLines = orderedLines(factory, user)
      return {
        ...listRow(entry),
        returnProductList: entry.returnProductList.map(line => {
          // Lines are matched by the id of the order line. Where none is found, as for a product
          // returned without an order, the line is sent as it was stored.
          const orderLine = allLines.find(({ line: { omProductinfoid } }) => omProductinfoid === line.omProductinfoid)?.line
          if (!orderLine) return line
          // The quantities include shipments and returns since this return was written.
          const salesStockOut = inSalesUnits(orderLine, Number(orderLine.omStockout))
          // The copy leaves the stored line untouched. The return itself is passed to
          // returnedQuantity, as the check on saving does, so the page shows the figures that the
          // check works with. Both are converted to the sales unit of the order line.
          return {
            ...line,
            salesStockOut,
            sumReturnQuantity: inSalesUnits(orderLine, returns.returnedQuantity(user, orderLine, entry)),
          }
        }),
      }
    },
    'ReturnOrder/queryReturnOrderNo': () => newNumber('TH'),
    /** Ordered products return to the factory of their order, others to any warehouse. */
    'ReturnOrder/queryReturnStockList': (query: { omProductInfoIds?: string; omOrderno?: string }, { user }) => {
      // A missing list becomes one empty id here, not an empty array.
      const ids = (query.omProductInfoIds ?? '').split(',')
      const matchingLines = orderedLines(factory, user).filter(
        ({ order, line }) => order.omOrder === query.omOrderno || ids.includes(line.omProductinfoid!),
      )
      // Undefined instead of an empty list of factories means no restriction, which is how the
      // check on saving calls warehousesOf too.
      return warehousesOf(matchingLines.length ? matchingLines.map(({ order }) => order.omFaccode) : undefined)
    },
    'ReturnOrder/queryRequiredApproval': () => true,
    'ReturnOrder/queryPrinterReturnOrder/{id}/{template}': ({ id, ...query }: { id: string; isRemote?: string }, { user }) =>
      returns.find(user, id) ? printed(query) : refuse(404, '退货单不存在'),
  }
}
