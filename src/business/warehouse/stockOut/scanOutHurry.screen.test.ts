/*
 * Checks what happens to scans and choices that arrive while an earlier request is still running.
 * The tests hold the reply of a service, act in the meantime and then release it, so the order of
 * events is fixed. Input has to wait for the step it depends on, and it is dropped with a message
 * if that step fails. A late answer must not change a selection that has moved on.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, press, scan, tap } from '@/testing/phone'
import { takeDocument } from '@/testing/warehouse'
import type { StockOutWorkRequest } from '../service'

const app = useApp()
useFakeHost()
/**
 * Collects bookings with and without a document. They are grouped by service, so the order says
 * nothing about time.
 */
const requests = () => ['stock-out-work', 'stock-order-out-work'].flatMap(ending => app.backend.sent(ending))

test('a batch belongs to the material, the document and the place for which it was scanned', async () => {
  await app.open('/pages/kzrim/scanOut/index')
  await message('请先扫码获取物料编码')
  await scan('M-3001')
  await message('变频控制柜')
  const releaseLine = app.hold('stock-out/query-work-info')
  const releasePlace = app.hold('getFacStorageBySgCode')
  await takeDocument()
  await scan('W102&1')
  // The batch is scanned while both the document line and the place are still unknown. It must
  // wait for the two replies and not be lost.
  await scan('{"batchNo":"P26120017","quantity":2}')
  releaseLine()
  releasePlace()
  await expect.element(field('批次数量1')).toHaveValue('2')
  await message('成品仓 / ')

  // If the new place is not found, the batch is not taken from the previous one.
  const releaseMissingPlace = app.hold('getFacStorageBySgCode')
  await scan('W999&1')
  // This scan depends on W999. When that place turns out not to exist, the batch is refused and
  // not looked up in W102.
  await scan('{"batchNo":"P26120018","quantity":1}')
  releaseMissingPlace()
  await message('前一步没有成功，刚才的条码未生效，请重新扫描')
  await expect.element(page.getByText('P26120018')).not.toBeInTheDocument()

  const releaseBatch = app.hold('get-batch-nos')
  await scan('{"batchNo":"P26120018","quantity":1}')
  await scan('M-3002')
  await message('输送线支架')
  await takeDocument()
  await expect.element(field('待出库数量')).toBeVisible()
  releaseBatch()
  // The held answer belongs to M-3001. The pause gives it time to show up wrongly under M-3002.
  await pause()
  await expect.element(page.getByText('批次号:')).not.toBeInTheDocument()
})

test('a scanned batch is issued together with the batches that are scanned for its document', async () => {
  const stock = { materialNo: 'M-1001', modelName: '冷轧钢板', availableQuantity: 5, id: 'stock-7' }
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W103', warehouseName: '线边仓' }
  app.backend.reply('queryItemModelShelfByCode', { ...stock, ...place, batchNo: 'P-1' })
  app.backend.reply('stock-out/query-work-info', {
    stockOutWorkDetailVoList: [
      { id: 'line-1', materialNo: 'M-1001', stockOutQuantity: 9, ...place, warehouseCode: 'W109', shelfModelId: 'shelf-9' },
    ],
  })
  app.backend.reply('get-batch-nos', [{ id: 'stock-8', batchNo: 'P-2', shelfModelId: 'shelf-2', availableQuantity: 3 }])
  // The null values must not erase the batch number and shelf-2 that get-batch-nos has supplied.
  app.backend.reply('query-available-quantity-by-batch-no', { availableQuantity: 3, batchNo: null, shelfModelId: null })
  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  await scan('P-1')
  await message('冷轧钢板')
  await takeDocument()
  await expect.element(field('批次数量1')).toHaveValue('5')
  // Another document keeps the batch, with the place that was selected at that time.
  const release = app.hold('stock-out/query-work-info')
  await takeDocument()
  await scan('W102&1')
  await scan('{"batchNo":"P-2","quantity":1}')
  release()
  await expect.element(field('批次数量2')).toHaveValue('1')
  // The 5 of the batch scanned first and the 1 scanned for the document make 6.
  await expect.element(field('出库数量')).toHaveValue('6')
  await tap('保存并提交')
  await expect.poll(requests).toHaveLength(1)
  const [line] = (requests()[0] as StockOutWorkRequest).stockOutWorkDetailCommandList
  expect(line).toMatchObject({ id: 'line-1', stockOutCreateRelationId: 'line-1', currentQuantity: 6, warehouseCode: 'W102' })
  // shelf-9 belongs to W109, the original warehouse of the line. With W102 selected it would point
  // to the wrong place.
  expect(line.shelfModelId).toBeUndefined()
  expect(line.stockOutWorkBatchCommandList).toMatchObject([
    { batchNo: 'P-1', quantity: 5, warehouseCode: 'W103', stockOutCreateRelationId: 'line-1' },
    { batchNo: 'P-2', quantity: 1, warehouseCode: 'W102', shelfModelId: 'shelf-2', stockOutCreateRelationId: 'line-1' },
  ])
  // The search returned no shelf for P-1, so neither the shelf of the line nor that of P-2 may be
  // filled in.
  expect(line.stockOutWorkBatchCommandList[0].shelfModelId).toBeUndefined()
})

test('a late search result does not replace a batch that was selected in the meantime', async () => {
  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  // The search for P26120017 stays open while M-1001 is chosen by hand, and its late result has to
  // be ignored.
  const release = app.hold('queryItemModelShelfByCode')
  await scan('P26120017')
  await tap('选择物料')
  await choice('M-1001').click()
  await tap('确认')
  await expect.element(field('出库数量')).toBeVisible()
  release()
  await pause()
  await message('冷轧钢板')
})

test('a batch that is scanned during a booking appears on the next page', async () => {
  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  await scan('P26120013')
  await message('伺服电机')
  const release = app.hold('stock-order-out-work')
  press(button('出库'))
  // The scan falls into the running booking. It must neither change that booking nor get lost, so
  // it is applied once the page has started again.
  await scan('P26120017')
  release()
  await message('出库成功')
  await message('变频控制柜')
  expect(requests()).toHaveLength(1)

  // After a refused booking the batch stays on the page, and the next one does not replace it.
  app.backend.reply('stock-order-out-work', refuse(500, '仓库正在盘点'))
  const releaseRefusal = app.hold('stock-order-out-work')
  press(button('出库'))
  // After a refusal the page does not start again, so there is no empty form that could take this
  // batch.
  await scan('P26120013')
  releaseRefusal()
  await message('刚才的条码未生效，请重新扫描')
  await message('变频控制柜')
})
