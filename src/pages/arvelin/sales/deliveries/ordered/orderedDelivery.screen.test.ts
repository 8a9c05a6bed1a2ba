/*
 * Drives the form for ordered goods in a browser against a simulated backend, from the list of
 * orders to the request that is sent. The tests provoke failed, delayed and lost replies, and
 * check both the messages on the screen and what `requests` finds at the backend. Replies set with
 * `app.backend.reply` replace the usual data and have to be in place before the step that asks for
 * them. Quantities and amounts depend on the sample orders, so changing those breaks the
 * expectations here.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { DeliverableLines } from '@/business/sales/deliveries/records'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pick, press, sleep, tap } from '@/testing/phone'
import { loadAsColleague } from '@/testing/warehouse'

const app = useApp()
const folder = '/pages/_arvelin/kzrcom/order-list'
/**
 * Bodies of the requests to create a delivery, read afresh on each call so that `expect.poll` can
 * wait for them.
 */
const requests = () => app.backend.sent('DeliverOrder/createByOverOrder') as Record<string, unknown>[]
const card = (text: string) => page.getByRole('article').filter({ hasText: text }).first()
const quantity = field('本次发货数量')
const send = () => tap(/^确认发货/)

// Each attempt to send uncovers the next obstacle: no ticked product, then no warehouse, then a
// stock that could not be loaded. The steps therefore depend on their order.
test('some products of an order are delivered, from a chosen warehouse and in a second unit', async () => {
  await app.open(`${folder}/index`, 'arvelin')
  await expect.element(card('XS2612043').getByRole('button', { name: '发货' })).not.toBeInTheDocument()
  await card('XS2612044').getByRole('button', { name: '发货' }).click()
  await expect.element(field('客户名称')).toHaveValue('杭州恒达自动化设备有限公司')
  await tap('更多信息')
  await expect.element(field('出货方式')).toHaveValue('陆运')
  await tap('关闭')
  await tap('编辑')
  await field('客户联系人').fill('门卫')
  await field('客户联系方式').fill('0571-1')
  await expect.element(field('客户地址详情')).toHaveValue('')
  await tap('确定')

  await send()
  await message('请选择需发货的产品')
  await choice(/M-3002/).click()
  await send()
  await message('发货仓库不能为空')
  // The failed lookup has to block sending with a message of its own, and must not pass for a
  // stock that is still loading.
  app.failOnce('queryDeliverOrderStockNumByStorage')
  await pick(field('发货仓库'), '成品仓')
  await send()
  await message('未查到可用库存，请重新选择发货仓库')
  // The stock of the first warehouse arrives after another one was chosen.
  const [releaseFirst, releaseSecond] = ['W103', 'W102'].map(code => app.hold('queryDeliverOrderStockNumByStorage', code))
  await pick(field('发货仓库'), '线边仓')
  await pick(field('发货仓库'), '成品仓')
  // Sent while both stock replies are held back, so the form has to wait. Once they are in, it
  // asks the user to check the changed content and sends nothing yet.
  await send()
  releaseSecond()
  await expect.element(card('M-3002')).toHaveTextContent('2,410')
  releaseFirst()
  await message('内容有变动，请核对后再提交')
  // The ordered 30 stay as they are, since the stock of 2,410 does not limit them.
  await expect.element(quantity).toHaveValue('30')

  await tap('更多')
  // The typed 2 does not survive the choice of the unit: it becomes 1, and the quantity falls from
  // 30 to 20.
  await field('辅单位数量').fill('2')
  await pick(field('辅单位'), '托')
  await expect.element(field('辅单位数量')).toHaveValue('1')
  await expect.element(quantity).toHaveValue('20')
  await send()
  await message('操作成功')
  // The whole request is compared, so an additional field in the head fails the test. Only the
  // ticked line is sent. Its amount fits the 1,910.83 that a later test expects for 10 pieces:
  // twice that is 3,821.66.
  await expect.poll(requests).toEqual([
    {
      custCode: 'KH-001',
      omDeliverdate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
      omIsinspection: false,
      omTransType: 'TRUCK',
      omCustContract: '门卫',
      omCustContractInfo: '0571-1',
      omCustContractAddr: '',
      remark: '',
      examineFlag: '',
      omDeliverCostsList: [expect.objectContaining({ omCostItem: '运费' })],
      omDeliverEnclosureList: [],
      omDeliverProductInfoList: [
        expect.objectContaining({
          omProductmodel: 'M-3002',
          omDeliverstock: 'W102',
          omDeliverstockcn: '成品仓',
          omDeliverquantity: 20,
          omFzUnitCode: 'PAL',
          omFzDeliverQuantity: 1,
          omPackageNum: 2,
          omRemainder: 0,
          omTaxDeliverAmount: 3821.66,
        }),
      ],
    },
  ])
})

// Starts from a single line of an order, which is why the tab counts one product.
test('one line is delivered despite a warning, and only sent again after a question if the answer was lost', async () => {
  await app.open(`${folder}/index`, 'arvelin')
  await card('SO2612007').click()
  await page.getByRole('tab', { name: /销售产品/ }).click()
  await card('M-3001').getByRole('button', { name: '发货' }).click()
  await expect.element(field('客户名称')).toBeVisible()
  await page.getByRole('tab', { name: '销售产品(1)' }).click()
  await choice('全选').click()
  await pick(field('发货仓库'), '成品仓')
  await send()
  await message(/是否继续？/)
  // Cancelling the question sends nothing, so the next attempt starts again without the flag and
  // gets the same question.
  await tap('取消')
  await send()
  // Set only now, so that the lost answer is the one to the confirmed request.
  app.loseOnce('createByOverOrder')
  await tap('确定')
  await message('网络连接失败')
  await send()
  await message(/可能已经生效/)
  // The last attempt only raises the question whether the delivery already exists. There are still
  // three requests: two without the flag, and the confirmed one.
  await expect.poll(() => requests().map(({ examineFlag }) => examineFlag)).toEqual(['', '', true])
})

test('typed values are kept, and all validation errors are shown at once', async () => {
  // With 10 waiting and 6 in stock, the form proposes 6. One decimal place for money makes the
  // price 10.06 become 10.1 further down.
  const line = {
    omProductinfoid: 7,
    omProductmodel: 'M-2001',
    omProductname: null,
    omFaccode: 'F2',
    omDeliverstock: null,
    waitDeliverQuantity: '10.000000',
    stockNum: 6,
    unitMeasure: 0,
    omUnitprice: 100,
    omTaxUnitPrice: '113.000000',
    omTaxrate: '13',
    moneyDecimal: '1',
  }
  // Two of the three rows share the id 7, and the tab below counts two products.
  app.backend.reply('querySelDeliverOrderDetail', {
    checkAvailable: 'true',
    requiredStock: 'false',
    custCode: 'KH-001',
    omCustContract: null,
    omOrderRemarks: '走货梯',
    omDeliverProductInfoList: [line, line, { ...line, omProductinfoid: '8', stockNum: null }],
  })
  app.backend.reply('queryDeliverOrderStockNumByStorage', { StockNum: [{ value: 100 }] })
  app.backend.reply('createByOverOrder', null)
  const itemObj = encodeURIComponent(JSON.stringify({ type: 'proId', omOrder: '7,8' }))
  await app.open(`${folder}/send-create?itemObj=${itemObj}`, 'arvelin')
  await expect.element(field('订单备注')).toHaveValue('走货梯')
  expect(app.backend.sent('querySelDeliverOrderDetail')).toEqual([{ omOrders: '', omProductInfoIds: '7,8' }])
  // Switches the inspection on. The reply does not require a warehouse, so the first of the two
  // messages below comes from this switch alone.
  await page.getByRole('switch').click()
  await page.getByRole('tab', { name: '销售产品(2)' }).click()
  await expect.element(quantity).toHaveValue('6')
  await choice(/M-2001/).click()
  // More than the stock of 6 but less than the 10 waiting, so it breaks the limit only until
  // another warehouse brings a stock of 100.
  await quantity.fill('8')
  await send()
  await message('需要质量检测时发货仓库不能为空\n本次发货数量不能超过可用库存和待发货数量中的最小值')

  await field('发货仓库').click()
  await expect.element(button('线边仓')).not.toBeInTheDocument()
  await tap('成品仓')
  await tap('确定')
  await expect.element(card('M-2001')).toHaveTextContent('100')
  await expect.element(quantity).toHaveValue('8')
  await tap('更多')
  await field('单价(含税)').fill('10.06')
  const confirm = button(/^确认发货/)
  // Clicked straight after typing, while the price is still unrounded. This click must end in the
  // message and not in a request.
  await confirm.click()
  // The user sees the rounded price before it is sent.
  await message('单价(含税)已调整为10.1，请核对')
  // Pressed twice in a row, yet the list below has to match in length, so a second request would
  // fail the test. The amount is 8 × 10.1 = 80.8.
  press(confirm)
  press(confirm)
  await message('操作成功')
  await expect.poll(requests).toMatchObject([
    {
      omIsinspection: true,
      omDeliverProductInfoList: [{ omProductinfoid: 7, omDeliverquantity: 8, omTaxUnitPrice: 10.1, omTaxDeliverAmount: 80.8 }],
    },
  ])
})

test('the form opens even if the warehouses fail to load, and loads them again when one is chosen', async () => {
  app.backend.reply('queryDeliverStockList', refuse(500, '仓库查询失败'))
  await app.open(`${folder}/index`, 'arvelin')
  await card('XS2612044').getByRole('button', { name: '发货' }).click()
  await page.getByRole('tab', { name: /^销售产品/ }).click()
  await expect.element(quantity.first()).toBeVisible()
  await field('发货仓库').first().click()
  // Opening the picker repeats the failed request, and only then is its error shown. The good
  // reply is set afterwards for the next try.
  await message('仓库查询失败')
  app.backend.reply('queryDeliverStockList', [{ sgCode: 'W102', sgName: '成品仓' }])
  await pick(field('发货仓库').first(), '成品仓')
  await expect.element(field('发货仓库').first()).toHaveValue('成品仓')
})

// The typed 28 is above the 25 still open and is kept all the same, while the card shows the new
// limit in both cases.
test.each([
  ['who has only looked gets what is open now', '', '25'],
  ['who has entered something keeps it, and sees how much may leave', '28', '28'],
])('while the phone slept, a colleague has delivered 5 of 30: %s', async (_, typedQuantity, shownQuantity) => {
  await app.open(`${folder}/index`, 'arvelin')
  await card('XS2612044').getByRole('button', { name: '发货' }).click()
  await page.getByRole('tab', { name: /^销售产品/ }).click()
  await expect.element(quantity.first()).toHaveValue('30')
  if (typedQuantity) await quantity.first().fill(typedQuantity)
  const reply = (await loadAsColleague(app, 'om/DeliverOrder/querySelDeliverOrderDetail')) as DeliverableLines
  const [first, ...others] = reply.omDeliverProductInfoList!
  // Only the first line changes, from 30 to 25, and the rest of the reply stays real.
  const openLines = [{ ...first, waitDeliverQuantity: 25 }, ...others]
  app.backend.reply('querySelDeliverOrderDetail', { ...reply, omDeliverProductInfoList: openLines })
  await sleep()
  await expect.element(card('M-3002')).toHaveTextContent(/待发货25 件/)
  await expect.element(quantity.first()).toHaveValue(shownQuantity)
  // The amount is calculated on the visible card.
  await quantity.first().fill('10')
  // Moving to the quantity of the second line leaves the first field, which completes the input
  // there.
  await field('本次发货数量', 1).click()
  await expect.element(card('M-3002')).toHaveTextContent('￥1,910.83')
})

test('orders of one customer can be delivered together', async () => {
  await app.open(`${folder}/index`, 'arvelin')
  for (const order of ['XS2612044', 'XS2612018']) await choice(order).click()
  await tap('合并发货（2）')
  await message('只能选择同一客户的订单')
  // The second click on XS2612018 unticks it again, so the two orders left are those joined by a
  // comma in the query below.
  for (const order of ['XS2612018', 'SO2612001']) await choice(order).click()
  await tap('合并发货（2）')
  await expect.element(page.getByRole('tab', { name: '销售产品(4)' })).toBeVisible()
  expect(app.backend.sent('querySelDeliverOrderDetail')).toEqual([{ omOrders: 'XS2612044,SO2612001', omProductInfoIds: '' }])
})
