import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { field, scan, usePhone } from './phone.ts'

const phone = usePhone()
const button = (page: Page, name: string | RegExp, at = 0) => page.getByRole('button', { name }).locator('visible=true').nth(at)

/** Takes one entry of each picker that opens. */
async function pick(page: Page, ...names: string[]) {
  for (const name of names) {
    await page.locator('.van-picker-column__item', { hasText: name }).tap()
    await page.locator('.van-picker__confirm').tap()
  }
}

async function post(page: Page) {
  const sent = page.waitForRequest(/create-stock-in-work$/)
  await button(page, '保存并提交').tap()
  return (await sent).postDataJSON()
}

/** Enters the only batch of a line. */
async function enterBatch(page: Page, line: number, batchNo: string, quantity: string) {
  await button(page, '添加批次号', line).tap()
  await page.getByText('批次号合计：0').waitFor()
  await scan(page, JSON.stringify({ batchNo }))
  await field(page, '数量1').fill(quantity)
  await button(page, '确定').tap()
  await page.getByText(`批次号: ${batchNo}`).waitFor()
}

test('the goods of a document are put away in batches at two places, and lie there with their pieces', async () => {
  const page = await phone.signIn()
  await button(page, '采购入库').tap()
  await page.getByText('宁波紧固件有限公司').tap()
  await page.getByText('伺服电机').waitFor()
  await enterBatch(page, 0, 'RK-1', '120')
  await enterBatch(page, 1, 'RK-2', '2')
  await button(page, '关联序列号', 1).tap()
  await page.getByText('序列号合计：0').waitFor()
  for (const serialNo of ['SF-1', 'SF-2']) await scan(page, JSON.stringify({ serialNo }))
  await page.getByText('SF-2').waitFor()
  await button(page, '确定').tap()
  await button(page, '关联序列号（2）').waitFor()

  for (const [line, area, shelf] of [
    [1, 'A区', 'A-01'],
    [2, 'B区', 'B-03'],
  ] as const) {
    await field(page, '厂别').nth(line).tap()
    await pick(page, '第一工厂')
    await field(page, '仓库/库区/库位').nth(line).tap()
    await pick(page, '原料仓', area, shelf)
  }
  const { stockInWorkDetailCommandList: lines } = await post(page)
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
  await button(page, '库存查询').tap()
  await page.getByText('冷轧钢板·M-1001').first().waitFor()
  await scan(page, 'W101-B-03&3')
  await page.getByText('伺服电机·M-2003').tap()
  await page.getByText('RK-2').waitFor()
  await page.getByRole('button', { name: '序列号' }).locator('visible=true').last().tap()
  await page.getByText('SF-1').waitFor()
})

test('a scanned material is put away with a document that waits for it, after a question', async () => {
  const page = await phone.signIn('bremoth')
  await button(page, '扫码入库').tap()
  await page.getByText('请先扫码获取物料编码').waitFor()
  await scan(page, 'M-3001')
  await field(page, '单据类型').tap()
  await pick(page, '生产入库', 'SC')
  await field(page, '已入库数量/申请入库数量').waitFor()
  await scan(page, 'W103&1')
  await field(page, '本次入库数量').fill('2')
  expect(await post(page)).toMatchObject({ operationType: 'confirmed', canEditFlag: false })
  await page.getByText('物料M-3001从未存放在线边仓，是否继续入库？').waitFor()
  const sent = page.waitForRequest(/create-stock-in-work$/)
  await button(page, '确定').tap()
  expect((await sent).postDataJSON()).toMatchObject({
    canEditFlag: true,
    stockInWorkDetailCommandList: [{ currentQuantity: 2, batchNoStockCommandList: [{ warehouseCode: 'W103', quantity: 2 }] }],
  })
  await page.getByText('入库成功').waitFor()
})
