import { refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import { pageOf } from '../../../records'
import type { KeptReturn } from '../../../sales/returns'
import { printed } from '../../files'
import { inSale, orderedLines } from '../deliveries/orderedLines'
import { warehousesOf } from '../deliveries/places'
import { returnApprovals } from './approvals'

interface ReturnQuestion {
  keyWord?: string
  omState?: string
  custCode?: string
  pageNo: number
  pageSize: number
}

/** Returns as they are read and printed. */
export const reading: Trade = factory => {
  const { returns, newNumber } = factory
  const { flowOf } = returnApprovals(factory)
  const listed = ({ receipt: _receipt, returnProductList: _lines, ...entry }: KeptReturn) => ({
    ...entry,
    approvalInstanceId: flowOf(entry)?.id,
  })

  return {
    'ReturnOrder/queryReturnOrderPageList': ({ keyWord = '', omState, custCode, ...page }: ReturnQuestion, { user }) => {
      const found = returns
        .returnsOf(user)
        .filter(
          entry =>
            (!omState || entry.omState === omState) &&
            (!custCode || entry.custCode === custCode) &&
            [entry.omReturnNo, entry.custName].some(text => text.includes(keyWord)),
        )
      return pageOf(found.map(listed), page)
    },
    /** By its id; who comes from the approval centre knows only its number. */
    'ReturnOrder/queryReturnOrderInfo': ({ id }: { id: string }, { user }) => {
      const entry = returns.find(user, id)
      if (!entry) return refuse(404, '退货单不存在')
      const ordered = orderedLines(factory, user)
      return {
        ...listed(entry),
        returnProductList: entry.returnProductList.map(line => {
          const known = ordered.find(({ line: { omProductinfoid } }) => omProductinfoid === line.omProductinfoid)?.line
          if (!known) return line
          // What has left and come back since it was written counts too.
          const salesStockOut = inSale(known, Number(known.omStockout))
          return { ...line, salesStockOut, sumReturnQuantity: inSale(known, returns.returned(user, known, entry)) }
        }),
      }
    },
    'ReturnOrder/queryReturnOrderNo': () => newNumber('TH'),
    /** Orders get back what they sent from; what nobody has ordered may go anywhere. */
    'ReturnOrder/queryReturnStockList': (asked: { omProductInfoIds?: string; omOrderno?: string }, { user }) => {
      const ids = (asked.omProductInfoIds ?? '').split(',')
      const found = orderedLines(factory, user).filter(
        ({ order, line }) => order.omOrder === asked.omOrderno || ids.includes(line.omProductinfoid!),
      )
      return warehousesOf(found.length ? found.map(({ order }) => order.omFaccode) : undefined)
    },
    'ReturnOrder/queryRequiredApproval': () => true,
    'ReturnOrder/queryPrinterReturnOrder/{id}/{template}': ({ id, ...asked }: { id: string; isRemote?: string }, { user }) =>
      returns.find(user, id) ? printed(asked) : refuse(404, '退货单不存在'),
  }
}
