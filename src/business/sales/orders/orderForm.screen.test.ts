/*
 * Drives the order form in a browser against a test backend, and checks both what the user sees
 * and what the page sends. Each test opens an order by edition and number, and the state stored
 * under that number decides which buttons appear. Steps go through visible labels, then the
 * recorded requests are polled, as they may arrive later than the step that causes them. Where a
 * colleague or a lost answer is needed, the backend is changed between two steps, so the order of
 * those steps matters.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, message, panel, sleep, tap } from '@/testing/phone'
import { addProduct, chooseCustomer, orderTab, shownOrder, useSales } from '@/testing/sales'
import { loadAsColleague } from '@/testing/warehouse'
import type { StoredOrder } from '../records'

const app = useApp()
const { openOrder, saved, sent } = useSales(app)

test('a stored order can be changed as its state allows, and not at all in approval', async () => {
  await openOrder('quondel', 'XS2612044')
  await tap('编辑')
  await field('订单备注').fill('送到二号门')
  await orderTab(/销售产品/).click()
  await expect.element(button('详情').first()).toBeVisible()
  for (const name of ['添加产品', '删除', '提交']) await expect.element(button(name)).not.toBeInTheDocument()
  await tap('保存')
  await message('操作成功')
  // Lines that can only be viewed go out as null in both lists. `toMatchObject` also compares the
  // length of an array, so a second save would fail here.
  await expect
    .poll(saved)
    .toMatchObject([{ operationCode: 'updateorder', remark: '送到二号门', omProductInfoList: null, omProductList: null }])

  await openOrder('quondel', 'XS2612036')
  await orderTab(/销售产品/).click()
  await expect.element(button('编辑').first()).toBeVisible()
  await expect.element(button('删除')).not.toBeInTheDocument()
  await tap('保存')
  await message('操作成功')
  // Lines that can be edited but not deleted are sent with their positions, 0 and 1. The save of
  // the previous order is not among the expected entries.
  await expect.poll(saved).toMatchObject([{ omProductInfoList: [{ index: 0 }, { index: 1 }], omProductList: ['M-3001'] }])

  // A rejected order, whose quantity and planned date are corrected.
  await openOrder('quondel', 'XS2612027')
  await field('计划交期').click()
  await panel('计划交期').getByText('28', { exact: true }).click()
  await tap('确定')
  await orderTab(/销售产品/).click()
  await expect.element(button('删除')).toBeVisible()
  await tap('编辑')
  await field('数量').fill('100')
  await tap('确定')
  await tap('保存')
  await message('操作成功')
  // The 28th was chosen in the head but is expected in the line, since the planned date is passed
  // on to the lines. The state stays '3': saving a correction does not submit it.
  const lines = [{ omQuantity: 100, omExpectedtime: expect.stringMatching(/-28$/) }]
  await expect.poll(saved).toMatchObject([{ omState: '3', omProductInfoList: lines, omProductList: null }])

  await openOrder('quondel', 'XS2612040')
  // Wait for the approval first. The absence of the buttons would also hold on a page that is
  // still loading.
  await message('审批信息')
  for (const name of ['编辑', '保存', '提交']) await expect.element(button(name)).not.toBeInTheDocument()
})

test('a line edited while a colleague saves the order is sent with its new id', async () => {
  await openOrder('quondel', 'XS2612043')
  const storedOrder = (await loadAsColleague(app, 'om/Order/queryOrderDetail')) as StoredOrder
  // The ids become '900' and '901' by position, so each line can be recognised in the saved body.
  const omProductInfoList = storedOrder.omProductInfoList!.map((line, at) => ({ ...line, omProductinfoid: `90${at}` }))
  await orderTab(/销售产品/).click()
  await tap('编辑')
  await field('数量').fill('3')
  // The line editor is open at this point and still holds the line with its old id.
  app.backend.reply('Order/queryOrderDetail', { ...storedOrder, omProductInfoList })
  // Counted before the pause, so that the poll below recognises a new request for the order.
  const earlierRequests = sent('queryOrderDetail').length
  await sleep()
  await expect.poll(() => sent('queryOrderDetail').length).toBeGreaterThan(earlierRequests)
  await tap('确定')
  await tap('保存')
  await message('操作成功')
  // The quantity 3 comes from the user and the ids from the service. With its old id, the edited
  // line would no longer match the stored one.
  await expect
    .poll(saved)
    .toMatchObject([{ omProductInfoList: [{ omQuantity: 3, omProductinfoid: '900' }, { omProductinfoid: '901' }] }])
})

test('an order that is closed to others can only be returned to draft by its author', async () => {
  await openOrder('vantrel', 'SO2612007')
  await tap('回退')
  await message('不是本人创建的订单不能进行回退操作！')

  await openOrder('vantrel', 'XS2612027')
  await field('订单备注').fill('周五前送到')
  // Two questions follow: one about the unsaved remark, and then the one about the return itself.
  await tap('回退')
  await message(/有内容还没有保存/)
  await tap('仍要离开')
  await message('确定进行回退操作')
  // The answer to the return gets lost once, and the user must still be told that it succeeded.
  app.loseOnce(`returnOrder/${shownOrder()}`)
  await tap('确定')
  await message('操作成功')
  await expect.element(page.getByRole('article').filter({ hasText: 'XS2612027' })).toHaveTextContent('草稿')
  await page.getByText('XS2612027').click()
  await expect.element(button('提交')).toBeVisible()
  await expect.element(button('回退')).not.toBeInTheDocument()
})

test('approvers of lumbrisk open an order from the approval centre', async () => {
  await app.open('/pages/lumbrisk/approval/index', 'lumbrisk')
  await page.getByText('XS2612031').click()
  await orderTab(/销售产品/).click()
  await message('六角法兰面螺栓')
  for (const name of ['编辑', '回退']) await expect.element(button(name)).not.toBeInTheDocument()
  await tap('通过')
  await tap('确定')
  await message('操作成功')
  // Opening and approving together may load the order only once, and by its number.
  await expect.poll(() => sent('queryOrderDetail')).toMatchObject([{ orderId: 'XS2612031' }])

  // The task is enough for an approver: the order itself need not contain its approval.
  app.backend.reply('Order/queryOrderDetail', { id: 7, omOrder: 'XS7', omState: 0 })
  // The order above has state 0 and no `approvalInstanceId`, so `isInApproval` is false for it.
  // The button has to follow from this address.
  const task = 'type=detail&businessKey=XS7&appId=t7&processId=p7&isApproval=1'
  await app.open(`/pages/lumbrisk/kzriom/order-list/form/index?${task}`, 'lumbrisk')
  await expect.element(button('通过')).toBeVisible()
})

test('another customer can clear the lines of an order, whose currency is only stored while it is open', async () => {
  await openOrder('quondel', 'XS2612043')
  await orderTab(/销售产品/).click()
  // A function, so that each poll reads the storage again.
  const storedCurrency = () => localStorage.getItem('mom-currencyItem')
  await expect.poll(storedCurrency).toContain('"currencyCode":"CNY"')
  await orderTab(/订单信息/).click()
  await chooseCustomer(/联创输送/)
  await message('是否清空产品列表数据')
  await tap('取消')
  await expect.element(orderTab(/销售产品（2）/)).toBeVisible()
  // Keeping the lines does not keep the old customer: prices are requested for the new one.
  await expect.poll(() => sent('getCustomerProductPriceList').at(-1)).toMatchObject({ customerCode: 'KH-002' })
  // Amounts in yen have no decimal places.
  await chooseCustomer(/大阪/)
  await tap('取消')
  await expect.element(button(/合计/)).toHaveTextContent('￥2,870')
  await chooseCustomer(/博瑞/)
  await tap('确定')
  await expect.element(orderTab(/销售产品（2）/)).not.toBeInTheDocument()
  await back()
  await tap('仍要离开')
  await expect.element(button('新增')).toBeVisible()
  // Read once without polling, since the list has already replaced the form when its button is
  // visible.
  expect(storedCurrency()).toBeNull()
})

test('kelvarn uses the product page of bremoth, and has no button to return an order to draft', async () => {
  await openOrder('kelvarn', 'XS2612036')
  await expect.element(button('回退')).not.toBeInTheDocument()
  await orderTab(/销售产品/).click()
  await tap('添加产品')
  await expect.poll(() => location.hash).toContain('/pages/_bremoth/kzrmom/productSelect/index?custCode=KH-002&facCode=F1')
  await back()
  await addProduct('M-3002')
  await tap('提交')
  await message('操作成功')
  // An empty object matches a line with any content. The added product follows the two stored
  // lines and therefore gets index 2.
  await expect
    .poll(saved)
    .toMatchObject([{ operationCode: 'confirm', omProductInfoList: [{}, {}, { omProductmodel: 'M-3002', index: 2 }] }])
})
