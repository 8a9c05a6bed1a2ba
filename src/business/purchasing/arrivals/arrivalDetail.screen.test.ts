/*
 * Drives the page of an arrival like a user and checks both what is shown and what is sent to the
 * simulated backend. A test typically opens an arrival from the list, edits or counts its lines
 * and then looks at the recorded requests. Lost responses, delayed replies and changes by a
 * colleague are staged through `app` and `callAsColleague`, to show that nothing is sent twice,
 * overwritten or forgotten. Some cases run for two lists, `purchaseArrival` and
 * `supplierDeliveryManage`, which have to behave alike.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, press, sleep, tap } from '@/testing/phone'
import { usePurchasing } from '@/testing/purchasing'
import { callAsColleague } from '@/testing/warehouse'
import type { PurchaseArrival } from '../records'

const app = useApp()
const { open, line, arrivals } = usePurchasing(app)
/**
 * Bodies of the update requests so far. Saving, delivering and confirming all use this endpoint,
 * so an empty list proves that a check stopped the action, and a length of 1 that it was not
 * repeated.
 */
const sentArrivals = () => app.backend.sent('updateArrivalAndDetail') as PurchaseArrival[]

/** Opens the lines of the first arrival with this status. */
async function openLines(status: string, arrivalConfirm: string) {
  // The list has to be open before `arrivals()` is read, since the number found there is clicked
  // in it. The status and `arrivalConfirm` together decide whether the lines can be edited or
  // counted: the tests use 'newing' with 'N' for editing, and 'delivery' with 'Y' for counting.
  await open('purchaseArrival/index')
  const matchingArrival = (await arrivals()).find(
    arrival => arrival.status === status && arrival.arrivalConfirm === arrivalConfirm,
  )!
  await page.getByText(matchingArrival.arrivalNo).click()
  await page.getByRole('tab', { name: '物料明细' }).click()
  return matchingArrival
}

// Follows two lines from input to request. 12.349 is cut to 12.34, not rounded to 12.35, and
// survives the visit to the page where the second line is chosen. The second line is refused at
// 150.01 and accepted at 150, so the remaining quantity itself is still allowed.
test('input is kept while lines are added, and is sent with the delivery', async () => {
  const { arrivalNo } = await openLines('newing', 'N')
  await field('送货数量').fill('12.349')
  await userEvent.tab()
  await message('送货数量已调整为12.34，请核对')
  await pick(page.getByText('原料仓'), '成品仓')
  await tap('添加物料')
  await message('选择采购订单')
  // Only goods of the same supplier can be added.
  await expect
    .poll(() => app.backend.sent('getDetailListByArrival').pop())
    .toMatchObject({ vendorCode: 'GYS-02', purchaseType: 'NORMAL' })
  await line('M-1001').click()
  await tap('确认')
  await expect.element(field('送货数量')).toHaveValue('12.34')
  await field('送货数量', 1).fill('150.01')
  // Moving the focus to the other field ends the input of 150.01, which triggers the check against
  // the remaining quantity.
  await field('送货数量').click()
  await message('送货数量不能大于订单剩余数量')
  await tap('送货')
  await message('送货数量须大于0')
  // The attempt to deliver was refused in the page, so no request may have gone out.
  expect(sentArrivals()).toEqual([])
  await field('送货数量', 1).fill('150')
  await tap('送货')
  await message('操作成功')
  await expect.poll(sentArrivals).toHaveLength(1)
  // Separates the lines from the header, so that each can be compared on its own. A delivery sends
  // the shipped quantity as the arrived quantity too, here 12.34 and 150.
  const [{ purchaseArrivalDetailInfoVOS: lines, ...head }] = sentArrivals()
  expect(head).toMatchObject({ arrivalNo, status: 'delivery' })
  expect(lines).toMatchObject([
    { itemCode: 'M-1002', shipQuantity: 12.34, arrivalQuantity: 12.34, storageCode: 'W102' },
    { itemCode: 'M-1001', shipQuantity: 150, arrivalQuantity: 150, storageCode: 'W101' },
  ])
})

// The ids here are the numbers 1 to 60, while the type of a line has text. The line with index 50,
// thus id 51, is the only one with quantity 0, and is far enough down that it is out of view until
// the page scrolls to it.
test('an invalid line of a long arrival is scrolled into view, even if ids are numbers', async () => {
  await open('purchaseArrival/index')
  const { id, arrivalNo } = (await arrivals()).find(({ status }) => status === 'newing')!
  // Fetched before the reply is replaced below, so that the header stays a real one and only the
  // lines are made up.
  const storedArrival = (await callAsColleague(app, `purchaseArrival/info/${id}`, {})) as PurchaseArrival
  const lines = Array.from({ length: 60 }, (_, at) => ({ id: at + 1, itemCode: `M-${at}`, shipQuantity: at === 50 ? 0 : 1 }))
  app.backend.reply(`purchaseArrival/info/${id}`, { ...storedArrival, purchaseArrivalDetailInfoVOS: lines })
  await page.getByText(arrivalNo).click()
  await page.getByRole('tab', { name: '物料明细' }).click()
  await tap('送货')
  await message('送货数量须大于0')
  await expect.element(page.getByText('M-50', { exact: true })).toBeInViewport()
})

// First leaves without input, then with a count of 18. After the first `back()` the number can be
// clicked in the list at once, which shows that no question was in the way.
test('the back key asks for confirmation only if a count would be lost', async () => {
  const { arrivalNo } = await openLines('delivery', 'Y')
  await expect.element(field('到货数量')).toBeVisible()
  await back()
  await page.getByText(arrivalNo).click()
  await page.getByRole('tab', { name: '物料明细' }).click()
  await field('到货数量').fill('18')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await expect.element(field('到货数量')).toHaveValue('18')
})

// Passes the checks in turn: 21 is more than was delivered, and 18.5 is cut to 18. The cut also
// stops the confirmation, so that the user can look at the new number, and a second tap is needed
// to send it.
test('a count is confirmed only once, even if the response is lost', async () => {
  const { arrivalNo } = await openLines('delivery', 'Y')
  await expect.element(field('送货数量')).not.toBeInTheDocument()
  await field('到货数量').fill('21')
  await tap('确认到货')
  await message(/的到货数量不能超过送货数量！/)
  await field('到货数量').fill('18.5')
  await tap('确认到货')
  await message('到货数量已调整为18，请核对')
  expect(sentArrivals()).toEqual([])
  // The update reaches the backend but its answer does not come back. The page has to find out
  // from the stored status that it succeeded, instead of sending the update again.
  app.loseOnce('updateArrivalAndDetail')
  await tap('确认到货')
  await message('操作成功')
  await expect.poll(sentArrivals).toEqual([expect.objectContaining({ status: 'confirmed' })])
  await expect.element(choice(arrivalNo)).toBeVisible()
  expect((await arrivals()).find(arrival => arrival.arrivalNo === arrivalNo)).toMatchObject({ status: 'confirmed' })
  await expect.element(button('确认到货')).not.toBeInTheDocument()
})

// Here the connection stays away after the update, so the page cannot verify the result until the
// user reloads. The booking into stock follows the confirmation as a separate request, and must
// still be made then, exactly once.
test('counted goods are booked into stock, even if the success only shows after a reload', async () => {
  const { arrivalNo } = await openLines('delivery', 'Y')
  // The path ends with the number of the arrival, so bookings of other arrivals are not counted.
  const stockIns = () => app.backend.calls.filter(({ path }) => path.endsWith(`autoStockInByWeb/${arrivalNo}`))
  const giveNetwork = app.loseFrom('updateArrivalAndDetail')
  await tap('确认到货')
  await expect.element(button('加载失败，点击重试')).toBeVisible()
  giveNetwork()
  await tap('加载失败，点击重试')
  await expect.element(button('确认到货')).not.toBeInTheDocument()
  await expect.poll(stockIns).toHaveLength(1)
})

// The colleague changes the status after the page has loaded, so the page learns of it only when
// it tries to save.
test('an arrival that a colleague has delivered in the meantime becomes read-only', async () => {
  const { id } = await openLines('newing', 'N')
  await field('送货数量').fill('12')
  const storedArrival = (await callAsColleague(app, `purchaseArrival/info/${id}`, {})) as PurchaseArrival
  await callAsColleague(app, 'purchaseArrival/updateArrivalAndDetail', { ...storedArrival, status: 'delivery' })
  await tap('保存')
  await message('到货单状态已变化，不能再修改')
  await expect.element(button('保存')).not.toBeInTheDocument()
  // The page has to show 30 now, although 12 was typed before: input is not kept once the arrival
  // has another status.
  await message('30')
})

test.each(['purchaseArrival', 'supplierDeliveryManage'])(
  '%s: a deleted line does not come back if the response is lost',
  async list => {
    await open(`${list}/index`)
    await page.getByText('新建').first().click()
    await page.getByRole('tab', { name: '物料明细' }).click()
    await expect.element(field('送货数量')).toBeVisible()
    await tap('添加物料')
    await line('M-').click()
    await tap('确认')
    // Only the added line gets quantity 1. After the deletion the first field shows 1, which
    // proves that the older line is gone and the added one has moved up.
    await field('送货数量', 1).fill('1')
    app.loseOnce('')
    press(button('删除'))
    await message('操作成功')
    await expect.element(field('送货数量', 1)).not.toBeInTheDocument()
    await expect.element(field('送货数量')).toHaveValue('1')
    await tap('送货')
    // Arrays must have equal length to match, so this fails if the deleted line is sent along or
    // if there is a second request.
    await expect
      .poll(() => sentArrivals().map(({ purchaseArrivalDetailInfoVOS: lines }) => lines))
      .toMatchObject([[{ shipQuantity: 1 }]])
  },
)

/**
 * Has a saved quantity of 5 but nothing left in `syQty`. Checked against that remainder alone, 5 >
 * 0 would be refused.
 */
const announcedLine = { id: 'l1', primaryCode: 'l1', itemCode: 'M1', shipQuantity: 5, syQty: 0 }
/**
 * The opposite case: nothing is saved, but 3 remain. The supplier page is expected to propose
 * these 3, so that [5, 0] becomes [5, 3] in the request.
 */
const lineWithoutQuantity = { id: 'l2', primaryCode: 'l2', itemCode: 'M2', shipQuantity: 0, syQty: 3 }
test.each([
  [
    'purchaseArrival',
    'purchaseArrival/info/{id}',
    { arrivalNo: 'DH1', status: 'newing', purchaseArrivalDetailInfoVOS: [announcedLine] },
  ],
  ['supplierDeliveryManage', 'purchaseArrivalDetail/getList', { list: [announcedLine, lineWithoutQuantity] }],
])('%s: saved quantities can be delivered even if their order has no remaining quantity', async (list, path, answer) => {
  app.backend.reply(path, answer)
  app.backend.reply('updateArrivalAndDetail', null)
  await open(`${list}/index`)
  await page.getByText('新建').first().click()
  await tap('送货')
  await expect
    .poll(() => sentArrivals().map(({ purchaseArrivalDetailInfoVOS: lines }) => lines?.map(({ shipQuantity }) => shipQuantity)))
    .toEqual([list === 'purchaseArrival' ? [5] : [5, 3]])
})

// After voiding, the page returns to the list, where no document with the status 新建 may be left.
test.each(['purchaseArrival', 'supplierDeliveryManage'])('%s: a document can be voided', async list => {
  await open(`${list}/index`)
  await page.getByText('新建').first().click()
  await tap('作废')
  await tap('确定')
  await message('操作成功')
  await expect.element(page.getByText('新建')).not.toBeInTheDocument()
})

// Deleting the last line must leave the document open with an empty list, to which goods can still
// be added.
test.each(['purchaseArrival', 'supplierDeliveryManage'])(
  '%s: the only line can be deleted, and another one added',
  async list => {
    await open(`${list}/index`)
    await page.getByText('新建').first().click()
    await page.getByRole('tab', { name: '物料明细' }).click()
    await expect.element(field('送货数量')).toBeVisible()
    press(button('删除'))
    await message('删除成功')
    await expect.element(field('送货数量')).not.toBeInTheDocument()
    await tap('添加物料')
    await line('M-').click()
    await tap('确认')
    await expect.element(field('送货数量')).toBeVisible()
  },
)

// The types are held back while the picker is asked for, and the arrival changes in the meantime.
// Without the names the field can only show the code OUTSOURCE. Once they arrive, confirming the
// picker without moving it must give the name of that same type, not the one that was current at
// the tap.
test('the picker for purchase types starts with the current type, even if it has changed while the types were loading', async () => {
  const give = app.hold('cgType')
  await open('purchaseArrival/index')
  const { id, arrivalNo } = (await arrivals()).find(({ status }) => status === 'newing')!
  const info = `purchaseArrival/info/${id}`
  const storedArrival = (await callAsColleague(app, info, {})) as PurchaseArrival
  await page.getByText(arrivalNo).click()
  await field('采购类型').click()
  await sleep(() => app.backend.reply(info, { ...storedArrival, purchaseType: 'OUTSOURCE' }))
  await expect.element(field('采购类型')).toHaveValue('OUTSOURCE')
  give()
  await tap('确定')
  await expect.element(field('采购类型')).toHaveValue('委外采购')
})
