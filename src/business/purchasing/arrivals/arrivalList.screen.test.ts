/*
 * Covers the list of arrivals and the page that submits arrived goods to inspection. Arrivals are
 * ticked in the list, their numbers are passed on to the inspection page, and that page sends the
 * quantities of the lines left ticked. Much of it concerns what happens to ticks and input when
 * the data changes underneath: more pages, deletions, or a colleague who was faster. Scanning and
 * the status filter are checked at the end, with labels supplied by a simulated device.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, press, scrollTo, sleep, tap } from '@/testing/phone'
import { usePurchasing } from '@/testing/purchasing'
import { callAsColleague } from '@/testing/warehouse'
import type { InspectionLine, PurchaseArrival } from '../records'

const app = useApp()
const device = useFakeHost()
const { open, arrivals } = usePurchasing(app)
const sent = (ending: string) => app.backend.sent(ending)

/**
 * Mirrors the condition under which the list accepts a tick, so that the tests can choose suitable
 * arrivals from the sample data.
 */
const canBeTicked = ({ status, arrivalConfirm, wholeCensorship }: PurchaseArrival) =>
  status === 'delivery' && arrivalConfirm === 'N' && wholeCensorship !== 1

// Goes all the way from ticks to the request, with a refused tick, a refused quantity and an
// attempt to leave in between.
test('only arrived goods can be ticked and submitted to inspection', async () => {
  await open('purchaseArrival/index')
  const allArrivals = await arrivals()
  const [first, second] = allArrivals.filter(canBeTicked)
  const newArrival = allArrivals.find(({ status }) => status === 'newing')!

  // The second arrival is ticked before the first on purpose. The request below still has them in
  // the order of the list.
  await choice(second.arrivalNo).click()
  await choice(first.arrivalNo).click()
  await choice(newArrival.arrivalNo).click()
  await message('此状态无法选择！')
  await tap('送检（2）')

  await expect.element(field('本次送检数量', 1)).toBeVisible()
  expect(sent('getCensorshipInfo').pop()).toEqual([first.arrivalNo, second.arrivalNo])
  await field('本次送检数量').fill('1000')
  await tap('保存')
  await message('存在本次送检数量大于到货数量的情况')
  await field('本次送检数量').fill('20.5')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  // Unticking a line here leaves it out of the request, so a single line is expected below, with
  // the quantity as it was typed.
  await page.getByRole('checkbox', { name: second.arrivalNo }).click()
  await tap('保存')
  await message('送检成功！')
  await expect
    .poll(() => sent('censorshipArrivalDetail'))
    .toEqual([[expect.objectContaining({ arrivalNo: first.arrivalNo, currentQuantity: '20.5', isChecked: true })]])
  // The ticks are gone afterwards, without a message.
  await expect.element(button('送检')).toBeVisible()
  expect(page.getByText('勾选已清空').elements()).toEqual([])
})

// Rows that come a second time must neither lose their tick nor count twice.
test('ticked arrivals stay ticked while more pages are loaded', async () => {
  const rows = Array.from({ length: 12 }, (_, at) => ({ id: `a${at + 1}`, arrivalNo: `DH${at + 1}`, status: 'confirmed' }))
  app.backend.reply('purchaseArrival/getList', ({ body }: { body: { currentPage: number; pageSize: number } }) => {
    // Two new arrivals were added at the top after the first page was loaded.
    const from = body.currentPage === 1 ? 0 : (body.currentPage - 1) * body.pageSize - 2
    // With a page size of 5, for example, page 2 would start at index 5 - 2 = 3, so DH4 and DH5
    // would be delivered again.
    return { list: rows.slice(from, from + body.pageSize), total: rows.length }
  })
  // DH2 and DH4 are ticked on the first page and DH8 after scrolling, and all three must reach the
  // inspection page.
  await open('purchaseArrival/index')
  await choice('DH2').click()
  await choice('DH4').click()
  await scrollTo(page.getByText('DH5').first())
  await choice('DH8').click()
  await tap('送检（3）')
  await expect.poll(() => sent('getCensorshipInfo')).toEqual([['DH2', 'DH4', 'DH8']])
})

// Deleting a row reloads the list but keeps the tick. Returning from the page of an arrival clears
// it, and then the user has to be told, since the selection would otherwise vanish unnoticed.
test('ticks stay when another arrival is deleted, and the user is told when they are cleared', async () => {
  await open('purchaseArrival/index')
  const { arrivalNo } = (await arrivals()).find(canBeTicked)!
  await choice(arrivalNo).click()
  press(page.getByText('删除').first())
  await message(/成功/)
  await expect.element(button('送检（1）')).toBeVisible()
  await page.getByText(arrivalNo).click()
  await expect.element(page.getByRole('tab', { name: '基本信息' })).toBeVisible()
  await back()
  await message('勾选已清空')
  await expect.element(button('送检')).toBeVisible()
})

// The service sends the quantity as the text '12.000000'. The field has to show 12, and the
// untouched proposal is sent as the number 12, whereas typed input is sent as text.
test('the whole arrived quantity is proposed for inspection, as a number', async () => {
  app.backend.reply('purchaseArrival/getCensorshipInfo', [{ id: '1', arrivalNo: 'DH1', arrivalQuantity: '12.000000' }])
  app.backend.reply('purchaseArrival/censorshipArrivalDetail', null)
  await open('purchaseArrival/submitInspection?ids=DH1')
  await expect.element(field('本次送检数量')).toHaveValue('12')
  await tap('保存')
  await message('送检成功！')
  await expect.poll(() => sent('censorshipArrivalDetail')).toEqual([[expect.objectContaining({ currentQuantity: 12 })]])
})

// The colleague acts twice: first while the app is in the background, then while the page is open.
// In the first case one line disappears and the typed 1 stays; in the second, saving finds nothing
// left to submit.
test('lines that a colleague has submitted to inspection are not submitted again', async () => {
  await open('purchaseArrival/index')
  const numbers = (await arrivals()).filter(canBeTicked).map(({ arrivalNo }) => arrivalNo)
  const uninspectedLines = (await callAsColleague(app, 'purchaseArrival/getCensorshipInfo', numbers)) as InspectionLine[]
  const send = (line: InspectionLine) =>
    callAsColleague(app, 'purchaseArrival/censorshipArrivalDetail', [{ ...line, currentQuantity: line.arrivalQuantity }])
  // The array becomes a comma-separated list when it is inserted into the address.
  await open(`purchaseArrival/submitInspection?ids=${numbers}`)
  await field('本次送检数量').fill('1')
  await sleep(() => send(uninspectedLines[1]))
  // One line fewer means that the field with the last index no longer exists.
  await expect.element(field('本次送检数量', uninspectedLines.length - 1)).not.toBeInTheDocument()
  await expect.element(field('本次送检数量')).toHaveValue('1')
  for (const line of uninspectedLines.filter((_, at) => at !== 1)) await send(line)
  await tap('保存')
  await message('内容刚刚更新')
  await message('暂无数据')
})

test('a status that the service does not name has the same name in the filter and in the rows', async () => {
  app.backend.reply('purchaseArrival/getStatusCount', [{ prop: 'confirmed', name: '已确认', count: 3 }])
  await open('purchaseArrival/index')
  await tap('筛选')
  // The option carries the count, the field afterwards only the name, and the request the code
  // `confirmed`.
  await pick(field('单据状态'), '已确认（3）')
  await expect.element(field('单据状态')).toHaveValue('已确认')
  await expect.poll(() => sent('purchaseArrival/getList').pop()).toMatchObject({ status: 'confirmed' })
})

test('a scanned label opens its order or the inspection of its arrival', async () => {
  await open('purchaseArrival/index')
  const { arrivalNo } = (await arrivals()).find(({ wholeCensorship }) => wholeCensorship === 1)!
  // Read in this order, one for each tap: plain text, which is no label, then an arrival, then an
  // order. `type` is once a number and once text, and both have to be understood.
  device.codes = [
    'CD26121022',
    JSON.stringify({ type: 2, no: arrivalNo }),
    JSON.stringify({ type: '1', no: 'CD26121022', billType: 'URGENT', billTypeName: '紧急采购' }),
  ]
  await tap('扫码')
  await message('扫码失败，请重新扫描！')
  await tap('扫码')
  // The arrival was chosen for `wholeCensorship` 1, so nothing is left to inspect and the page
  // says so.
  await message('采购到货已全部送检或不存在需检验物料！')
  await tap('扫码')
  await message('选择采购订单')
  await expect
    .poll(() => sent('getDetailListByArrival').pop())
    .toMatchObject({ purchaseType: 'URGENT', orderNo: 'CD26121022', searchKey: '' })
  // Removes only the order number from the search; the purchase type of the label stays.
  await tap('清除采购单号：CD26121022')
  await expect.poll(() => sent('getDetailListByArrival').pop()).toMatchObject({ purchaseType: 'URGENT', orderNo: '' })
  await back()
  await expect.element(button('新增')).toBeVisible()
})
