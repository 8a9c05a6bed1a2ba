/*
 * Shows the wage groups of the current day and records the finished goods that they put into
 * stock. `withGroup` finds the group for the handlers that need one, and `saveWageSettlement` lets
 * `faultOf` judge the complete list before it writes to the receipts of the group. A receipt holds
 * the total for a product, so a later save replaces the quantity instead of adding to it.
 */
import dayjs from 'dayjs'
import type { Quantity } from '@/pages/standard/workReports/records'
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { materialOf } from '../../warehouse/materials'
import type { Group } from '../../workReports/groups'
import { hoursView } from './hours'

interface ReceiptsBody {
  /**
   * `wageCombReceiptId` names a stored receipt to change; without it the entry is a new one.
   */
  combId: string
  productList: { receiptQuantity: Quantity; productCode: string; wageCombReceiptId?: string }[]
}

/** Error message for invalid receipts of a group. Undefined if they are valid. */
function faultOf({ isSettled, receipts }: Group, { productList }: ReceiptsBody) {
  const codes = productList.map(({ productCode }) => productCode)
  if (isSettled) return '小组工资已结算，不能修改'
  // The length is tested separately, since `every` accepts an empty list.
  if (!codes.length || !codes.every(materialOf)) return '请选择产品编码'
  // A stored receipt does not clash with the entry that updates it. An entry without an id clashes
  // with any stored receipt for the same product.
  const isDuplicate = (code: string, id?: string) => receipts.some(receipt => receipt.productCode === code && receipt.id !== id)
  // The set finds repeats within the request, which the stored receipts cannot reveal: two entries
  // for one product give 2 codes but a set of size 1.
  if (new Set(codes).size < codes.length || productList.some(entry => isDuplicate(entry.productCode, entry.wageCombReceiptId)))
    return '同一产品不能重复入库'
  // Written as a negation so that text that is not a number is refused too, as NaN fails every
  // comparison.
  if (productList.some(({ receiptQuantity }) => !(Number(receiptQuantity) > 0))) return '入库数量需大于0'
  const storedOf = (id?: string) => receipts.find(receipt => receipt.id === id)?.quantity ?? 0
  // With 10 stored, 8 is refused while 10 and 12 pass. New entries compare with 0.
  const isReduced = productList.some(entry => Number(entry.receiptQuantity) < storedOf(entry.wageCombReceiptId))
  return isReduced ? '入库数量不能小于已经入库数量' : undefined
}

/** Finished goods that the groups of today put into stock. */
export const groupReceipts: Trade = ({ newId, workReports }) => {
  const { groups: book } = workReports
  // Wraps a handler so that it runs with an existing group; an unknown `combId` is refused here.
  // The type parameter lets a handler ask for more body fields than the id.
  const withGroup =
    <Body extends { combId: string }>(answer: (group: Group, body: Body) => unknown) =>
    (body: Body) => {
      const group = book.find(body.combId)
      return group ? answer(group, body) : refuse(400, '小组不存在')
    }

  return {
    'vqlwr/WageCombInfo/getCurrentDayList': () =>
      book.groups
        .filter(({ day }) => day === dayjs().format('YYYY-MM-DD'))
        .map(({ id, name, day, lineName, members, createdTime }) => ({
          id,
          groupName: name,
          productLineName: lineName,
          staffCount: members.length,
          creatortime: createdTime,
          timeDay: day,
        })),
    'vqlwr/WageCombInfo/getWageDurationRecordByCombId': withGroup(({ members }) => members.map(hoursView(workReports))),
    'vqlwr/WageCombInfo/getWageCombReceiptByCombId': withGroup(({ receipts }) =>
      receipts.map(({ id, productCode, quantity }) => ({
        id,
        productCode,
        productName: materialOf(productCode)!.modelName,
        receiptQuantity: quantity,
      })),
    ),
    'vqlwr/WageCombInfo/saveWageSettlement': withGroup((group, body: ReceiptsBody) => {
      // Must precede the loop, which changes receipts one by one and has no way back if a later
      // entry is invalid.
      const fault = faultOf(group, body)
      if (fault) return refuse(400, fault)
      for (const { productCode, receiptQuantity, wageCombReceiptId } of body.productList) {
        // Entries whose id matches no stored receipt are added with a new id.
        const storedReceipt = group.receipts.find(({ id }) => id === wageCombReceiptId)
        if (storedReceipt) storedReceipt.quantity = Number(receiptQuantity)
        else group.receipts.push({ id: newId('wageCombReceipt'), productCode, quantity: Number(receiptQuantity) })
      }
      return succeed('保存成功')
    }),
  }
}
