/*
 * Drives the delivery form in a browser against a simulated backend, from choosing lines to the
 * bodies that reach the service. The tests arrange replies through `app` (held, failed, lost or
 * fixed), act as the user, wait for messages and read the recorded requests with `sent`. A reply
 * has to be arranged before the tap that triggers its request.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { deliver, useDeliveries } from '@/testing/deliveries'
import { button, field, message, pause, pick, press, sleep, tap } from '@/testing/phone'
import { orderTab } from '@/testing/sales'
import { loadAsColleague } from '@/testing/warehouse'
import type { DeliverableLines } from './records'

const app = useApp()
const { sent, openDelivery, writeDelivery } = useDeliveries(app)

test('a delivery with too little stock is sent after a warning, which is repeated after a change', async () => {
  await writeDelivery('vantrel', /博瑞/)
  await tap('提交')
  await message('请选择产品信息')
  await deliver('M-3001')
  await expect.element(field('本次发货数量')).toHaveValue('8')
  await tap('提交')
  await message(/M-3001库存不足/)
  await tap('取消')
  await tap('提交')
  await message(/M-3001库存不足/)
  // Accepting the warning would send `examineFlag: true`, but this request fails. The acceptance
  // does not outlive the change to 7 pieces, so the next attempt starts with '' and warns again.
  app.failOnce('createByOverOrder')
  await tap('继续')
  await message('服务繁忙')
  await field('本次发货数量').fill('7')
  await tap('提交')
  await message(/M-3001库存不足/)
  await tap('继续')
  await message('操作成功')
  await expect.element(page.getByRole('article').first()).toHaveTextContent(/待出库/)
  // Of the five attempts the failed one is missing here: 8 pieces sent twice with '', then 7 with
  // '' and at last with true.
  await expect.poll(() => sent('createByOverOrder').map(({ examineFlag }) => examineFlag)).toEqual(['', '', '', true])
})

test('lumbrisk sends no delivery before it is known whether an approval is required', async () => {
  app.backend.reply('queryDeliverOrderRequiredApproval', refuse(500, '审批设置查询失败'))
  await writeDelivery('lumbrisk', /恒达/, '按客户发货')
  await deliver('M-3002')
  await field('本次发货数量').fill('2')
  await orderTab(/基本信息/).click()
  await tap('添加')
  await field('事项').fill('运费')
  await tap('确定')
  // The missing amount of 运费 is not reported until the approval setting has been loaded.
  await tap('提交')
  await message('审批设置查询失败')
  app.backend.reply('queryDeliverOrderRequiredApproval', true)
  // The setting that has just arrived counts as a change, so this tap asks the user to look again,
  // and the next one reports the costs.
  await tap('提交')
  await message('内容刚刚更新')
  await tap('提交')
  await message('[费用明细]的事项、费用(元)必填')
  await tap('编辑', 1)
  await field('费用(元)').fill('80')
  await tap('确定')
  await tap('提交')
  await pick(field('审批模板'), '单据审批')
  expect(sent('createByCustomer')).toEqual([])
  await tap('提交', 1)
  await message('操作成功')
  await expect
    .poll(() => sent('createByCustomer'))
    .toMatchObject([
      {
        operationCode: 'confirm',
        requiredApproval: 'true',
        processId: 'flow-document',
        omDeliverCostsList: [{ omCostItem: '运费', omCostAmount: '80' }],
        deliverUnitQuantityTotal: 2,
      },
    ])
})

test('a draft for orders is limited to the remaining quantity, and neither lines nor costs are added twice', async () => {
  // The limits of the order are held back while the user types 60 and submits. Once they arrive,
  // the form asks the user to look again, and the limit is reported on the next tap.
  const release = app.hold('querySelDeliverOrderDetail')
  await openDelivery('vantrel', 'FH2612052')
  await orderTab(/销售产品 1/).click()
  await field('本次发货数量').fill('60')
  await tap('提交')
  release()
  await message('内容刚刚更新')
  await tap('提交')
  await message('M-2001：本次发货数量与已发货数量的合计不能超过销售数量!')
  await field('本次发货数量').fill('4')
  await deliver(/XS2612044.*M-2001/)
  await message('所选产品已在发货单中')
  // One of the two lines is already in the draft. After the lost answer and the retry the form has
  // two lines rather than three, and the typed 4 is not overwritten.
  app.loseOnce('querySelDeliverOrderDetail')
  await deliver(/XS2612044.*M-2001/, /XS2612044.*M-3002/)
  await tap('重试')
  await expect.element(orderTab(/销售产品 2/)).toBeVisible()
  await expect.element(field('本次发货数量')).toHaveValue('4')

  // Both taps come before the answer, so the second one meets a save that is still running and
  // must not send another request.
  const answer = app.hold('createByCustomer')
  press(button('保存'))
  press(button('保存'))
  await pause()
  answer()
  await message('保存成功')
  await expect.poll(() => sent('createByCustomer')).toHaveLength(1)
  const [draft] = sent('createByCustomer')
  expect(draft).toMatchObject({
    operationCode: 'draft',
    omDeliverorder: 'FH2612052',
    omDeliverProductInfoList: [{ omProductmodel: 'M-2001', deliverUnitQuantity: 4 }, { omProductmodel: 'M-3002' }],
    omDeliverCostsList: [],
  })
})

test('the remaining quantities are updated after the phone was asleep, and after a rejected delivery', async () => {
  await writeDelivery('quondel', /恒达/)
  await deliver('M-3002')
  const deliverableLines = (await loadAsColleague(app, 'om/DeliverOrder/querySelDeliverOrderDetail')) as DeliverableLines
  const setRemaining = (waitDeliverQuantity: number) =>
    app.backend.reply('querySelDeliverOrderDetail', {
      ...deliverableLines,
      omDeliverProductInfoList: deliverableLines.omDeliverProductInfoList!.map(line => ({ ...line, waitDeliverQuantity })),
    })
  const line = page.getByRole('article').filter({ hasText: 'M-3002' }).last()
  setRemaining(5)
  // The selected products are still being added.
  await expect.element(button('提交')).toBeEnabled()
  await sleep()
  await expect.element(line).toHaveTextContent(/待发货5 件/)
  await tap('提交')
  await message(/本次发货数量不能超过/)
  await field('本次发货数量').fill('5')
  // The form still knows a limit of 5, so a quantity of 5 passes its check and reaches the
  // service. After the failure it loads the limits again, which shows 3.
  setRemaining(3)
  app.failOnce('createByOverOrder')
  await tap('提交')
  await message('服务繁忙')
  await expect.element(line).toHaveTextContent(/待发货3 件/)
})

test('a line ordered in dollars and in bags of 25 kg keeps both, even if the customer pays in yen now', async () => {
  // With tax, 30 × 0.3955 gives the 11.865 shown first. For 22 bags the delivery has 22 × 0.025 =
  // 0.55 main units and an amount of 22 × 0.3955 = 8.701. Neither amount is rounded to a whole
  // number, although the line says `moneyDecimal: 0`. The id is a number here and the string '7'
  // in the order line.
  const line = {
    omProductinfoid: 7,
    omProductmodel: 'M-9',
    omProductname: '滑轨',
    deliverUnitMeasure: 0,
    meteringCoefficient: '0.025000',
    omTaxrate: 13,
    salesUnitprice: 0.35,
    salesTaxUnitPrice: '0.395500',
    moneyDecimal: 0,
    omSettlcurrency: null,
    waitDeliverQuantity: 30,
    stockNum: 90,
  }
  // Only the order line has the decimal places of tonnes.
  const ofOrder = { id: '7', omOrderno: 'XS-9', omSettlcurrency: 'USD', unitMeasure: 3 }
  const choice = { ...ofOrder, omProductmodel: 'M-9', omProductname: '滑轨' }
  app.backend.reply('queryDeliverDetailList', { list: [choice], total: 1 })
  app.backend.reply('querySelDeliverOrderDetail', { omDeliverProductInfoList: [line] })
  app.backend.reply('createByOverOrder', null)
  await writeDelivery('vantrel', /大阪/)
  await deliver('M-9')
  await expect.element(page.getByRole('article').getByText('￥11.865')).toBeVisible()
  await field('本次发货数量').fill('22')
  await tap('提交')
  await message('操作成功')
  await expect
    .poll(() => sent('createByOverOrder'))
    .toMatchObject([{ omDeliverProductInfoList: [{ omDeliverquantity: 0.55, omTaxDeliverAmount: 8.701 }] }])
  expect(sent('createByOverOrder')[0]).not.toHaveProperty('omSettlcurrency')
})

test('a cancelled delivery is sent again under the same number, and a new one is not sent twice', async () => {
  await openDelivery('vantrel', 'FH2612047')
  await orderTab(/销售产品 1/).click()
  await field('本次发货数量').fill('3')
  // The service gets the request, and its answer is lost. For a delivery that already has a number
  // the form still reports success, without sending it twice.
  app.loseOnce('createByCustomer')
  await tap('提交')
  await message('操作成功')
  await expect.element(page.getByRole('article').filter({ hasText: 'FH2612047' })).toHaveTextContent(/待出库/)
  await expect
    .poll(() => sent('createByCustomer'))
    .toMatchObject([
      { id: expect.any(String), omDeliverorder: 'FH2612047', dimensionType: 'customer', omTaxDeliverAmount: expect.any(Number) },
    ])

  // A cancelled delivery of ordered products is read-only.
  await page.getByText('FH2612046').click()
  await message('车辆未到')
  await expect.element(button('提交')).not.toBeInTheDocument()

  await writeDelivery('quondel', /恒达/)
  await deliver('M-3002')
  app.loseOnce('createByOverOrder')
  await tap('提交')
  await expect.poll(() => sent('createByOverOrder')).toHaveLength(1)
  // The first request has arrived, so a second one could create a duplicate. The form asks before
  // it sends, and declining leaves the count at one.
  await tap('提交')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  expect(sent('createByOverOrder')).toHaveLength(1)
})
