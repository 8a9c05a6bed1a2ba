import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { field, scan, usePhone } from './phone.ts'

const phone = usePhone()

const valueOf = (page: Page, label: string) => expect.poll(() => field(page, label).first().inputValue(), { timeout: 10_000 })

async function newMove(page: Page) {
  await page.getByRole('button', { name: '库存移动' }).tap()
  await page.getByRole('button', { name: '新增' }).tap()
  await field(page, '移出厂别').first().waitFor()
  await scan(page, 'W101-A-01&3')
  await valueOf(page, '移出仓库/库区/库位').toBe('原料仓/A区/A-01')
  await scan(page, 'W102&1')
  await valueOf(page, '移入仓库/库区/库位').toBe('成品仓')
  await scan(page, 'M-1001')
  await field(page, '移动数量：').fill('12.5')
}

async function submit(page: Page) {
  const sent = page.waitForRequest(/cerateStockMoveInfo$/)
  await page.getByRole('button', { name: '提交' }).tap()
  return (await sent).postDataJSON()
}

test('goods are scanned from shelf to shelf, and lie at their new place', async () => {
  const page = await phone.signIn()
  await newMove(page)
  await field(page, '单据日期').tap()
  await page.getByRole('button', { name: '确定' }).tap()
  expect(await submit(page)).toMatchObject({
    outShelfCode: 'W101-A-01',
    inWarehouseCode: 'W102',
    moveDetailList: [{ itemCode: 'M-1001', moveQuantity: '12.5' }],
  })
  await page.getByRole('heading', { name: '库存移动', exact: true }).waitFor()
  await page.goBack()
  await page.getByRole('button', { name: '库存查询' }).tap()
  await page.getByText('冷轧钢板·M-1001').first().waitFor()
  await scan(page, 'W102&1')
  await page.getByText('12.5/--/12.5').waitFor()
})

test('where each line has its own places, they are sent with it', async () => {
  const page = await phone.signIn('kelvarn')
  await newMove(page)
  expect(await submit(page)).toMatchObject({
    moveDetailList: [{ itemCode: 'M-1001', outWarehouseCode: 'W101', inWarehouseCode: 'W102', moveQuantity: '12.5' }],
  })
  await page.getByText('提交成功！').waitFor()
})

test('a stock take is counted and submitted', async () => {
  const page = await phone.signIn('pelmora')
  await page.getByRole('button', { name: '库存盘点' }).tap()
  await page.getByText('月末盘点').or(page.getByText('原料仓/A区/--')).first().tap()
  await field(page, '盘点数量').first().fill('175.5')
  const sent = page.waitForRequest(/updateInventoryTask$/)
  await page.getByRole('button', { name: '保存并提交' }).tap()
  const { inventoryState, detailList } = (await sent).postDataJSON()
  expect([inventoryState, detailList[0].inventoryResults, detailList[0].varianceQuantity]).toEqual(['counted', '盘平', 0])
  await page.getByText('操作成功').waitFor()
})
