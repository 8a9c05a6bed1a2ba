/*
 * Walks through sales orders: one that is changed after saving, one collected from a category with
 * an edited amount, and a look at missing quantities. An order is first saved as a draft, then
 * opened again through its card and submitted, and both bodies are compared with what was entered.
 * The expected amounts follow from the prices in the backend, the tax rate and the edited fields,
 * so they have to change together.
 */
import { expect, test } from 'vitest'
import { field, message, pick, sentTo, tab, tap, touch, usePhone } from './phone.ts'
import { card, chooseCustomer } from './sales.ts'

const phone = usePhone()

test('an order is saved with another tax rate, gets a picture, loses a line and is submitted', async () => {
  const page = await phone.signIn('quondel')
  await tap(page, /销售订单/)
  await tap(page, '新增')
  await chooseCustomer(page, /恒达/)
  await pick(page, field(page, '所属工厂'), '第一工厂')
  // The rate is set before products are added, and both lines must take it over: the order holds
  // the text '9', the lines the number 9.
  await pick(page, field(page, '订单税率'), '9%')
  await tab(page, /销售产品/)
  await tap(page, '添加产品')
  for (const code of ['M-3002', 'M-2001']) {
    await touch(page.getByText(code, { exact: true }))
    await field(page, /数量/).fill('10')
    await tap(page, '确定')
  }
  await tap(page, '选好了')
  const savedOrder = await sentTo(page, /Order\/create$/, () => tap(page, '保存'))
  expect(savedOrder).toMatchObject({
    omState: '0',
    omOrdertaxrate: '9',
    productinfoCrFormList: [{ omTaxrate: 9 }, { omTaxrate: 9 }],
  })

  await touch(card(page, '草稿'))
  await tap(page, '添加附件')
  const picture = { name: 'label.png', mimeType: 'image/png', buffer: Buffer.from('x') }
  // Choosing the file already sends the request, so setInputFiles itself is the action here.
  const files = await sentTo(page, /updateOrderFile$/, () => page.getByLabel('图片').setInputFiles(picture))
  expect(files.enclosureCrFormList).toMatchObject([{ omEnclosurename: 'label.png' }])
  await tab(page, /销售产品/)
  // This removes the first line, M-3002. Of two lines with 10 pieces each only M-2001 remains, so
  // the submitted quantity is 10.
  await tap(page, '删除')
  await tap(page, '确定')
  await tap(page, '提交')
  await pick(page, field(page, '审批模板'), '销售订单审批')
  // The '提交' tapped before still comes first on the page, so index 1 reaches the one that follows
  // the choice of a template.
  const submittedOrder = await sentTo(page, /Order\/salesOrder/, () => tap(page, '提交', 1))
  expect(submittedOrder).toMatchObject({
    operationCode: 'confirm',
    omProductInfoList: [{ omProductmodel: 'M-2001' }],
    quantity: 10,
  })
})

test('products of one category are collected for an order, which then gets another customer and is submitted', async () => {
  const page = await phone.signIn('arvelin')
  await tap(page, /销售订单/)
  await tap(page, '新增')
  // The customers are already on the screen here, so the radio button is touched directly.
  // chooseCustomer would touch the field '客户' first.
  await touch(page.getByRole('radio', { name: /恒达/ }))
  await pick(page, field(page, '订单税率'), '13%')
  await pick(page, field(page, '所属工厂'), '第一工厂')
  await tab(page, /销售产品/)
  await tap(page, '添加产品')
  await tap(page, '筛选')
  await touch(field(page, '物料分类'))
  await touch(page.getByRole('radio', { name: '成品' }))
  await tap(page, '确定')
  await touch(page.getByText('M-3002', { exact: true }))
  // A package of M-3002 holds 10 pieces, so 3 packages give the quantity 30.
  await field(page, '包数').fill('3')
  await tap(page, '确定')
  await touch(page.getByText('M-4001', { exact: true }))
  await tap(page, '确定')
  await tap(page, /合计/)
  await tap(page, '编辑', 1)
  // The amount includes 13% tax, and the unit price is worked back from it: 70 / 1.13 = 61.95,
  // which leaves 8.05 as tax. With 5732.49 for M-3002 the order comes to 5802.49.
  await field(page, '金额(含税)').fill('70')
  await tap(page, '确定')
  await tap(page, '选好了', 1)
  const savedOrder = await sentTo(page, /Order\/create$/, () => tap(page, '保存'))
  const brackets = { omProductmodel: 'M-3002', omQuantity: 30, omAllPackageNum: 3, omTaxSaleAmount: 5732.49 }
  const roller = { omProductmodel: 'M-4001', omQuantity: 1, omUnitprice: 61.95, omTaxSaleAmount: 70, omTaxAmount: 8.05 }
  expect(savedOrder).toMatchObject({
    omState: '0',
    custCode: 'KH-001',
    omMerchandiser: '邓伟',
    preparedByUserId: 'user-dengwei',
    omTaxSaleAmount: 5802.49,
    productinfoCrFormList: [brackets, roller],
  })

  await touch(card(page, '草稿'))
  await tap(page, '编辑')
  await chooseCustomer(page, /联创/)
  // With '否' the lines keep their amounts: the customer and the contact change, but the total is
  // still 5802.49.
  await tap(page, '否')
  const submittedOrder = await sentTo(page, /Order\/salesOrder/, () => tap(page, '提交'))
  expect(submittedOrder).toMatchObject({
    operationCode: 'confirm',
    custCode: 'KH-002',
    omMerchandiser: 'user-hanxue',
    omNewcontact: '梁小姐',
    omLogcontact: '',
    processId: '',
    omTaxSaleAmount: 5802.49,
    omProductInfoList: [brackets, roller],
  })
  await message(page, '提交成功!')
})

test('one list leads to the missing quantities of an order and of a product', async () => {
  const page = await phone.signIn('bremoth')
  await tap(page, /缺货分析/)
  await touch(card(page, 'XS'))
  await tab(page, /产品信息/)
  await touch(card(page, '欠货数量'))
  await page.goBack()
  await tab(page, /产品/)
  await touch(card(page, 'M-'))
  // The card reached through a product must name an order, the reverse of the way through an order
  // above.
  expect(await card(page, '出库数量').textContent()).toMatch(/XS\d+/)
})
