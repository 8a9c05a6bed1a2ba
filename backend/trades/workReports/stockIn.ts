import dayjs from 'dayjs'
import type { Quantity } from '@/pages/vqlwr/records'
import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { materialOf } from '../../warehouse/materials'
import type { Group } from '../../workReports/groups'
import { hoursView } from './hours'

interface ReceiptsSent {
  combId: string
  productList: { receiptQuantity: Quantity; productCode: string; wageCombReceiptId?: string }[]
}

/** Why what a group puts into stock cannot be taken. */
function faultOf({ isSettled, receipts }: Group, { productList }: ReceiptsSent) {
  const codes = productList.map(({ productCode }) => productCode)
  if (isSettled) return '小组工资已结算，不能修改'
  if (!codes.length || !codes.every(materialOf)) return '请选择产品编码'
  const isTwice = (code: string, id?: string) => receipts.some(stored => stored.productCode === code && stored.id !== id)
  if (new Set(codes).size < codes.length || productList.some(entry => isTwice(entry.productCode, entry.wageCombReceiptId)))
    return '同一产品不能重复入库'
  if (productList.some(({ receiptQuantity }) => !(Number(receiptQuantity) > 0))) return '入库数量需大于0'
  const storedOf = (id?: string) => receipts.find(stored => stored.id === id)?.quantity ?? 0
  const isLess = productList.some(entry => Number(entry.receiptQuantity) < storedOf(entry.wageCombReceiptId))
  return isLess ? '入库数量不能小于已经入库数量' : undefined
}

/** What the groups of today put into stock. */
export const groupReceipts: Trade = ({ newId, workReports }) => {
  const { groups: book } = workReports
  const withGroup =
    <Sent extends { combId: string }>(answer: (group: Group, sent: Sent) => unknown) =>
    (sent: Sent) => {
      const group = book.find(sent.combId)
      return group ? answer(group, sent) : refuse(400, '小组不存在')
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
    'vqlwr/WageCombInfo/saveWageSettlement': withGroup((group, sent: ReceiptsSent) => {
      const fault = faultOf(group, sent)
      if (fault) return refuse(400, fault)
      for (const { productCode, receiptQuantity, wageCombReceiptId } of sent.productList) {
        const known = group.receipts.find(({ id }) => id === wageCombReceiptId)
        if (known) known.quantity = Number(receiptQuantity)
        else group.receipts.push({ id: newId('wageCombReceipt'), productCode, quantity: Number(receiptQuantity) })
      }
      return done('保存成功')
    }),
  }
}
