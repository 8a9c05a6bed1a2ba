/*
 * Runs the head of the order form in a browser against a simulated backend. The tests open a new
 * or stored order in one edition, fill in fields as a user would, and check what the page shows
 * and which requests it sends. `app.backend.reply` replaces the answer of one request, and
 * `app.hold` keeps an answer back until its returned function is called, which makes late answers
 * reproducible. Replies have to be set before the page opens if the first load is to see them.
 */
import { refuse, type BackendAnswer, type BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { readDay, stepDay } from '@/components/dates/spans'
import { useApp } from '@/testing/app'
import { back, button, field, message, panel, pause, pick, tap } from '@/testing/phone'
import { chooseCustomer, orderTab, useSales } from '@/testing/sales'

const app = useApp()
const { openOrder, saved, writeOrder } = useSales(app)
const change = () => app.open('/pages/_quondel/kzrmom/order-list/form/index?type=edit&id=77', 'quondel')
/**
 * Days are counted from today, as the form does for its default dates.
 */
const inDays = (days: number) => stepDay(readDay(), days)

test('a new order of lumbrisk opens the customer picker, and begins with the first factory and no tax', async () => {
  await writeOrder('lumbrisk')
  await page.getByRole('radio', { name: /联创输送/ }).click()
  await expect.element(field('客户渠道')).toHaveValue('华南区')
  await expect.element(field('跟单人')).toHaveValue('韩雪')
  await expect.element(field('客户联系方式')).toHaveValue('13900003002')
  await expect.element(field('所属工厂')).toHaveValue('第一工厂')
  await expect.element(field('订单税率')).toHaveValue('0%')
  await expect.element(field('订单交期')).toHaveValue(inDays(15))
})

// Vantrel looks for 13 and does not settle for another rate. Without it the default is 0, which
// has no entry in a list of 6 and 9, so the field stays blank.
test.each([
  ['vantrel', ['6', '13'], '13%'],
  ['vantrel', ['6', '9'], ''],
  ['quondel', ['6', '13'], '6%'],
] as const)('%s has its own default among the tax rates %j', async (edition, rates, expectedText) => {
  app.backend.reply(
    'Order/queryListByTypeCode',
    rates.map(enCode => ({ enCode, fullName: `${enCode}%` })),
  )
  await writeOrder(edition)
  await expect.element(field('计划交期')).toHaveValue(inDays(15))
  await expect.element(field('订单税率')).toHaveValue(expectedText)
  // Leaving at once must lead straight to the list: defaults that the page has filled in do not
  // count as input of the user.
  await back()
  await expect.element(button('新增')).toBeVisible()
})

// The refused setting counts as 0 days, which gives today. Its answer arrives after the user has
// picked the 28th, so only the planned date, still empty, may take the default.
test('late defaults do not replace what the user has chosen, and without the setting the delivery date is today', async () => {
  const release = app.hold('Order/queryParamConfigValue', 'defaultContractDays')
  app.backend.reply('Order/queryParamConfigValue', refuse(500, '服务繁忙'))
  await writeOrder('quondel')
  await field('订单交期').click()
  // The 28th exists in every month, so the test does not depend on the current date.
  await panel('订单交期').getByText('28', { exact: true }).click()
  await tap('确定')
  release()
  await expect.element(field('计划交期')).toHaveValue(readDay())
  await expect.element(field('订单交期')).toHaveValue(`${readDay().slice(0, 7)}-28`)
})

test('products can be chosen once the tax rate is loaded', async () => {
  const release = app.hold('Order/queryListByTypeCode', 'orderTaxRate')
  await writeOrder('vantrel')
  await chooseCustomer(/恒达/)
  await orderTab(/销售产品/).click()
  await tap('添加产品')
  // The pause gives a premature page change time to happen; without it the next check would pass
  // too early.
  await pause(500)
  expect(location.hash).not.toContain('productSelect')
  release()
  // The earlier tap is not lost: the page opens after the release, with the loaded rate in its
  // address.
  await expect.poll(() => location.hash).toMatch(/productSelect.*&rate=13&/)
})

test('missing fields of an order are reported from the first one on', async () => {
  await writeOrder('quondel')
  // Saving waits for the default rate, so that the reported fields do not depend on the speed of
  // the backend.
  await expect.element(field('订单税率')).toHaveValue('13%')
  await tap('保存')
  await message('请选择 客户')
  await expect.poll(() => page.getByText(/^请(选择|输入) ./).elements().length).toBeGreaterThan(5)
  await chooseCustomer(/恒达/)
  await tap('保存')
  // The customer brings the sales channel along, so the next gap in the order of `headRules` is
  // the factory.
  await message('请选择 所属工厂')
})

test('another currency sets its exchange rate, and a contact sets or clears the address', async () => {
  await writeOrder('quondel')
  await tap('选择联系人')
  await message('请先选择客户')
  await chooseCustomer(/Northfield/)
  await expect.element(field('汇率')).toHaveValue('7.12')
  await pick(field('结算货币'), '日元')
  await expect.element(field('汇率')).toHaveValue('0.0482')

  // Another customer replaces the currency that was picked by hand.
  await chooseCustomer(/恒达/)
  await expect.element(field('结算货币')).toHaveValue('人民币')
  await tap('选择联系人')
  await tap('潘工')
  await tap('确定')
  await expect.element(field('客户联系方式')).toHaveValue('0571-8800 3002')
  await field('客户联系人').fill('')
  // Leaving the field completes the input, and then the details of the removed contact are
  // cleared. The separate field checked last keeps its value.
  await userEvent.tab()
  await expect.element(field('客户联系方式')).toHaveValue('')
  await expect.element(field('客户地址详情')).toHaveValue('')
  await expect.element(field('联系方式')).toHaveValue('13900003011')
})

// Columns: edition, rate in the currency list, rate shown. The customer's "0.000000" counts as
// missing in quondel, which falls back to the currency list or to an empty field, while vantrel
// shows it as 0.
test.each([
  ['quondel', '0.0482', '0.0482'],
  ['quondel', null, ''],
  ['vantrel', '0.0482', '0'],
] as const)('%s: a customer without an exchange rate, whose currency has %j', async (edition, exchangeRate, expectedText) => {
  const customer = { customerCode: 'KH-9', customerName: '大阪搬送機', settlementCurrency: 'JPY', exchangeRate: '0.000000' }
  app.backend.reply('Order/queryCustomerInfo', [customer])
  app.backend.reply('Order/queryCurrencyList', [{ currencyCode: 'JPY', currencyName: '日元', exchangeRate }])
  // The currencies arrive after the customer is chosen, so the rate has to be filled in
  // afterwards.
  const release = app.hold('Order/queryCurrencyList')
  await writeOrder(edition)
  await chooseCustomer(/大阪/)
  release()
  await expect.element(field('结算货币')).toHaveValue('日元')
  await expect.element(field('汇率')).toHaveValue(expectedText)
})

/** An order for which the service sends codes, but hardly any labels. */
const storedOrder = {
  id: 77,
  omOrder: 'XS-1',
  omState: 0,
  custCode: 'KH-001',
  custName: '恒达',
  omCustchannel: 'EAST',
  omFaccode: 'F1',
  omMerchandiser: null as number | string | null,
  omSettlcurrency: 'CNY',
  omExchangerate: 1,
  omProductInfoList: null,
}

// The state occurs as a number and as a string, and both forms must be understood.
test.each([
  [0, true],
  ['1', false],
])('in the state %j the terms of an order can be changed: %s', async (omState, isFree) => {
  app.backend.reply('Order/queryOrderDetail', { ...storedOrder, omState })
  // Null instead of a list must be accepted as no files.
  app.backend.reply('Order/queryEnclosureList/{id}', null)
  app.backend.reply('Order/queryContractEnclosureList/{id}', null)
  await change()
  await expect.element(field('客户渠道')).toHaveValue('华东区')
  await expect.element(field('所属工厂')).toHaveValue('第一工厂')
  await expect.element(field('订单税率')).not.toBeInTheDocument()
  // A row that can be changed lies within an element of the role button. The rows of the second
  // loop stay changeable in both states.
  for (const row of ['客户', '所属工厂', '跟单人', '下单日期', '结算货币'])
    expect(field(row).element().closest('[role=button]') !== null, row).toBe(isFree)
  for (const row of ['订单交期', '计划交期', '合同生效期', '贸易术语'])
    expect(field(row).element().closest('[role=button]'), row).not.toBeNull()
})

const drawing = { omEnclosurename: '图纸.png', omEnclosuretext: 'scratch.png' }
const photo = (name: string) => new File(['x'], name, { type: 'image/png' })
/**
 * One list of names per request, so that the number and order of the requests are checked as well.
 */
const savedFileNames = () =>
  (app.backend.sent('Order/updateOrderFile') as { enclosureCrFormList: (typeof drawing)[] }[]).map(({ enclosureCrFormList }) =>
    enclosureCrFormList.map(({ omEnclosurename }) => omEnclosurename),
  )

test('changes to the files of a stored order are saved at once, and keep contract files and those of a colleague', async () => {
  // `files` plays the list stored by the service: queries read its current value, and updates
  // replace it.
  let files = [drawing]
  const contract = { omEnclosurename: '合同.pdf', omEnclosuretext: 'report.pdf' }
  app.backend.reply('Order/queryOrderDetail', storedOrder)
  app.backend.reply('Order/queryEnclosureList/{id}', () => files)
  app.backend.reply('Order/queryContractEnclosureList/{id}', [contract])
  app.backend.reply('Order/updateOrderFile', ({ body }: BackendCall) => {
    files = (body as { enclosureCrFormList: typeof files }).enclosureCrFormList
    return null
  })
  await change()
  // The first update is held while the user already deletes another file. The second request must
  // build on the result of the first, or the new photo would be lost: first both files, then only
  // the photo.
  const release = app.hold('Order/updateOrderFile')
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), photo('一.png'))
  await expect.poll(() => app.backend.sent('common/file/upload')).toMatchObject([{ path: 'vqlom' }])
  await expect.element(page.getByText('上传中')).not.toBeInTheDocument()
  await tap('删除图纸.png')
  await tap('确定')
  release()
  await expect.poll(savedFileNames).toEqual([['图纸.png', '一.png'], ['一.png']])
  expect(app.backend.sent('Order/updateOrderFile')[1]).toMatchObject({ id: 77, contractEnclosureList: [contract] })
  await message('删除成功')

  // A colleague's file appears after the page has loaded. The failed attempt must leave the photo
  // in place, so that it can be deleted again, and the last request must still contain the other
  // file.
  files = [...files, { omEnclosurename: '二.png', omEnclosuretext: 'theirs.png' }]
  app.failOnce('Order/updateOrderFile')
  await tap('删除一.png')
  await tap('确定')
  await message('服务繁忙')
  await tap('删除一.png')
  await tap('确定')
  await expect.poll(() => savedFileNames().at(-1)).toEqual(['二.png'])
})

/** Adds these fields to all stored orders that are loaded from now on. */
function giveOrdersWith(fields: () => object) {
  // The previous handler is kept and called first, so other answers pass through unchanged.
  // `fields` runs for each order that is loaded, which lets a test change its variables in
  // between.
  const { handle } = app.backend
  app.backend.handle = async call => {
    const answer = await handle(call)
    if (!call.path.endsWith('queryOrderDetail')) return answer
    const reply = JSON.parse(answer.body as string) as { data: object }
    return { ...answer, body: JSON.stringify({ ...reply, data: { ...reply.data, ...fields() } }) }
  }
}

test('adding a photo to the order of a colleague requires no review before saving', async () => {
  let updatedBy = 'user-hanxue'
  giveOrdersWith(() => ({ updatedBy }))
  await openOrder('quondel', 'XS2612043')
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), photo('一.png'))
  await message('上传成功')
  // The upload itself changes who updated the order last. Saving must not take this for a foreign
  // change and ask the user to check the content again.
  updatedBy = 'user-quondel'
  await tap('保存')
  await message('操作成功')
})

test('an order is sent with the labels of its codes, even if the service has returned none', async () => {
  // Without stored names, `sentNames` has to take the labels from the loaded lists or the edition.
  const unnamed = { omFacname: null, omCustchannelCn: null, omSettlcurrencycn: null }
  giveOrdersWith(() => ({ omFaccode: 'F2', omCustchannel: 'other', ...unnamed }))
  await openOrder('lumbrisk', 'XS2612043')
  await expect.element(field('客户渠道')).toHaveValue('经销商')
  await tap('保存')
  await message('操作成功')
  await expect
    .poll(saved)
    .toMatchObject([{ omFaccode: 'F2', omFacname: '第二工厂', omCustchannelCn: '经销商', omSettlcurrencycn: '人民币' }])
})

test('an order that is sent with its files waits until they are loaded, and keeps them when its state has changed', async () => {
  let state = '0'
  const sentOrders: unknown[] = []
  giveOrdersWith(() => ({ omState: state }))
  const { handle } = app.backend
  // Each PUT is recorded and refused, so `sentOrders` shows which attempts really reached the
  // service.
  app.backend.handle = async call => {
    if (call.method !== 'PUT') return handle(call)
    sentOrders.push(call.body)
    return refuse(400, '订单已退回') as BackendAnswer
  }
  let giveAnswer = () => {}
  const answered = new Promise<void>(resolve => (giveAnswer = resolve))
  app.backend.reply('Order/queryEnclosureList/{id}', () => answered.then(() => [drawing]))
  await openOrder('lumbrisk', 'XS2612043')
  await field('合同号').fill('HT-1')
  // This tap comes while the files are still loading. Once they arrive, the user is asked to check
  // them, and nothing is sent yet.
  await tap('保存')
  giveAnswer()
  await message('内容刚刚更新，请核对后再提交')

  // The changed state causes a second reload, which discards the contract number that was entered.
  // Only the third tap sends the order, together with its file.
  state = '3'
  app.backend.reply('Order/queryEnclosureList/{id}', [drawing])
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('合同号')).toHaveValue('')
  await tap('保存')
  await message('订单已退回')
  await expect.poll(() => sentOrders).toMatchObject([{ enclosureCrFormList: [drawing] }])
})

test('an order is not saved while its files cannot be loaded', async () => {
  app.backend.reply('Order/queryEnclosureList/{id}', refuse(500, '附件查询失败'))
  await openOrder('lumbrisk', 'XS2612043')
  // Repeated attempts must each report the error and enable the button again, instead of sending
  // an order without its files.
  for (const _tap of [1, 2, 3]) {
    await tap('保存')
    await message('附件查询失败')
    await expect.element(button('保存')).toBeEnabled()
  }
  app.backend.reply('Order/queryEnclosureList/{id}', [drawing])
  await tap('保存')
  await message('内容刚刚更新')
  expect(saved()).toEqual([])
  await tap('保存')
  await message('操作成功')
  await expect.poll(saved).toMatchObject([{ enclosureCrFormList: [drawing] }])
})

test('a read-only order shows labels for its codes', async () => {
  app.backend.reply('upc/selector', [
    { id: 5, fullName: '销售部', type: 'department', children: [{ id: 12, fullName: '邓伟/dw', type: 'user' }] },
  ])
  // The user is given as "12" here but has the id 12 in the selector, and only the part of the
  // name before the slash is shown.
  app.backend.reply('Order/queryOrderDetail', { ...storedOrder, omMerchandiser: '12' })
  app.backend.reply('Order/queryEnclosureList/{id}', null)
  await app.open('/pages/_quondel/kzrmom/order-list/form/index?type=detail&id=77', 'quondel')
  const head = page.getByRole('article').first()
  for (const name of ['华东区', '第一工厂', '邓伟', '人民币'])
    await expect.element(head.getByText(name, { exact: true })).toBeVisible()
})
