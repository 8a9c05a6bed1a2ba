/*
 * Plays through receiving goods on the page of a pending document, from scanned batch labels to
 * the submission. Most of the checks concern overlapping events: a second scan while a receipt is
 * open, or a new receipt before the lines have been reloaded. The remaining ones cover permissions
 * and lines with incomplete data from the service.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { StockInPendingEntry } from '@/business/warehouse/live/service'
import { useFakeHost } from '@/kit/device/fake'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { button, field, message, scan, tap } from '@/testing/phone'
import { label, openInWarehouse } from '@/testing/warehouse'

const app = useApp()
const device = useFakeHost()
/**
 * Reads the requests at the time of the call, in the order they were sent, so index 0 is the first
 * save and index 1 the change after it.
 */
const savedEntries = () => app.backend.sent('insertPendingData') as StockInPendingEntry[]
const entryOf = (text: string) => page.getByRole('group').filter({ hasText: text })

async function chooseFactory() {
  await field('工厂').click()
  // The receipt panel has a confirm button of its own, so the one of the picker is searched for in
  // the dialog that also offers to cancel. The option preselected there is accepted.
  await page.getByRole('dialog').filter({ hasText: '取消' }).getByRole('button', { name: '确定' }).click()
  await expect.element(field('工厂')).toHaveValue('第一工厂')
}

test('scanned batches are received one after the other, each at its own place', async () => {
  await openInWarehouse(app, 'purchase_G3', '宁波紧固件有限公司', '原料仓', 'lumbrisk')
  await expect.element(button('按批次入库')).toBeVisible()
  // P_2 is scanned while the answer for P_1 is still held. P_1 must open once it arrives, and P_2
  // must be turned away with a message instead of overwriting the open receipt.
  const releaseBatch = app.hold('queryBatchInfo', 'P_1')
  await scan(label({ batchNo: 'P_1', itemCode: 'M-2001' }), label({ batchNo: 'P_2', itemCode: 'M-2001' }))
  releaseBatch()
  await message('请先完成当前入库，再扫描批次P_2')
  await expect.element(field('批次号')).toHaveValue('P_1')
  await expect.element(field('数量')).toHaveValue('50')
  // Places depend on the factory, so the picker refuses to open before one is chosen.
  await field('仓库/库区/库位').click()
  await message('请先维护工厂信息!')
  await chooseFactory()
  // The factory alone is not enough, since the rules also require a warehouse.
  await tap('确定')
  await message('仓库必选')
  await field('仓库/库区/库位').click()
  for (const level of ['原料仓', 'A区', 'A-01']) await tap(level)
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓/A区/A-01')
  await tap('确定')
  await expect.element(entryOf('P_1')).toHaveTextContent('第一工厂仓库/库区/库位原料仓/A区/A-01')

  // Scanning the same batch again opens its existing receipt.
  device.codes.push(label({ batchNo: 'P_1', itemCode: 'M-2001' }))
  await tap('扫码')
  await message('编辑批次号')
  await field('数量').fill('501')
  await tap('确定')
  // The limit includes the 50 already stored in this entry: 450 are left on the line, and 450 + 50
  // = 500. So 501 is one too many.
  await message('数量不能超过剩余数量500')
  await field('数量').fill('60')
  await tap('确定')
  await expect.element(entryOf('P_1')).toHaveTextContent('60/0.6')
  // The filled stockShelfId shows that the second request changes the existing entry and does not
  // create another one.
  expect(savedEntries()[1]).toMatchObject({ stockShelfId: expect.stringMatching(/./), quantity: 60, shelfCode: 'W101-A-01' })

  await tap('提交')
  await expect
    .poll(() => app.backend.sent('submitStockInWork'))
    .toMatchObject([
      {
        idList: [savedEntries()[0].stockId],
        stockInDetaildList: [{ materialNo: 'M-2001', batchNoStockVOList: [{ batchNo: 'P_1' }] }],
      },
    ])
})

test('an entry saved just before reduces the remaining quantity, and the scan key fills in a missing batch number', async () => {
  await openInWarehouse(app, 'purchase_G3', '宁波紧固件有限公司', '原料仓', 'lumbrisk')
  await tap('按数量入库')
  await chooseFactory()
  await field('仓库/库区/库位').click()
  for (const level of ['原料仓', 'A区', 'A-01']) await tap(level)
  await field('数量').fill('480')
  // Holds back the reloading of the lines after saving, so that the next panel opens while the
  // page still has the old quantities. Once the lines arrive, it must propose 500 − 480 = 20.
  const releaseLines = app.hold('getStockInPendingWork')
  await tap('确定')
  await message('操作成功')
  await tap('按批次入库')
  releaseLines()
  await expect.element(field('数量')).toHaveValue('20')
  // The open panel has no batch number yet, so P_1 is filled in there. For P_2 the number is
  // already taken, and the scan is refused.
  await scan(label({ batchNo: 'P_1' }), label({ batchNo: 'P_2' }))
  await message('请先完成当前入库，再扫描批次')
  await expect.element(field('批次号')).toHaveValue('P_1')
})

test('entries of production receipts cannot be deleted, and submitting requires a permission', async () => {
  await openInWarehouse(app, 'produce_G3', '装配车间', '成品仓', 'lumbrisk')
  await tap('按数量入库')
  await chooseFactory()
  await field('仓库/库区/库位').click()
  // A warehouse without shelf areas can be selected as well.
  await tap('线边仓')
  await expect.element(field('仓库/库区/库位')).toHaveValue('线边仓/--/--')
  await tap('确定')
  await expect.element(entryOf('线边仓')).toBeVisible()
  await expect.element(button('编辑')).toBeVisible()
  await expect.element(button('删除')).not.toBeInTheDocument()
  await expect.element(button('打印物料标签')).not.toBeInTheDocument()
  await expect.element(button('提交')).toBeVisible()

  // Grants the submit button for purchase receipts only. The page of the production receipt is
  // then left and opened again, and must no longer offer it.
  storage.set('authBtns', [{ enCode: 'purchase', buttonPerm: [{ enCode: 'btn_submit' }] }])
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByText('装配车间').first().click()
  await expect.element(entryOf('线边仓')).toBeVisible()
  await expect.element(button('提交')).not.toBeInTheDocument()
})

test('a line defines how it can be received, and a missing place prevents the submission', async () => {
  const line = { materialNo: 'M-1', pendingQuantity: 5, currentQuantity: 2, stockInDetailId: 1 }
  // The place has a factory but no warehouse, which is what blocks both submitting and deleting
  // below.
  const entry = { id: 'E1', batchNo: null, quantity: 2, stockShelfId: 'S1', stockInShelfVO: { id: 'S1', factoryCode: 'F1' } }
  // The button type comes once as text and once as a number, and the entries once as a list and
  // once as null. The page has to cope with each form.
  const lines = [
    { ...line, buttonType: '1', batchNoStockVOList: [entry] },
    { ...line, stockInDetailId: 2, buttonType: 3, batchNoStockVOList: null },
  ]
  app.backend.reply('stock-in-app/getStockInPendingWork', lines)
  // The sum must read 0.3. Plain floating-point addition of 0.1 and 0.2 would give
  // 0.30000000000000004.
  app.backend.reply('queryPendingWorkDetail', {
    currentStockInDetailList: [{ ...line, currentQuantity: 0.1 }, { currentQuantity: 0.2 }],
  })
  const item = JSON.stringify({ id: '9', stockInNo: 'CG-1', supplyName: '宁波紧固件有限公司' })
  await app.open(`/pages/lumbrisk/kzriim/purchase_G3/modify?type=PURCHASE_IN&item=${item}`, 'lumbrisk')
  await message('宁波紧固件有限公司')
  await message('0.3/0')
  await expect.element(page.getByRole('button', { name: '按批次入库' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: '按数量入库' })).toBeVisible()
  await tap('提交')
  await message('物料明细行的工厂、仓库必填!')
  await tap('删除')
  await message('请先维护仓库信息!')
  // The message alone would not prove that the request was held back, so the backend is checked as
  // well.
  expect(app.backend.sent('submitStockInWork')).toEqual([])
})
