/*
 * Drives the form for purchase arrivals in a browser against the embedded backend, from adding
 * materials to the arrival that is sent. The tests hold answers back, lose them, or let a
 * colleague change the same arrival, and then check that input, prices and line ids survive and
 * that goods are not stocked twice. Calls are recorded for the whole test, the colleague's
 * included, so the expected counts cover earlier calls to the same ending too.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { PurchaseArrival } from '@/business/purchasing/records'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, press, scan, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const supplier = () => field('供应商')
const toLines = () => page.getByRole('tab', { name: '物料明细' }).click()
const toHead = () => page.getByRole('tab', { name: '基本信息' }).click()
/**
 * Compares the prices from the first line on; an empty string stands for a line without a price.
 * Further lines are not noticed.
 */
const expectPrices = async (...expected: string[]) => {
  for (const [at, price] of expected.entries()) await expect.element(field('采购单价', at)).toHaveValue(price)
}
const sentArrivals = (ending: string) => app.backend.sent(ending) as PurchaseArrival[]
/** Waits for the given number of calls, and returns the arrival that the last one has sent. */
async function lastSentArrival(ending: string, times = 1) {
  // The call may start after the tap has returned, hence the polling. The exact length makes a
  // surplus call fail the test.
  await expect.poll(() => sentArrivals(ending)).toHaveLength(times)
  return sentArrivals(ending)[times - 1]
}

test('materials can be scanned in quick succession, and get the prices of the current supplier', async () => {
  // The answer is held while the page opens, so the purchase type has to appear without waiting
  // for it.
  const releaseTypes = app.hold('cgType')
  await app.open('/pages/vqlmc/purchaseArrival/detail?isCreateByMertarials=true')
  await expect.element(field('采购类型')).toHaveValue('普通采购')
  releaseTypes()
  await toLines()
  await scan('M-2001')
  await message('请选择供应商')
  // Without a supplier the scan is refused before the material is even looked up.
  expect(app.backend.sent('queryProductByCode')).toEqual([])

  // Holding both answers lets the supplier change while the material and the first supplier's
  // prices are still on their way.
  const releasePrices = app.hold('getPrice', 'GYS-01')
  const releaseMaterial = app.hold('queryProductByCode', 'M-2001')
  await pick(supplier(), /宁波/)
  // The first code is scanned twice, since nothing seems to happen.
  await scan('M-2001', 'M-2001', 'X-1', 'M-2002')
  // The unknown code is reported although the code before it has no answer yet.
  await message('该物料不存在或者被禁用')
  await pick(supplier(), /南京/)
  await toLines()
  await expect.element(field('送货数量')).not.toBeInTheDocument()
  releaseMaterial()
  await expect.element(field('送货数量', 1)).toBeVisible()
  // The prices of the supplier selected first arrive last, and must not replace those of the
  // current one.
  releasePrices()
  // Two lines in all: the code that was scanned twice has made only one.
  await expect.element(field('送货数量', 2)).not.toBeInTheDocument()
  await expectPrices('0.4', '')

  await field('送货数量', 1).fill('10')
  await toHead()
  // Held again, so that a price can be typed before the supplier's prices arrive. The typed 12.9
  // must stay, while the untouched line gets 0.35.
  const releaseOtherPrices = app.hold('getPrice', 'GYS-01')
  await pick(supplier(), /宁波/)
  await toLines()
  // The field still has the focus.
  await field('采购单价', 1).fill('12.9')
  releaseOtherPrices()
  await expectPrices('0.35', '12.9')
  await tap('送货')
  // The first line still has no quantity, which blocks the delivery.
  await message('送货明细需大于0！')
  await field('每件数量').fill('12')
  await field('件数').fill('3')
  await tap('送货')
  await message('操作成功')
  const { purchaseArrivalDetailInfoVOS: lines, ...head } = await lastSentArrival('createArrival')
  expect(head).toMatchObject({ status: 'delivery', vendorCode: 'GYS-01', purchaser: '陈立群', purchaserId: 'user-standard' })
  // The quantity of the first line follows from its packages: 12 × 3 = 36, and 36 × 0.35 = 12.6.
  // The second line gives 10 × 12.9 = 129.
  expect(lines).toMatchObject([
    { itemCode: 'M-2001', shipQuantity: 36, arrivalQuantity: 36, boxNum: 3, arrivalPrice: 0.35, arrivalAmount: 12.6 },
    { itemCode: 'M-2002', shipQuantity: 10, arrivalQuantity: 10, arrivalPrice: 12.9, arrivalAmount: 129 },
  ])
  // New lines are sent without the id of their material, and without the internal field `calculatedFields`.
  expect(lines!.some(line => 'id' in line || 'calculatedFields' in line)).toBe(false)
})

test('an arrival without an order is created once, and updated when it is saved again', async () => {
  await app.open('/pages/vqlmc/purchaseArrival/index')
  await tap('新增')
  await tap('从物料新增')
  await tap('确定')
  await pick(supplier(), /宝山/)
  await toLines()
  await tap('添加物料')
  await choice(/M-1001/).click()
  // Selected materials stay selected during the next search.
  await page.getByRole('searchbox').fill('M-2001')
  await userEvent.keyboard('{Enter}')
  await expect.element(choice(/M-1001/)).not.toBeInTheDocument()
  await choice(/M-2001/).click()
  await tap('确认(2)')
  await field('送货数量').fill('25')
  await field('送货数量', 1).fill('3')
  // The backend stores the arrival, but the form never learns of it. Saving again therefore asks
  // first, and cancelling must not send a second call.
  app.loseOnce('createArrival')
  await tap('保存')
  await message(/网络连接失败/)
  await tap('保存')
  await message(/可能已经生效/)
  await tap('取消')
  expect(sentArrivals('createArrival')).toHaveLength(1)
  await back()
  await tap('仍要离开')

  // The arrival is in the list, which shows that the call with the lost answer took effect.
  await page.getByText('宝山钢材贸易有限公司').first().click()
  await toLines()
  await expect.element(field('送货数量')).toHaveValue('25')
  await expectPrices('5.62')
  // These become the lines at index 2 and 3, behind the two stored ones.
  await scan('M-1002', 'M-1003')
  await expect.element(field('送货数量', 3)).toBeVisible()
  // A line that is not stored yet is deleted without a call.
  press(button('删除', 3))
  await expect.element(field('送货数量', 3)).not.toBeInTheDocument()
  expect(app.backend.calls.filter(({ method }) => method === 'DELETE')).toEqual([])
  // This input belongs to M-1002, which moves up to index 1 once the line before it is deleted.
  await field('送货数量', 2).fill('7.5')
  // The answer to deleting a stored line is lost: the arrival is reloaded, and all input stays.
  app.loseOnce('')
  press(button('删除', 1))
  await expect.element(field('送货数量', 2)).not.toBeInTheDocument()
  await tap('保存')
  await message('操作成功')
  const { purchaseArrivalDetailInfoVOS: lines, ...head } = await lastSentArrival('updateHandArrivalAndDetail')
  expect(head).toMatchObject({ status: 'newing', purchaser: '陈立群', purchaserId: 'user-standard' })
  // M-1001 and M-1002 remain, since one stored and one new line were deleted.
  expect(lines).toMatchObject([
    { id: expect.any(String), shipQuantity: 25 },
    { itemCode: 'M-1002', shipQuantity: 7.5 },
  ])
})

/** Stores an arrival without an order, and opens its lines. */
async function openStored(vendorCode: string, ...lines: { itemCode: string; shipQuantity: number; arrivalPrice?: number }[]) {
  await app.open('/pages/vqlmc/purchaseArrival/index')
  const arrival = { vendorCode, status: 'newing', purchaseArrivalDetailInfoVOS: lines }
  const { id } = (await callAsColleague(app, 'purchaseArrival/createArrival', arrival)) as PurchaseArrival
  // The address carries the kind and the status of the arrival as well as its id.
  await app.open(`/pages/vqlmc/purchaseArrival/detail?id=${id}&isEdit=true&arrivalType=arrivalHand&status=newing`)
  await toLines()
  // Waits until the stored lines are shown, so that a test does not type into a form that is still
  // loading.
  await expect.element(field('送货数量')).toHaveValue(`${lines[0].shipQuantity}`)
  // Read again after storing, so that callers who change the arrival as a colleague start from
  // what the backend holds.
  return (await callAsColleague(app, `purchaseArrival/info/${id}`, {})) as PurchaseArrival
}
const stockIns = () => app.backend.calls.filter(({ path }) => path.includes('autoStockInByWeb'))

test('agreed prices come back after another supplier was selected by mistake', async () => {
  const steel = { itemCode: 'M-1001', shipQuantity: 100, arrivalPrice: 5.1 }
  await openStored('GYS-02', steel, { itemCode: 'M-2001', shipQuantity: 50, arrivalPrice: 0.3 })
  // The wrong supplier has no price for M-1001, so that field becomes empty. Going back must
  // restore the agreed 5.1, not the 5.62 that a new line gets from this supplier.
  for (const [name, ...expectedPrices] of [
    [/宁波/, '', '0.35'],
    [/宝山/, '5.1', '0.3'],
  ] as const) {
    await toHead()
    await pick(supplier(), name)
    await toLines()
    await expectPrices(...expectedPrices)
  }
  await tap('送货')
  await message('操作成功')
  // The amounts follow the restored prices: 100 × 5.1 = 510 and 50 × 0.3 = 15.
  expect(await lastSentArrival('updateHandArrivalAndDetail')).toMatchObject({
    vendorCode: 'GYS-02',
    purchaseArrivalDetailInfoVOS: [
      { arrivalPrice: 5.1, arrivalAmount: 510 },
      { arrivalPrice: 0.3, arrivalAmount: 15 },
    ],
  })
})

test('goods without an order go into stock once, also if the answer to their delivery is lost', async () => {
  await openStored('GYS-01', { itemCode: 'M-2001', shipQuantity: 5 })
  await scan('M-2002')
  await field('送货数量', 1).fill('7')
  app.loseOnce('updateHandArrivalAndDetail')
  await tap('保存')
  await message(/网络连接失败/)
  // The answer to the delivery is lost as well, yet the user is told that it succeeded.
  app.loseOnce('updateHandArrivalAndDetail')
  await tap('送货')
  await message('操作成功')
  const { status, purchaseArrivalDetailInfoVOS: lines } = await lastSentArrival('updateHandArrivalAndDetail', 2)
  expect(status).toBe('delivery')
  // The first call has stored the added line, though its answer was lost.
  expect(lines).toEqual([
    expect.objectContaining({ itemCode: 'M-2001', id: expect.any(String) }),
    expect.objectContaining({ itemCode: 'M-2002', id: expect.any(String), shipQuantity: 7 }),
  ])
  // Exactly one call, neither missing nor repeated after the lost answer.
  await expect.poll(stockIns).toHaveLength(1)
})

test('an arrival without an order can be counted once a colleague has delivered it', async () => {
  const storedArrival = await openStored('GYS-03', { itemCode: 'M-2003', shipQuantity: 5 })
  // The status changes while the form is open, so the quantity typed next is based on an outdated
  // arrival.
  await callAsColleague(app, 'purchaseArrival/updateHandArrivalAndDetail', { ...storedArrival, status: 'delivery' })
  await field('送货数量').fill('9')
  await tap('保存')
  await message('内容刚刚更新')
  // After delivery the form moves on to counting: saving disappears, and the arrived quantity can
  // be entered.
  await expect.element(button('保存')).not.toBeInTheDocument()
  await field('到货数量').fill('6')
  await tap('确认到货')
  await message(/的到货数量不能超过送货数量！/)
  await field('到货数量').fill('4')
  await tap('确认到货')
  await message('操作成功')
  // The delivered 5 is sent, not the 9 typed too late. 6 exceeded it and was refused, while 4 is
  // accepted.
  expect(await lastSentArrival('updateArrivalAndDetail')).toMatchObject({
    status: 'confirmed',
    purchaseArrivalDetailInfoVOS: [{ shipQuantity: 5, arrivalQuantity: '4' }],
  })
  await expect.poll(stockIns).toHaveLength(1)
})

test('a typed price is multiplied by the quantity that a colleague has changed meanwhile', async () => {
  await app.open('/pages/vqlmc/purchaseArrival/index')
  await page.getByText('宝山钢材贸易有限公司').first().click()
  await toLines()
  await field('采购单价').fill('4')
  // Moves the focus out of the price field, which completes the input of 4.
  await field('送货数量').click()
  await field('采购单价').fill('88..5')
  await tap('保存')
  await message('“88..5”无法识别，请重新输入')
  // The query is part of the hash, so it is not found in `location.search`.
  const id = new URLSearchParams(location.hash.split('?')[1]).get('id')
  const storedArrival = (await callAsColleague(app, `purchaseArrival/info/${id}`, {})) as PurchaseArrival
  const lines = storedArrival.purchaseArrivalDetailInfoVOS!.map(line => ({ ...line, shipQuantity: 20 }))
  await callAsColleague(app, 'purchaseArrival/updateArrivalAndDetail', { ...storedArrival, purchaseArrivalDetailInfoVOS: lines })
  await tap('添加物料')
  await choice(/M-1001/).click()
  await tap('确认')
  // Adding a material brings in the colleague's quantity, while the typed price remains.
  await expect.element(field('送货数量')).toHaveValue('20')
  await tap('保存')
  await message('操作成功')
  // The first call was the colleague's.
  const [line] = (await lastSentArrival('updateArrivalAndDetail', 2)).purchaseArrivalDetailInfoVOS!
  // The unreadable text has not replaced the price: 20 × 4 = 80.
  expect(line).toMatchObject({ shipQuantity: 20, arrivalPrice: 4, arrivalAmount: 80 })
})

test('input for ordered goods stays when more lines are added', async () => {
  await app.open('/pages/vqlmc/purchaseArrival/index')
  await page.getByText('宝山钢材贸易有限公司').first().click()
  await pick(field('采购员'), '韩雪')
  await field('销售订单').click()
  await page.getByText('输送线支架').click()
  await expect.element(field('销售订单')).toHaveValue('SO2612001 [10]')
  await toLines()
  await field('每件数量').fill('12')
  await field('件数').fill('9')
  await tap('添加物料')
  // 9 packages of 12 are at least 108, more than the order has left. The first tap only brings
  // this message, so the button is tapped again.
  await message('送货数量不能大于订单剩余数量')
  await tap('添加物料')
  await choice(/M-1001/).click()
  await tap('确认')
  await expect.element(field('送货数量', 1)).toBeVisible()
  await expect.element(field('件数')).toHaveValue('9')
  await tap('保存')
  // The refused quantity is empty although the package count still shows 9, so saving is refused
  // too.
  await message('送货明细需大于0！')
  await field('件数').fill('4')
  await tap('保存')
  await message('操作成功')
  const { purchaseArrivalDetailInfoVOS: lines, ...head } = await lastSentArrival('updateArrivalAndDetail')
  expect(head).toMatchObject({
    purchaser: '韩雪',
    purchaserId: 'user-hanxue',
    salesOrderNoList: 'SO2612001',
    salesOrderLineNo: '10',
  })
  // 4 packages of 12 make 48, and the rest of 6 beside them gives 54.
  expect(lines).toMatchObject([{ itemCode: 'M-1002', packageSize: 12, boxNum: 4, shipQuantity: 54 }, { itemCode: 'M-1001' }])
})
