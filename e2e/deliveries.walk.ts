/*
 * Two sales flows are walked through with the same account, each creating its own document. A
 * delivery that exceeds the stock is confirmed despite a warning and then issued from the
 * warehouse menu. A return with too high a quantity is corrected by the form, saved as a draft,
 * and printed from the list.
 */
import { expect, test } from 'vitest'
import { button, field, message, sentTo, tab, tap, touch, usePhone } from './phone.ts'
import { card } from './sales.ts'

const phone = usePhone()

test('a product that is short in stock is delivered after a warning, and issued', async () => {
  const page = await phone.signIn('vantrel')
  await tap(page, /销售发货/)
  await tap(page, '新增')
  await touch(field(page, '客户名称'))
  await touch(page.getByRole('radio', { name: /博瑞/ }))
  await touch(field(page, '需求发货日期'))
  await tap(page, '确定')
  await tab(page, /销售产品/)
  await tap(page, '添加产品')
  await touch(page.getByRole('checkbox', { name: /XS2612018.*M-3001/ }))
  await tap(page, /^确认/)
  await field(page, '本次发货数量').fill('9')
  await tap(page, '提交')
  // The first tap on 提交 leads to a warning, and the request is awaited from the tap on 继续, with
  // `examineFlag` set in its body.
  const body = await sentTo(page, /createByOverOrder$/, () => tap(page, '继续'))
  const line = { omProductmodel: 'M-3001', omOrder: 'XS2612018', deliverUnitQuantity: 9, omDeliverquantity: 9 }
  expect(body).toMatchObject({ examineFlag: true, custCode: 'KH-003', omDeliverProductInfoList: [line] })

  // The button 新增 shows that the form has given way to the list. Going back earlier could leave
  // the wrong page.
  await button(page, '新增').waitFor()
  await page.goBack()
  await tap(page, /^销售出库/)
  await touch(card(page, '博瑞'))
  // The optional group accepts both `stock-out-work` and `stock-order-out-work`.
  const issueBody = await sentTo(page, /stock-(order-)?out-work$/, () => tap(page, '保存并提交'))
  expect(issueBody).toMatchObject({ operationType: 'confirmed', stockOutWorkDetailCommandList: [{ materialNo: 'M-3001' }] })
})

test('a return is reduced to the delivered quantity, saved and printed', async () => {
  const page = await phone.signIn('vantrel')
  await tap(page, /销售退货/)
  await tap(page, '新增')
  await touch(field(page, '客户名称'))
  await touch(page.getByRole('radio', { name: /恒达/ }))
  await tab(page, /退货产品/)
  await tap(page, '添加产品')
  await touch(page.getByRole('checkbox', { name: /XS2612044.*M-3002/ }))
  await tap(page, /^确认/)
  await field(page, '本次退货数量').fill('80')
  // The quantity is checked when the field loses the focus. The 80 typed here is then reduced to
  // 16, the number expected in the head and the line of the saved return.
  await field(page, '本次退货数量').blur()
  await message(page, '退货数量不能大于(已发货出库数量-已退货数量）')
  const savedReturn = await sentTo(page, /ReturnOrder\/create$/, () => tap(page, '保存'))
  expect(savedReturn).toMatchObject({
    omState: 'draft',
    omReturnType: 'hasDeliverReturn',
    omReturnQuantity: 16,
    returnProductList: [{ returnUnitQuantity: 16, omReturnQuantity: 16, omReturnStock: 'W102' }],
  })

  await touch(card(page, savedReturn.omReturnNo))
  // One path segment of any text may stand before the template code, and the final question mark
  // requires a query after it.
  const printRequest = page.waitForRequest(/ReturnOrder\/queryPrinterReturnOrder\/[^/]+\/XSTH-01\?/)
  await tap(page, '打印')
  await printRequest
})
