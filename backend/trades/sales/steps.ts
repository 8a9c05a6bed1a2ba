/*
 * Returns stored orders to draft, deletes them, copies them and replaces their files. Three of the
 * actions receive their order from orderHandler, while copying looks it up by the sent orderId.
 * The checks come before the first write, so a refused action leaves the order as it was.
 */
import type { OrderFile } from '@/business/sales/records'
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { timeText } from '../../records'
import type { OrderRecord } from '../../sales'
import { salesRulesOf } from '../../sales/salesRules'
import { orderApprovals } from './orderApprovals'
import { createChecks, orderHandler } from './orderChecks'

interface FilesBody {
  id: string
  enclosureCrFormList: OrderFile[]
  contractEnclosureList: OrderFile[]
}

/** Actions on stored orders: return to draft, delete, copy, and change files. */
export const steps: Trade = factory => {
  const { deliveries, newId, newNumber, sales } = factory
  const approvals = orderApprovals(factory)
  const { filesFault } = createChecks(factory)

  return {
    'Order/returnOrder/{id}': orderHandler(factory, (order, _sent, user) => {
      if (order.omState === '0') return refuse(400, '订单已是草稿')
      // Only the text 'false' limits the return to the creator of the order.
      if (order.crossUserPermission === 'false' && order.createdBy !== user.realName)
        return refuse(400, '不是本人创建的订单不能进行回退操作！')
      // A missing omStockout converts to NaN, which is falsy, so such a line does not block the
      // return.
      if (order.omProductInfoList.some(({ omStockout }) => Number(omStockout))) return refuse(400, '订单已有发货，不能回退')
      // A line ordered as 10 with only 7 still open has 3 on delivery notes, which blocks the
      // return even before goods are shipped.
      if (order.omProductInfoList.some(line => deliveries.openQuantity(user, line) < Number(line.omQuantity)))
        return refuse(400, '订单已有发货单，不能回退')
      approvals.withdraw(order)
      sales.setState(order, '0')
      return succeed('回退成功')
    }),
    'Order/delete/{id}': orderHandler(factory, (order, _sent, user) => {
      if (order.omState !== '0') return refuse(400, '只能删除草稿')
      const orders = sales.ordersOf(user)
      // The list is changed in place and must hold this very object: an index of -1 would make
      // splice remove the last order.
      orders.splice(orders.indexOf(order), 1)
      return succeed('删除成功')
    }),
    'Order/copyOrder': ({ orderId }: { orderId: string }, { user }) => {
      const order = sales.find(user, orderId)
      if (!order) return refuse(404, '订单不存在')
      // The spread is shallow, so the lines are cloned below to keep the shipped quantities of the
      // source intact. Whether approval is required follows the current rules of the copying user,
      // not the source order.
      const copy: OrderRecord = {
        ...order,
        id: newId('salesOrder'),
        omOrder: newNumber('XS'),
        omOrderdate: timeText().slice(0, 10),
        requiredApproval: String(!!salesRulesOf(user).requiresApproval),
        approvalInstanceId: undefined,
        createdBy: user.realName,
        omProductInfoList: sales.withIndexes(
          order.omProductInfoList.map(line => ({ ...line, omProductinfoid: undefined, omStockout: 0, haveDeliveredNumber: 0 })),
        ),
        files: [],
        contractFiles: [],
      }
      sales.setState(copy, '0')
      sales.ordersOf(user).unshift(copy)
      return succeed('复制成功')
    },
    'Order/updateOrderFile': orderHandler(factory, (order, { enclosureCrFormList, contractEnclosureList }: FilesBody) => {
      // Both lists are checked before either is assigned, so a fault in the second does not leave
      // the first one replaced.
      const fault = filesFault(enclosureCrFormList) ?? filesFault(contractEnclosureList)
      if (fault) return refuse(400, fault)
      Object.assign(order, { files: enclosureCrFormList, contractFiles: contractEnclosureList })
      return succeed('操作成功')
    }),
  }
}
