/*
 * Covers what happens to a delivery that is already stored: cancelling, merging, limits, approval
 * and printing, with some cases repeated for orders and returns. Several tests open a document,
 * change the stored data behind the form through a colleague's call or a fixed reply, and then
 * save. The form is expected to notice the difference at that moment, so the order of opening,
 * outside change and saving matters.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { useDeliveries } from '@/testing/deliveries'
import { button, field, message, panel, pause, pick, tap } from '@/testing/phone'
import { orderTab, useSales } from '@/testing/sales'
import { callAsColleague, loadAsColleague } from '@/testing/warehouse'
import type { StoredDelivery } from './records'

const app = useApp()
const { sent, openDelivery } = useDeliveries(app)
const { openOrder, saved } = useSales(app)

test.each([
  ['vantrel', 'FH2612044', '已有货物出库，确定取消发货？'],
  ['lumbrisk', 'FH2612050', '确定取消发货预约'],
] as const)('in %s a delivery is cancelled with a reason', async (edition, number, question) => {
  await openDelivery(edition, number)
  await tap('取消发货')
  await page.getByPlaceholder('请填写取消原因').fill('客户改期')
  // The lost answer belongs to the request after the last confirmation. Declining the question
  // sends nothing, and the cancellation reaches the service once although its answer is missing.
  app.loseOnce('cancelDeliverOrder')
  await tap('确定')
  await message(question)
  await tap('取消')
  await tap('确定')
  await message(question)
  await tap('确定')
  await message('操作成功')
  await expect.poll(() => sent('cancelDeliverOrder')).toEqual([{ omDeliverorder: number, omCancelReason: '客户改期' }])
  await page.getByText(number).click()
  await message('客户改期')
  await expect.element(button('取消发货')).not.toBeInTheDocument()
})

test.each([
  ['delivery', 'vantrel/kzriom/order-deliver/index', 'FH2612052', 'querySingleDeliverOrderInfo', '本次发货数量'],
  ['order', '_quondel/kzrmom/order-list/index', 'XS2612043', 'queryOrderDetail', '合计'],
])('the products tab of a stored %s can be opened while it is loading', async (_, list, number, ending, expectedText) => {
  await app.open(`/pages/${list}`, list.startsWith('_') ? 'quondel' : 'vantrel')
  // The answer is held before the document is opened, so the tab is tapped while its data is
  // missing. The choice has to survive the arrival of the data.
  const release = app.hold(ending)
  await page.getByText(number).click()
  await orderTab(/销售产品/).click()
  await expect.element(orderTab(/销售产品/)).toHaveAttribute('aria-selected', 'true')
  release()
  await expect.element(page.getByText(expectedText).first()).toBeVisible()
})

test('a draft that a colleague has cancelled meanwhile becomes read-only', async () => {
  await openDelivery('vantrel', 'FH2612052')
  await field('发货备注').fill('送到二号门')
  // The form still shows a draft when 保存 is tapped. It has to notice the stored state, show the
  // colleague's reason and stop offering to save.
  await callAsColleague(app, 'DeliverOrder/cancelDeliverOrder', { omDeliverorder: 'FH2612052', omCancelReason: '客户改期' })
  await tap('保存')
  await message('发货单状态已变化，不能再修改')
  await message('客户改期')
  await expect.element(button('保存')).not.toBeInTheDocument()
})

test.each([
  ['a delivery', () => openDelivery('lumbrisk', 'FH2612052'), 'DeliverOrder/querySingleDeliverOrderInfo', 'stockNum'],
  ['an order', () => openOrder('quondel', 'XS2612043'), 'Order/queryOrderDetail', 'availableQuantity'],
] as const)('%s can be saved without a review if only the stock has changed', async (_, open, ending, figure) => {
  await open()
  const stored = JSON.stringify(await loadAsColleague(app, `om/${ending}`))
  // Rewrites whole numbers stored under `figure` to 1, at any depth. The quote before the name
  // keeps `deliverStockNum` as it is, and null does not match.
  app.backend.reply(ending, JSON.parse(stored.replaceAll(new RegExp(`"${figure}":\\d+`, 'g'), `"${figure}":1`)))
  await field(/备注/).first().fill('送到二号门')
  await tap('保存')
  await message(/成功/)
})

test('changes of two users to one draft are merged, also for products without an order', async () => {
  await openDelivery('lumbrisk', 'FH2612053')
  await orderTab(/销售产品/).click()
  await field('本次发货数量').fill('3')
  const query = { omDeliverorder: 'FH2612053', examineFlag: '' }
  const storedDelivery = (await callAsColleague(app, 'DeliverOrder/querySingleDeliverOrderInfo', query)) as StoredDelivery
  // Stored lines come as `deliverProductList` but are sent as `omDeliverProductInfoList`, so the
  // colleague's body needs them under the second name. Their quantity stays as stored, so the two
  // users change different fields of one line.
  const lines = storedDelivery.deliverProductList!.map(line => ({ ...line, remark: '分两箱' }))
  const colleagueVersion = {
    ...storedDelivery,
    omDeliverremark: '送到二号门',
    omDeliverProductInfoList: lines,
    operationCode: 'draft',
  }
  await callAsColleague(app, 'DeliverOrder/createByCustomer', colleagueVersion)
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  await tap('保存')
  await message('保存成功')
  await expect.poll(() => sent('createByCustomer')).toHaveLength(2)
  const [, { omDeliverremark, omDeliverProductInfoList: savedLines }] = sent('createByCustomer')
  expect(omDeliverremark).toBe('送到二号门')
  expect(savedLines).toHaveLength(lines.length)
  expect(savedLines).toMatchObject([{ deliverUnitQuantity: 3, remark: '分两箱' }])
})

/** Fields that turn a copy of the first line into one of another product. */
const another = { omProductmodel: 'M-2001', omProductname: '六角法兰面螺栓' }
const typeQuantity = async (name: string) => {
  await orderTab(/产品/).click()
  // With two lines on the page, the first field belongs to the line that is expected to return
  // under id 904.
  await field(name).first().fill('3')
}
test.each([
  {
    document: 'a delivery',
    open: () => openDelivery('lumbrisk', 'FH2612053'),
    ending: 'DeliverOrder/querySingleDeliverOrderInfo',
    lines: 'deliverProductList',
    id: 'id',
    type: () => typeQuantity('本次发货数量'),
    sent: () => sent('createByCustomer').map(({ omDeliverProductInfoList }) => omDeliverProductInfoList),
    typed: { deliverUnitQuantity: 3 },
  },
  {
    document: 'a return',
    async open() {
      await app.open('/pages/vantrel/kzriom/order-return/index', 'vantrel')
      await page.getByText('TH2612004').click()
    },
    ending: 'ReturnOrder/queryReturnOrderInfo',
    lines: 'returnProductList',
    id: 'id',
    type: () => typeQuantity('本次退货数量'),
    sent: () => app.backend.sent('ReturnOrder/update').map(body => (body as Record<string, unknown>).returnProductList),
    typed: { returnUnitQuantity: 3 },
  },
  {
    document: 'an order',
    open: () => openOrder('quondel', 'XS2612043'),
    ending: 'Order/queryOrderDetail',
    lines: 'omProductInfoList',
    id: 'omProductinfoid',
    async type() {
      await orderTab(/销售产品/).click()
      await tap('编辑')
      await field('数量').fill('3')
      await tap('确定')
    },
    sent: () => saved().map(({ omProductInfoList }) => omProductInfoList),
    typed: { omQuantity: 3 },
  },
])(
  '$document whose lines get new ids with each save merges the changes of two users',
  async ({ open, ending, lines, id, ...testCase }) => {
    await open()
    const document = (await loadAsColleague(app, `om/${ending}`)) as Record<string, object[]>
    const [line] = document[lines]
    const setLines = (...lineRecords: object[]) => app.backend.reply(ending, { ...document, [lines]: lineRecords })
    // In the first round the colleague's save changes just ids and order, so one tap saves. In the
    // second the remark changes too, and the form asks the user to look again before it sends.
    for (const remark of ['', '分两箱']) {
      setLines({ ...line, [id]: '901' }, { ...line, ...another, [id]: '902' })
      await open()
      await testCase.type()
      // The lines get new ids even if a colleague saves without a change.
      setLines({ ...line, ...another, [id]: '903', remark }, { ...line, [id]: '904' })
      await tap('保存')
      if (remark) {
        await message('内容刚刚更新，请核对后再提交')
        await tap('保存')
      }
      // The order is that of the form, not of the reply: the typed quantity stays with the first
      // product, now 904, and the remark with M-2001, now 903.
      const expectedLines = [
        { ...testCase.typed, [id]: '904' },
        { remark, [id]: '903' },
      ]
      await expect.poll(() => testCase.sent().at(-1)).toMatchObject(expectedLines)
    }
  },
)

test.each(['vantrel', 'lumbrisk'] as const)('a draft of %s counts as saved when only the answer was lost', async edition => {
  await openDelivery(edition, 'FH2612052')
  await field('发货备注').fill('送到二号门')
  await orderTab(/销售产品 1/).click()
  await field('本次发货数量').fill('4')
  // The save arrives and its answer is lost. Opening the draft again below shows that remark and
  // quantity were stored.
  app.loseOnce('createByCustomer')
  await tap('保存')
  await message('操作成功')

  await page.getByText('FH2612052').click()
  await expect.element(field('发货备注')).toHaveValue('送到二号门')
  await orderTab(/销售产品 1/).click()
  await expect.element(field('本次发货数量')).toHaveValue('4')
  await tap('更多')
  await field('备注').last().fill('分两箱')
  // Now the reply is fixed as lost, and the new remark does not count as saved. The form reports
  // the failure, keeps the text and allows another try.
  app.backend.reply('createByCustomer', lostAnswer)
  await tap('保存')
  await message(/网络连接失败/)
  await expect.element(button('保存')).toBeEnabled()
  await expect.element(field('备注').last()).toHaveValue('分两箱')
})

test('the warehouse picker waits for warehouses that are still loading', async () => {
  const release = app.hold('queryDeliverStockList')
  await openDelivery('vantrel', 'FH2612052')
  await orderTab(/销售产品/).click()
  await field('发货仓库').click()
  // Gives the picker time to react while the warehouses are held back. After the release they must
  // appear without another tap.
  await pause()
  release()
  await expect.element(button('成品仓')).toBeVisible()
})

test('a failed request for warehouses is repeated when the picker opens', async () => {
  // The first request for the list fails, and the tap on the field has to cause another.
  app.failOnce('queryDeliverStockList')
  await openDelivery('vantrel', 'FH2612052')
  await orderTab(/销售产品/).click()
  await field('发货仓库').click()
  await expect.element(button('成品仓')).toBeVisible()
})

test('approvers of lumbrisk open a delivery from the approval centre', async () => {
  await app.open('/pages/lumbrisk/approval/index', 'lumbrisk')
  await page.getByText('FH2612008').click()
  await orderTab(/销售产品 2/).click()
  await message('六角法兰面螺栓')
  // The approver's page offers no cancelling, whereas the same delivery has the button when it is
  // opened from the list below.
  await expect.element(button('取消发货')).not.toBeInTheDocument()
  await tap('通过')
  await tap('确定')
  await message('操作成功')

  await openDelivery('lumbrisk', 'FH2612008')
  await message('审批信息')
  await expect.element(button('取消发货')).toBeVisible()
})

test('a rejected delivery of lumbrisk is still limited by its order when it is sent again', async () => {
  await openDelivery('lumbrisk', 'FH2612052')
  await orderTab(/销售产品 1/).click()
  // This quantity is in stock, but more than was ordered.
  await field('本次发货数量').fill('41')
  await tap('提交')
  await message('M-2001：本次发货数量与已发货数量的合计不能超过销售数量!')
  await field('本次发货数量').fill('4')
  // The draft goes out through `createByCustomer`, and the later submission under the same number
  // through `createByOverOrder`. `omOrder` has to survive the save, because the lines sent the
  // second time come from the reopened draft.
  await tap('保存')
  await message('保存成功')
  await page.getByText('FH2612052').click()
  await orderTab(/销售产品 1/).click()
  await tap('提交')
  await pick(field('审批模板'), '单据审批')
  await tap('提交', 1)
  await message('操作成功')
  const lines = [{ omOrder: 'XS2612044', deliverUnitQuantity: 4 }]
  await expect.poll(() => sent('createByCustomer')).toMatchObject([{ operationCode: 'draft', omDeliverProductInfoList: lines }])
  await expect
    .poll(() => sent('createByOverOrder'))
    .toMatchObject([{ omDeliverorder: 'FH2612052', omDeliverProductInfoList: lines }])
})

test('a stored delivery can be printed if there is a template', async () => {
  await openDelivery('quondel', 'FH2612050')
  await tap('打印')
  await message('未配置销售发货单打印模板')
  await openDelivery('bremoth', 'FH2612050')
  await tap('打印')
  await expect.element(panel('销售发货单')).toBeVisible()
  // Whatever single path segment stands before `normal` is accepted, but `XSFH-01` must end the
  // path.
  const printed = /\/mom\/v2\/web\/DeliverOrder\/queryPrinterDeliverOrder\/[^/]+\/normal\/XSFH-01$/
  await expect.poll(() => app.backend.calls.map(({ path }) => path)).toContainEqual(expect.stringMatching(printed))
})
