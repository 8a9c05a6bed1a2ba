/*
 * Runs reports, picks and corrections through the same calls as the app and checks how steel,
 * stock requests and inspections follow. Each test signs in its own user and gets the matching
 * factory, whose records it changes directly where a warehouse step is needed.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

const records = 'ime/web/kzrMeWorkOrderOperateRecord/'
/**
 * The warehouse is included because a report without inspection is refused if a line lacks it.
 */
const reportLine = (productCode: string, mainQuantity: number) => ({ productCode, mainQuantity, pushWarehouseCode: 'W102' })

test('a report that lacks steel succeeds once the missing steel is requested and issued', () => {
  const { ask, factory } = asUser('lumbrisk')
  const task = { productionOrderCode: 'SC2601#10', taskId: 'SC2601#10' }
  const report = () => ask<unknown>(`${records}submitReport`, { ...task, checkFQCFlag: '0', list: [reportLine('M-2004', 60)] })
  const steel = () =>
    ask<{ matCode: string; demandQty: number; commitQty: number }[]>(`${records}getRouteOpMaterial`, task).find(
      ({ matCode }) => matCode === 'M-1001',
    )
  // The array runs the report first, so the 40 shown afterwards also proves that the refused
  // report did not change the committed steel.
  expect([report(), steel()]).toMatchObject(['倒冲物料不足', { demandQty: 100, commitQty: 40 }])
  ask(`${records}oneKeyPick`, { ...task, detailList: [{ itemCode: 'M-1001', applyPickQty: 10 }] })
  const { requests } = factory.production
  // The pick does not submit the request for this account, so the test does it before steel can be
  // issued.
  requests.submit(requests.all[0])
  // Writing the issued quantity stands for the warehouse handing out the steel. The 10 issued and
  // the 40 fed then cover the 60 pieces.
  requests.all[0].lines[0].issueLine!.issuedQuantity = 10
  expect([steel(), report()]).toMatchObject([{ commitQty: 50 }, [{ mainCount: 60 }]])
})

test('a task that started without steel needs none, even if some is issued to it', () => {
  const { ask, factory } = asUser('vantrel')
  const { code, order } = factory.production.tasks.byCode('SC2601#50')!
  ask(`${records}oneKeyPick`, { taskId: code, detailList: [{ itemCode: 'M-1001', applyPickQty: 10 }] })
  // The fed batches hold no steel, so the shortage stays 0 whatever is issued. Counting this issue
  // as a start with steel would wrongly switch the check on.
  factory.production.requests.all[0].lines[0].issueLine!.issuedQuantity = 10
  const report = { productionOrderCode: code, checkFQCFlag: '0', list: [reportLine(order.materialNo, 5)] }
  expect(ask(`${records}submitReport`, report)).toMatchObject([{ mainCount: 5 }])
})

test('the inspected quantity follows a report that is corrected or deleted', () => {
  const { ask } = asUser('lumbrisk')
  const list = [reportLine('M-2004', 40), reportLine('M-2002', 3)]
  const [panels, bearings] = ask<{ id: string }[]>(`${records}submitReport`, {
    productionOrderCode: 'SC2601#10',
    checkFQCFlag: '1',
    list,
  })
  // The panels have used up all steel, but bearings need none.
  expect(ask(`${records}updateRep`, { id: bearings.id, mainQuantity: 4 })).toBe('变更成功')
  // Lowering 40 to 15 must carry over to the open inspection, which is expected to show 15 below.
  ask(`${records}updateRep`, { id: panels.id, mainQuantity: 15 })
  ask(`${records}deleteRep`, { id: bearings.id })
  const query = { standardType: 'FQC', keyword: 'SC2601#10', currentPage: 1, pageSize: 5 }
  const openInspections = ask<{ list: { materCode: string; batchNum: number }[] }>('iqc/web/inspTask/queryListPage', query).list
  // The exact comparison also fails if the inspection of the deleted bearings is still listed,
  // even with a quantity of 0.
  expect(openInspections.map(({ materCode, batchNum }) => [materCode, batchNum])).toEqual([['M-2004', 15]])
  expect(ask('ime/web/kzrMeWorkOrderProduction/getQcListList', { productionOrderCode: 'SC2601#10' })).toHaveLength(1)
})
