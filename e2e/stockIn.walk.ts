/*
 * Walks through two ways of receiving goods: against a document, in batches with serial numbers,
 * and from a scanned material. Both tests drive the screens and compare the posted body with what
 * was entered. The first one then looks up the second place in stock, so its last part depends on
 * the receipt being posted.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, pick, scan, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

/**
 * Starts waiting before the tap, since a request sent earlier would be missed. It returns the body
 * without waiting for an answer, so callers wait for the visible result themselves.
 */
async function submit(page: Page) {
  const request = page.waitForRequest(/create-stock-in-work$/)
  await tap(page, '保存并提交')
  return (await request).postDataJSON()
}

/** Enters the only batch of a line. */
async function enterBatch(page: Page, line: number, batchNo: string, quantity: string) {
  await tap(page, '添加批次号', line)
  // The total of 0 shows that the empty batch list is open, so the scan cannot arrive before it.
  await message(page, '批次号合计：0')
  await scan(page, JSON.stringify({ batchNo }))
  await field(page, '数量1').fill(quantity)
  await tap(page, '确定')
  await message(page, `批次号: ${batchNo}`)
}

test('the goods of a document are put away in batches at two places, and are in stock with their serial numbers', async () => {
  const page = await phone.signIn()
  await tap(page, /采购入库/)
  await touch(page.getByText('宁波紧固件有限公司'))
  await message(page, '伺服电机')
  await enterBatch(page, 0, 'RK-1', '120')
  await enterBatch(page, 1, 'RK-2', '2')
  await tap(page, '关联序列号', 1)
  await message(page, '序列号合计：0')
  for (const serialNo of ['SF-1', 'SF-2']) await scan(page, JSON.stringify({ serialNo }))
  await message(page, 'SF-2')
  await tap(page, '确定')
  await button(page, '关联序列号（2）').waitFor()

  // The places are addressed with 1 and 2, while the batch buttons of the same lines used 0 and 1.
  // The expected rows tie 1 to RK-1 and 2 to RK-2.
  for (const [line, area, shelf] of [
    [1, 'A区', /A-01/],
    [2, 'B区', /B-03/],
  ] as const) {
    await pick(page, field(page, '厂别', line), '第一工厂')
    await pick(page, field(page, '仓库/库区/库位', line), '原料仓', area, shelf)
  }
  const { stockInWorkDetailCommandList: lines } = await submit(page)
  expect(
    lines.map(({ batchNoStockCommandList: [batch] }: { batchNoStockCommandList: Record<string, unknown>[] }) => [
      batch.batchNo,
      batch.quantity,
      batch.shelfCode,
      (batch.serialNoStockCommandList as unknown[]).length,
    ]),
  ).toEqual([
    ['RK-1', '120', 'W101-A-01', 0],
    ['RK-2', '2', 'W101-B-03', 2],
  ])
  await page.getByText('部分入库').first().waitFor()

  await page.goBack()
  await tap(page, /库存查询/)
  await page.getByText('冷轧钢板·M-1001').first().waitFor()
  await scan(page, 'W101-B-03&3')
  await touch(page.getByText('伺服电机·M-2003'))
  await message(page, 'RK-2')
  await tap(page, '序列号', -1)
  await message(page, 'SF-1')
})

test('a scanned material is put away for an open document, after a confirmation', async () => {
  const page = await phone.signIn('bremoth')
  await tap(page, /扫码入库/)
  await message(page, '请先扫码获取物料编码')
  await scan(page, 'M-3001')
  await pick(page, field(page, '单据类型'), '生产入库', /SC/)
  await field(page, '已入库数量/申请入库数量').waitFor()
  await scan(page, 'W103&1')
  await field(page, '本次入库数量').fill('2')
  expect(await submit(page)).toMatchObject({ operationType: 'confirmed', canEditFlag: false })
  await message(page, '物料M-3001从未存放在线边仓，是否继续入库？')
  // The confirmation posts to the same address again, now with canEditFlag true. The first wait is
  // already used up, so a second one has to start before the tap.
  const request = page.waitForRequest(/create-stock-in-work$/)
  await tap(page, '确定')
  expect((await request).postDataJSON()).toMatchObject({
    canEditFlag: true,
    stockInWorkDetailCommandList: [{ currentQuantity: 2, batchNoStockCommandList: [{ warehouseCode: 'W103', quantity: 2 }] }],
  })
  await message(page, '入库成功')
})
