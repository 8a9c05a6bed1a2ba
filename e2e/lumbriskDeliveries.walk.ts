/*
 * One delivery is followed from its creation through its approval to its cancellation, all with
 * one account. Its number is read from the list after it is created, and then finds the same
 * document among the approvals and again in sales. The cancellation comes last, since it acts on
 * the approved delivery.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, sentTo, tab, tap, touch, usePhone } from './phone.ts'
import { card, newestNumber } from './sales.ts'

const phone = usePhone()

test('a delivery without an order is created with a cost, approved, and cancelled with a reason', async () => {
  const page = await phone.signIn('lumbrisk')
  await tap(page, /销售发货/)
  // Read before the new delivery exists, so that the new number can later be told from the one
  // that was newest until then.
  const previousNumber = await newestNumber(page)
  await pick(page, button(page, '新增'), '按客户发货')
  await touch(field(page, '客户名称'))
  await touch(page.getByRole('radio', { name: /恒达/ }))
  await touch(field(page, '需求发货日期'))
  await tap(page, '确定')
  await tap(page, '添加')
  await field(page, '事项').fill('加急运费')
  await field(page, '费用(元)').fill('120')
  await tap(page, '确定')
  await tab(page, /销售产品/)
  await tap(page, '添加产品')
  await touch(page.getByRole('checkbox', { name: /M-3002/ }))
  await tap(page, /^确认/)
  await field(page, '本次发货数量').fill('3')
  await tap(page, '提交')
  await pick(page, field(page, '审批模板'), '单据审批')
  // The first 提交 asks for an approval template, and the second one on the page, with index 1,
  // sends the delivery.
  const body = await sentTo(page, /createByCustomer$/, () => tap(page, '提交', 1))
  // The quantity is sent as a number, while the cost stays the text that was typed.
  expect(body).toMatchObject({
    operationCode: 'confirm',
    requiredApproval: 'true',
    processId: 'flow-document',
    omDeliverquantity: 3,
    omDeliverProductInfoList: [{ omProductmodel: 'M-3002', deliverUnitQuantity: 3 }],
    omDeliverCostsList: [{ omCostItem: '加急运费', omCostAmount: '120' }],
  })

  const number = await newestNumber(page, previousNumber)
  await page.goBack()
  await tab(page, /^审批/)
  await tap(page, /待审批/)
  await touch(card(page, number))
  await tap(page, '通过')
  await tap(page, '确定')
  await message(page, /成功/)
  await page.getByRole('heading', { name: '审批中心' }).waitFor()
  await page.goBack()
  await tab(page, /^业务/)
  await tap(page, /销售发货/)
  await touch(card(page, number))
  await tap(page, '取消发货')
  await page.getByPlaceholder('请填写取消原因').fill('客户改期')
  await tap(page, '确定')
  // The first 确定 accepts the reason, and this second one sends the cancellation.
  const cancelBody = await sentTo(page, /cancelDeliverOrder$/, () => tap(page, '确定'))
  // `toEqual` allows no further properties here: the body consists of the number and the reason.
  expect(cancelBody).toEqual({ omDeliverorder: number, omCancelReason: '客户改期' })
})
