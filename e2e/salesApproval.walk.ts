/*
 * Sends orders into approval and then acts as the approver with the same account. The new order is
 * recognised by a number that differs from the one read at the top of the list before, and this
 * number leads to the waiting approval. One test is about calculated prices and a change by the
 * approver, the other about units of sale and the body of the decision.
 */
import { expect, test } from 'vitest'
import { field, message, pick, sentTo, tab, tap, touch, usePhone } from './phone.ts'
import { card, chooseCustomer, newestNumber } from './sales.ts'

const phone = usePhone()

test('an order with a calculated price needs an approval, and the approver changes a quantity first', async () => {
  const page = await phone.signIn('vantrel')
  await tap(page, /销售订单/)
  const previousNumber = await newestNumber(page)
  await tap(page, '新增')
  await chooseCustomer(page, /恒达/)
  await pick(page, field(page, '所属工厂'), '第一工厂')
  await tab(page, /销售产品/)
  await tap(page, '添加产品')
  for (const code of ['M-3002', 'M-2004']) {
    await touch(page.getByText(code, { exact: true }))
    // The field accepts a calculation: 12*3 becomes 36 with tax, and 36 / 1.13 = 31.8584 without.
    // Two lines of one piece each give 72.
    await field(page, '单价(含税)').fill('12*3')
    await tap(page, '确定')
  }
  await tap(page, '选好了')
  await message(page, '￥72')
  await tap(page, '提交')
  // This notice has to be confirmed before the template is picked.
  await message(page, /BOM不完整/)
  await tap(page, '确定')
  await pick(page, field(page, '审批模板'), '销售订单审批')
  const order = await sentTo(page, /Order\/create$/, () => tap(page, '提交', 1))
  const line = { salesTaxUnitPrice: 36, salesUnitprice: 31.8584, omTaxSaleAmount: 36, omTaxrate: 13, omQuantity: 1 }
  expect(order).toMatchObject({
    omState: '0',
    examineFlag: true,
    requiredApproval: 'true',
    processId: 'flow-sales-order',
    quantity: 2,
    omTaxSaleAmount: 72,
    productinfoCrFormList: [line, line],
  })

  const number = await newestNumber(page, previousNumber)
  await page.goBack()
  await tab(page, /^审批/)
  await tap(page, /待审批/)
  await touch(card(page, number))
  await tab(page, /销售产品/)
  await tap(page, '编辑')
  await field(page, '销售数量').fill('5')
  await tap(page, '确定')
  const changedOrder = await sentTo(page, /Order\/salesOrder/, () => tap(page, '提交'))
  // One line rises from 1 to 5 pieces while the other keeps 1, so the quantity is 6 and the amount
  // 6 * 36 = 216.
  expect(changedOrder).toMatchObject({ operationCode: 'updateorder', ccUsers: [], quantity: 6, omTaxSaleAmount: 216 })
  await tab(page, /审批信息/)
  await tap(page, '通过')
  await tap(page, '确定')
  await message(page, '操作成功')
})

test('an order in boxes of twelve is approved by the service of lumbrisk', async () => {
  const page = await phone.signIn('lumbrisk')
  await tap(page, /销售订单/)
  const previousNumber = await newestNumber(page)
  await tap(page, '新增')
  await touch(page.getByRole('radio', { name: /恒达/ }))
  await tab(page, /销售产品/)
  await tap(page, '添加产品')
  await touch(page.getByText('M-2001', { exact: true }))
  await touch(field(page, '销售单位'))
  await tap(page, '盒')
  // Two buttons have this name while the units are shown: index 1 confirms the unit, and the next
  // '确定' the product.
  await tap(page, '确定', 1)
  await field(page, '销售数量').fill('2')
  await tap(page, '确定')
  await tap(page, '选好了')
  await tap(page, '提交')
  await pick(page, field(page, '审批模板'), '单据审批')
  const order = await sentTo(page, /Order\/create$/, () => tap(page, '提交', 1))
  // 2 boxes of 12 pieces are sent as the quantity 24.
  expect(order.productinfoCrFormList).toMatchObject([{ salesUnitQuantity: 2, meteringCoefficient: 12, omQuantity: 24 }])

  const number = await newestNumber(page, previousNumber)
  await page.goBack()
  await tab(page, /^审批/)
  await tap(page, /待审批/)
  await touch(card(page, number))
  // Both taps are inside the action, so the request is caught whichever of them sends it.
  const decision = await sentTo(page, /Audit/, async () => {
    await tap(page, '通过')
    await tap(page, '确定')
  })
  expect(decision.formData).toMatchObject({ businessKey: number })
})
