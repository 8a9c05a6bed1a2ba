/*
 * Counts a stock take and moves goods between warehouses, the latter in two editions that send the
 * places differently. Both move tests fill in the form with newMove, mostly by scans, and send it
 * with submit. The first of them also checks that the goods arrive in stock.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { field, message, scan, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

/**
 * Returns a polling assertion, because a scan fills its field with a delay. Callers have to await
 * the matcher, or the next step would run too early.
 */
const valueOf = (page: Page, label: string) => expect.poll(() => field(page, label).inputValue())

test('a stock take is counted and submitted', async () => {
  const page = await phone.signIn('pelmora')
  await tap(page, /库存盘点/)
  // Accepts a list that shows the title or the place of the take. Without first(), Playwright
  // would refuse a locator with several matches.
  await touch(page.getByText('月末盘点').or(page.getByText('原料仓/A区/--')).first())
  await field(page, '盘点数量').fill('175.5')
  const request = page.waitForRequest(/updateInventoryTask$/)
  await tap(page, '保存并提交')
  await message(page, /未盘点，将按0提交/)
  await tap(page, '确定')
  const { inventoryState, detailList } = (await request).postDataJSON()
  // A count of 175.5 gives a variance of 0 and thus 盘平, so it equals the quantity on record.
  expect([inventoryState, detailList[0].inventoryResults, detailList[0].varianceQuantity]).toEqual(['counted', '盘平', 0])
  await message(page, '操作成功')
})

async function newMove(page: Page) {
  await tap(page, /库存移动/)
  await tap(page, '新增')
  await field(page, '移出厂别').waitFor()
  // Scanned places go to the origin first and to the destination second, so each one has to be
  // shown before the next scan.
  await scan(page, 'W101-A-01&3')
  await valueOf(page, '移出仓库/库区/库位').toBe('原料仓/A区/A-01')
  await scan(page, 'W102&1')
  await valueOf(page, '移入仓库/库区/库位').toBe('成品仓')
  await scan(page, 'M-1001')
  await field(page, '移动数量').fill('12.5')
}

async function submit(page: Page) {
  const request = page.waitForRequest(/cerateStockMoveInfo$/)
  await tap(page, '提交')
  return (await request).postDataJSON()
}

test('a stock move is filled in by scans, and the goods are in stock at their new place', async () => {
  const page = await phone.signIn()
  await newMove(page)
  await touch(field(page, '单据日期'))
  await tap(page, '确定')
  expect(await submit(page)).toMatchObject({
    outShelfCode: 'W101-A-01',
    inWarehouseCode: 'W102',
    moveDetailList: [{ itemCode: 'M-1001', moveQuantity: '12.5' }],
  })
  await page.getByRole('heading', { name: '库存移动', exact: true }).waitFor()
  await page.goBack()
  await tap(page, /库存查询/)
  await page.getByText('冷轧钢板·M-1001').first().waitFor()
  await scan(page, 'W102&1')
  await message(page, '12.5/--/12.5')
})

test('in an edition with places for each line, they are sent with the line', async () => {
  const page = await phone.signIn('kelvarn')
  await newMove(page)
  // Here the warehouses are part of the line, while the previous edition sends its places beside
  // moveDetailList.
  expect(await submit(page)).toMatchObject({
    moveDetailList: [{ itemCode: 'M-1001', outWarehouseCode: 'W101', inWarehouseCode: 'W102', moveQuantity: '12.5' }],
  })
  await message(page, '提交成功！')
})
