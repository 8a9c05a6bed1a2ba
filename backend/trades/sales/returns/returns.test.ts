/*
 * Runs returns through their services as a page would: refused changes, submission, approval,
 * stock-in, rejection and deletion. The steps inside a test build on each other, since they work
 * on the same stored returns and each state permits only certain next steps. Requests start from a
 * stored return with a changed quantity and recalculated amounts, so that a case fails for the one
 * thing it alters.
 */
import type { StoredOrder } from '@/business/sales/records'
import type { ReturnLine } from '@/pages/vantrel/sales/returns/records'
import { expect, test } from 'vitest'
import type { ReturnRecord } from '../../../sales/returns'
import { asSeller } from '../asSeller'

function open() {
  const { ask, ...more } = asSeller('vantrel')
  const storedReturn = (id: string) => ask<ReturnRecord>('ReturnOrder/queryReturnOrderInfo', { lastOrNextTag: '', id })
  /** A stored return with another quantity in its only line, as a page sends it. */
  function changedReturn(id: string, quantity: number, change: object = {}) {
    const entry = storedReturn(id)
    const [line] = entry.returnProductList
    // The net amount is derived from the rounded amount with tax. With a unit price of 11.30 and a
    // quantity of 2 that gives 22.60 and, divided by 1.13, 20.00.
    const omTaxReturnAmount = Number((Number(line.returnTaxUnitPrice) * quantity).toFixed(2))
    const omReturnAmount = Number((omTaxReturnAmount / 1.13).toFixed(2))
    const amounts = { omReturnAmount, omTaxReturnAmount }
    // Both quantities get the same value, which only suits lines whose conversion factor is 1.
    const lines: ReturnLine[] = [{ ...line, returnUnitQuantity: quantity, omReturnQuantity: quantity, ...amounts }]
    // The lines go into both fields because the check compares them. The extra change comes last,
    // so a case can override a total or the state.
    return { ...entry, returnProductList: lines, productinfoCrFormList: lines, omReturnQuantity: quantity, ...amounts, ...change }
  }
  return { ask, storedReturn, changedReturn, ...more }
}

test('a return is completed by its approval and the stock-in of the warehouse', () => {
  const { ask, storedReturn, changedReturn, decide } = open()
  // 20 were delivered, and 4 of them were returned.
  expect(storedReturn('TH2612004').returnProductList).toMatchObject([{ salesStockOut: 20, sumReturnQuantity: 4 }])
  // With 20 delivered and 4 returned, 16 is the most that can go back, so 17 is the first quantity
  // refused. The next two cases keep 16 and break only the total or the state. The last return is
  // refused for its state before its lines are looked at.
  const cases: [fault: string, body: object][] = [
    ['M-3002：退货数量不能大于(已发货出库数量-已退货数量）', changedReturn('TH2612004', 17)],
    ['退货单合计(omReturnQuantity)与产品不一致', changedReturn('TH2612004', 16, { omReturnQuantity: 3 })],
    ['退货单需要审批，请选择审批模板', changedReturn('TH2612004', 16, { omState: 'warehousing' })],
    ['退货单已入库，不能修改', changedReturn('TH2612001', 1)],
  ]
  for (const [fault, body] of cases) expect(ask('ReturnOrder/update', body)).toBe(fault)
  // The refused updates stored nothing, so the return is still a draft and can now be submitted
  // with exactly the remaining 16.
  const body = changedReturn('TH2612004', 16, { omState: 'waitAudit', processId: 'flow-sales-order' })
  expect(ask('ReturnOrder/update', body)).toBe('提交成功')
  expect(storedReturn('TH2612004')).toMatchObject({ omState: 'waitAudit', approvalInstanceId: expect.any(String) })
  // 1 passes the application and 0, used in the next test, rejects it.
  decide('TH2612004', 1)
  expect(storedReturn('TH2612004').omState).toBe('warehousing')

  type Document = { id: string; sourceNo: string }
  const query = { type: 'ORDER_RETURN_IN', pageSize: 50 }
  const { list } = ask<{ list: Document[] }>('stock-in/list-stock-in', query)
  // The stock-in document is found through the number of the return, and is looked for only after
  // the approval has requested the receipt.
  const { id: stockInId } = list.find(({ sourceNo }) => sourceNo === 'TH2612004')!
  const [{ stockInDetailId }] = ask<{ stockInDetailId: string }[]>('stock-in/get-stock-in-pending-work', { id: stockInId })
  const place = { factoryCode: 'F1', warehouseCode: 'W102', shelfAreaCode: '', shelfCode: '' }
  // Booking the full 16 is what lets the return reach its final state below.
  const batch = { batchNo: null, batchNoStockId: null, quantity: 16, ...place }
  const line = { stockInDetailId, currentQuantity: 16, batchNoStockCommandList: [batch] }
  ask('stock-in/create-stock-in-work', { operationType: 'work', stockInId, stockInWorkDetailCommandList: [line] })
  expect(storedReturn('TH2612004').omState).toBe('havein')
})

test('a new return needs an unused number, and a rejected one is a draft again', () => {
  const { ask, storedReturn, changedReturn, decide } = open()
  // Everything except the number is valid for a new return, so the first attempt can fail only
  // because that number is taken.
  const body = { ...changedReturn('TH2612004', 2), id: undefined }
  expect(ask('ReturnOrder/create', body)).toBe('退货单号TH2612004已存在')
  const omReturnNo = ask('ReturnOrder/queryReturnOrderNo')
  expect(ask('ReturnOrder/create', { ...body, omReturnNo })).toBe('保存成功')
  expect(storedReturn(omReturnNo)).toMatchObject({ omState: 'draft', createdByName: '冯志远' })
  // This return is already waiting for approval from the start, because addInitial set up its
  // flow.
  decide('TH2612005', 0)
  expect(storedReturn('TH2612005').omState).toBe('draft')
  // The detail service accepts the number too, which gives the generated id needed for deleting.
  const { id } = ask<StoredOrder>('ReturnOrder/queryReturnOrderInfo', { id: omReturnNo })
  expect(ask('ReturnOrder/delete/{id}', { id })).toBe('删除成功')
  expect(ask('ReturnOrder/queryReturnOrderInfo', { id })).toBe('退货单不存在')
})
