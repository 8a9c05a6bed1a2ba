/*
 * Issues goods in four ways: by a document found by its label, by proposed batches that need
 * confirming, by a scanned material, and by a scanned batch without a document. Each test ends in
 * the shared submit helper, which yields the posted body for comparison. Three of them use the
 * same batch number, on the screens and in the expected requests.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, scan, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()
const batchNo = 'P26120017'

async function submit(page: Page, name: string) {
  // The optional part lets one helper accept both stock-out-work and stock-order-out-work. The
  // button is a parameter because the issue without a document is sent by 出库 instead of 保存并提交.
  const request = page.waitForRequest(/stock-out\/stock-(order-)?out-work$/)
  await tap(page, name)
  return (await request).postDataJSON()
}

/**
 * Reduces a line to pairs of batch number and quantity without converting types, so the tests also
 * pin whether the app sends 1 or '1'.
 */
const batchesOf = ({ stockOutWorkBatchCommandList }: { stockOutWorkBatchCommandList: Record<string, unknown>[] }) =>
  stockOutWorkBatchCommandList.map(({ batchNo: number, quantity }) => [number, quantity])

test('a document is found by its label and issued with a batch and a serial number', async () => {
  const page = await phone.signIn()
  await tap(page, /销售出库/)
  await message(page, 'XS26121023')
  await scan(page, '{"stockOutNo":"XS26121022"}')
  // Both documents may be listed at first. Once the other one is gone, the scan has taken effect.
  await page.getByText('XS26121023').waitFor({ state: 'hidden' })
  await touch(page.getByText('XS26121022'))
  await field(page, '本次出库数量').fill('30')
  await tap(page, '手动添加', 1)
  await field(page, `本次出库${batchNo}`).fill('1')
  await tap(page, '确定')
  await tap(page, '关联序列号')
  await message(page, '序列号合计：0')
  await scan(page, `{"serialNo":"${batchNo}-2"}`)
  await message(page, '序列号合计：1')
  await tap(page, '确定')
  await button(page, '关联序列号（1）').waitFor()
  const { operationType, stockOutNo, stockOutWorkDetailCommandList: lines } = await submit(page, '保存并提交')
  // The first line gets 30 without a batch, hence its empty list. The second gets one piece of the
  // batch, hence one pair.
  expect([operationType, stockOutNo, lines.map(batchesOf)]).toEqual(['confirmed', 'XS26121022', [[], [[batchNo, 1]]]])
  expect(lines[1].stockOutWorkBatchCommandList[0].stockOutWorkSerialCommandList).toMatchObject([{ serialNo: `${batchNo}-2` }])
  await page.getByText('部分出库').first().waitFor()
})

test('proposed batches are confirmed by their labels, and the next visit proposes the remaining quantity', async () => {
  const page = await phone.signIn('vantrel')
  // The tenant issues the oldest batches first.
  await page.route(/batchFifo$/, route => route.fulfill({ json: { code: 200, data: { status: 'Y' } } }))
  await tap(page, /销售出库/)
  await touch(page.getByText('XS26121024'))
  // Uses tap rather than submit, because the app answers with a demand to scan the batch, and a
  // wait for a request could then hang.
  await tap(page, '保存并提交')
  await message(page, '第1个批次号没有扫码确认，请进行扫码确认！')
  await tap(page, '扫码确认')
  await button(page, '关闭').waitFor()
  await scan(page, `{"batchNo":"${batchNo}"}`)
  await message(page, '已确认')
  await tap(page, /数量:/)
  await field(page, '本次出库').fill('1')
  await tap(page, '确定')
  const { stockOutWorkDetailCommandList: lines } = await submit(page, '保存并提交')
  expect(batchesOf(lines[0])).toEqual([[batchNo, '1']])
  await message(page, '操作成功')
  await touch(page.getByText('XS26121024').first())
  // One piece was issued above, so 2 - 1 = 1 is left, and that is the quantity the form now
  // proposes.
  await message(page, '1/2')
  expect(await field(page, '本次出库数量').inputValue()).toBe('1')
})

test('a scanned material is issued for one of the documents that request it', async () => {
  const page = await phone.signIn('ostrelk')
  await tap(page, /扫码出库/)
  await message(page, '请先扫码获取物料编码')
  await scan(page, 'M-3001')
  await touch(field(page, '单据类型'))
  // Nothing is picked before either confirmation, so the preselected choices are accepted. The
  // request shows that they lead to XS26121022.
  await tap(page, '确定')
  await tap(page, '确定')
  await scan(page, 'W102-A-03&3')
  await message(page, '成品仓/A区/A-03')
  await scan(page, `{"batchNo":"${batchNo}","quantity":2}`)
  // The scanned label carries the quantity 2. Submitting before its field appears could send the
  // line without the batch.
  await field(page, '批次数量1').waitFor()
  const { stockOutNo, stockOutWorkDetailCommandList: lines } = await submit(page, '保存并提交')
  expect([stockOutNo, lines.length, batchesOf(lines[0])]).toEqual(['XS26121022', 1, [[batchNo, 2]]])
  await message(page, '出库成功')
})

test('a scanned batch is issued without a document', async () => {
  const page = await phone.signIn('quondel')
  await tap(page, /扫码出库/)
  await message(page, '请扫描批次号，或选择物料')
  await scan(page, 'P26120001')
  await field(page, '出库数量').fill('40')
  // Only the 40 is typed, and it is sent as text. The auxiliary quantity arrives as the number 2
  // without being entered.
  expect(await submit(page, '出库')).toMatchObject({ materialNo: 'M-1001', currentQuantity: '40', auxiliaryQuantity: 2 })
  await message(page, '出库成功')
})
