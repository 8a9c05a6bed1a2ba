/*
 * Drives the page that creates arrivals from open order lines, and checks both its messages and
 * the requests that reach the simulated backend. Quantities are typed per line, while ticks decide
 * which lines are sent. The tests also change the situation between typing and sending: by a
 * search, a colleague's delivery or a lost response. Steps within a test build on each other,
 * since a quantity typed early can cause a later question.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, field, message, pause, pick, sleep, tap } from '@/testing/phone'
import { searchLines, usePurchasing } from '@/testing/purchasing'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const { open, line, arrivals } = usePurchasing(app)
const createdArrivals = () => app.backend.sent('purchaseArrival/createByPurchaseOrder')

test('entered quantities are limited to the open quantity, and delivered goods are booked into stock', async () => {
  await open('purchaseArrival/chooseOrders')
  await expect.element(line('M-2001')).toBeVisible()
  await tap('送货')
  await message('请至少选择一个采购订单！')
  // Typing does not tick a line, so nothing is delivered by accident.
  await field('送货数量', 1).fill('2')
  await field('送货数量').fill('281')
  await expect.element(line('M-2001')).not.toBeChecked()
  await line('M-2001').click()
  await tap('送货')
  await message('物料代码[M-2001]的送货数量大于需求数量！')
  await field('送货数量').fill('99.6')
  // Rounding happens when the field loses focus, so the test leaves it to turn 99.6 into 100.
  await userEvent.tab()
  await message('送货数量已调整为100，请核对')
  await pick(page.getByText('原料仓').first(), '成品仓')
  await expect.element(field('送货数量')).toHaveValue('100')
  // The user has not requested this call, so its failure is not shown.
  app.backend.reply('purchaseArrival/autoStockInByWeb/{arrivalNo}', refuse(500, '库存服务繁忙'))
  await tap('送货')
  // The 2 typed for M-2004 at the start is still unticked. After confirmation, the request
  // contains only row 10.
  await message('物料代码[M-2004]已填写送货数量但未勾选，提交后将丢失。')
  await tap('仍要提交')
  await message('保存成功！')
  await expect.poll(createdArrivals).toEqual([
    expect.objectContaining({
      status: 'delivery',
      purchaseType: 'NORMAL',
      purchaser: '林晓梅',
      purchaseArrivalDetailInfoVOS: [
        expect.objectContaining({ orderRowIndex: 10, shipQuantity: 100, arrivalQuantity: 100, storageCode: 'W102', urgent: 'Y' }),
      ],
    }),
  ])
  const [{ arrivalNo }] = await arrivals()
  expect(app.backend.calls.map(({ path }) => path)).toContainEqual(expect.stringMatching(`autoStockInByWeb/${arrivalNo}$`))
  // Gives a message time to appear; without the wait, the check for its absence could pass too
  // early.
  await pause()
  await expect.element(page.getByText('库存服务繁忙')).not.toBeInTheDocument()
})

test('input for a line is restored after a search, and leaving the page asks for confirmation', async () => {
  await open('purchaseArrival/chooseOrders')
  await field('送货数量').fill('3')
  await line('M-2001').click()
  await searchLines('M-2004')
  await expect.element(line('M-2001')).not.toBeInTheDocument()
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await field('送货数量').fill('2')
  await line('M-2004').click()
  await tap('保存')
  // M-2001 was ticked before the search, but only its quantity has survived.
  await message('物料代码[M-2001]已填写送货数量但未勾选，提交后将丢失。')
  await tap('取消')
  await searchLines('')
  // Clearing the search drops the tick of M-2004 as well, so both lines are ticked again before
  // saving.
  await line('M-2001').click()
  await line('M-2004').click()
  await tap('保存')
  await message('保存成功！')
  await expect.poll(createdArrivals).toMatchObject([{ purchaseArrivalDetailInfoVOS: [{ shipQuantity: 3 }, { shipQuantity: 2 }] }])
})

test('after the phone was asleep, open quantities are updated while input and ticks are kept', async () => {
  await open('purchaseArrival/chooseOrders')
  await field('送货数量').fill('100')
  await line('M-2001').click()
  // Takes 200 of the 280 open pieces. The remaining 80 are fewer than the 100 already typed, so
  // sending must fail.
  const deliveredLine = { orderNo: 'CD26121022', orderRowIndex: 10, shipQuantity: 200, arrivalQuantity: 200 }
  const arrival = { status: 'delivery', purchaseType: 'NORMAL', purchaseArrivalDetailInfoVOS: [deliveredLine] }
  await sleep(() => callAsColleague(app, 'purchaseArrival/createByPurchaseOrder', arrival))
  await expect.element(line('M-2001')).toHaveTextContent(/未到货80 件/)
  await expect.element(line('M-2001')).toBeChecked()
  await tap('送货')
  await message('物料代码[M-2001]的送货数量大于需求数量！')
  // Exactly the open quantity is accepted; the limit is inclusive.
  await field('送货数量').fill('80')
  await tap('送货')
  await message('保存成功！')
})

test('after a lost response, the user has to confirm before the same lines are sent again', async () => {
  await open('purchaseArrival/chooseOrders')
  const countBefore = (await arrivals()).length
  await line('M-2004').click()
  await field('送货数量', 1).fill('2')
  // Only the response is lost: the arrival is stored although the page reports a network failure,
  // as the count below shows.
  app.loseOnce('createByPurchaseOrder')
  await tap('保存')
  await message('网络连接失败，请检查网络')
  // The other button asks as well, because the question depends on the lines and not on the status
  // sent.
  await tap('送货')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  expect(createdArrivals()).toHaveLength(1)
  expect(await arrivals()).toHaveLength(countBefore + 1)
  // The ticked lines may have been delivered. The question also appears after the page was opened again.
  await back()
  await message(/可能已经生效。离开后请先核对/)
  await tap('仍要离开')
  await open('purchaseArrival/chooseOrders')
  await line('M-2004').click()
  // A different quantity does not avoid the question either.
  await field('送货数量', 1).fill('1')
  await tap('保存')
  await message(/上次提交没有收到回复/)
  await tap('确定')
  await message('保存成功！')
  await open('purchaseArrival/chooseOrders')
  // M-2001 was not part of the unanswered request, so it is saved without a question.
  await line('M-2001').click()
  await field('送货数量').fill('1')
  await tap('保存')
  await message('保存成功！')
})
