/*
 * Runs the order pages in a browser against a simulated service: suppliers query, confirm and
 * deliver order lines, and buyers approve orders and read their details. A test changes data
 * between two taps, either by altering what a prepared reply returns or by sending a request as a
 * colleague. The approval tests depend on the order in `useBulkAction`: each attempt with allowed
 * rows reloads the list and compares it before the question appears.
 */
import { refuse } from '@backend/index'
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, tap } from '@/testing/phone'
import { usePurchasing } from '@/testing/purchasing'
import { callAsColleague } from '@/testing/warehouse'
import type { PurchaseOrder } from '../records'

const app = useApp()
const { open } = usePurchasing(app)
const checking = { status: 'checking', currentPage: 1, pageSize: 5 }
const sent = (ending: string) => app.backend.sent(ending)

test('the list shows order lines of the last thirty days, and only unconfirmed ones can be confirmed', async () => {
  // The clock of the phone is a day behind.
  const today = dayjs().add(1, 'day')
  // Both ends count, so 29 days back makes thirty: if the last day is 30 June, the range starts on
  // 1 June.
  const [firstDay, lastDay] = [today.subtract(29, 'day'), today].map(day => day.format('YYYY-MM-DD'))
  app.backend.reply('basic/getNewDate', `${lastDay} 08:00:00`)
  await open('supplierOrderQuery/index')
  await message(`${firstDay}至${lastDay}`)
  const days = { orderDateRangeList: [firstDay, lastDay], pageFrom: 'vendor' }
  // The array must have exactly one entry, so an earlier query with the date of the phone would
  // fail the test.
  await expect.poll(() => sent('vendorQueryOrder')).toEqual([expect.objectContaining({ ...days, currentPage: 1, pageSize: 5 })])

  const rows = page.getByRole('article')
  const unconfirmedRow = rows.filter({ hasText: '待确认' }).first()
  await rows.filter({ hasText: '已确认' }).first().getByRole('checkbox').click()
  await message('只有采购中并且待确认的才可操作！')
  await unconfirmedRow.getByRole('checkbox').click()
  await tap('确认')
  await message('是否执行确认操作?')
  await tap('确定')
  await message('已确认1条订单')
  // Exactly these two properties may be sent for the line; the click on the confirmed row must not
  // have added a second entry.
  await expect
    .poll(() => sent('batchConfirm'))
    .toEqual([[{ detailId: expect.stringMatching(/^detail/), orderNo: expect.stringMatching(/^CD/) }]])

  await page.getByText('六角法兰面螺栓').first().click()
  await message('采购单行号')
  // `exact` is needed because longer texts such as the title 供应商订单查询 contain the same word.
  await expect.element(page.getByText('供应商', { exact: true })).not.toBeInTheDocument()
})

test('only orders that are waiting for approval can be approved', async () => {
  await open('purchaseOrder/index')
  await expect.element(button('清除审核中')).toBeVisible()
  await tap('同意')
  await message('请至少选择一条数据！')
  // Still one request: without ticked rows, the action ends before it reloads the list.
  expect(sent('purchaseOrder/getList')).toEqual([expect.objectContaining({ status: 'checking', currentPage: 1 })])
  const { list: orders } = (await callAsColleague(app, 'purchaseOrder/getList', checking)) as { list: PurchaseOrder[] }
  // The manager can read the order before approving it.
  await page.getByText(orders[0].orderNo).click()
  await message('采购订单详情')
  await expect.element(page.getByRole('article').nth(1)).toHaveTextContent(/M-2003伺服电机数量2\/件单价（含税）1260/)
  await button('展开').click()
  // The amount of the line: 2 pieces at 1260 each.
  await message('2520')
  await back()
  await choice('全选').click()
  // Unticks the first order again, so that the orders from the second on remain ticked.
  await choice(/^CD/).click()
  await tap('同意')
  // The colleague approves while the question is open. The comparison before the question is over
  // by then, so the approval itself has to fail.
  await callAsColleague(app, 'purchaseOrder/batchAgreeToPurchase', [orders[1]])
  await tap('确定')
  await message('订单状态已变化，请刷新')
  // Orders that the colleague has not approved stay ticked.
  await expect.element(choice(orders[1].orderNo)).not.toBeInTheDocument()
  // This time the colleague is faster than the tap. The reload finds one ticked order fewer, and
  // the notice appears instead of the question.
  await callAsColleague(app, 'purchaseOrder/batchAgreeToPurchase', [orders[2]])
  await tap('同意')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(choice(orders[2].orderNo)).not.toBeInTheDocument()
  await tap('同意')
  await message('是否执行审批操作?')
  await tap('确定')
  // Five orders were ticked at first; one was unticked by hand and two were approved by the
  // colleague, which leaves 2.
  await message('已同意2张采购订单')
  // Approved orders are no longer in the list.
  await expect.poll(() => choice(/^CD/, 4).query()).toBeNull()
  app.backend.reply('purchasePower/havePermission/{id}', { purchaseOrderApprove: false })
  await open('purchaseOrder/index')
  // Wait for the orders first: while the page is loading, a missing button would prove nothing.
  await expect.element(choice(/^CD/)).toBeVisible()
  await expect.element(button('同意')).not.toBeInTheDocument()
})

test('a link with a new signature does not count as a change of an order', async () => {
  let requestCount = 0
  // Opening the page returns signature 1, the reload before the question signature 2. The question
  // can only appear if both rows count as equal.
  app.backend.reply('purchaseOrder/getList', () => {
    requestCount += 1
    return {
      list: [{ id: 'o1', orderNo: 'CD1', status: 'checking', link: `https://files.example/a?signature=${requestCount}` }],
      total: 1,
    }
  })
  await open('purchaseOrder/index')
  await choice('CD1').click()
  await tap('同意')
  await message('是否执行审批操作?')
})

test('a changed amount is reported for each order, a counter of the service only once', async () => {
  const order = (id: string) => ({ id, orderNo: `CD${id}`, status: 'checking', readers: 0, amount: 200 })
  const orders = [order('1'), order('2')]
  app.backend.reply('purchaseOrder/getList', () => {
    // The counter rises for both orders with each request, so every reload differs from the rows
    // on the page.
    for (const listedOrder of orders) listedOrder.readers += 1
    // The copy keeps the values of this request. Later changes to `orders` must not reach rows
    // that were already returned.
    return { list: structuredClone(orders), total: 2 }
  })
  await open('purchaseOrder/index')
  await choice('CD1').click()
  await tap('同意')
  await message('内容刚刚更新，请核对后再提交')
  // The reload ticked CD1 again, so this click unticks it and only CD2 is sent to the next check.
  await choice('CD1').click()
  await choice('CD2').click()
  orders[1].amount = 999
  // The last notice was about CD1 only. It must not silence the new amount of CD2.
  await tap('同意')
  await message('内容刚刚更新，请核对后再提交')
  // The counter has risen once more, but the notice just shown covered CD2, so the question
  // follows.
  await tap('同意')
  await message('是否执行审批操作?')
})

test('an amount that changes after a refused approval is reported', async () => {
  const order = { id: '1', orderNo: 'CD1', status: 'checking', amount: 200 }
  app.backend.reply('purchaseOrder/getList', () => ({ list: [structuredClone(order)], total: 1 }))
  app.backend.reply('purchaseOrder/batchAgreeToPurchase', () => {
    // The amount rises during the refused request. The reload after the refusal takes over 300
    // without a notice, and later changes are compared with that value.
    order.amount = 300
    return refuse(500, '服务繁忙')
  })
  await open('purchaseOrder/index')
  await choice('CD1').click()
  await tap('同意')
  await tap('确定')
  await message('服务繁忙')
  // The three requests are opening the page, the check before the question and the reload after
  // the refusal. If the amount became 999 before the third, the page would already hold it and the
  // next check would find no change.
  await expect.poll(() => sent('purchaseOrder/getList')).toHaveLength(3)
  order.amount = 999
  await tap('同意')
  await message('内容刚刚更新，请核对后再提交')
})

test('the permission to approve is requested until it is known', async () => {
  const permissionPath = 'purchasePower/havePermission/{id}'
  app.backend.reply(permissionPath, refuse(500, '服务繁忙'))
  await open('purchaseOrder/index')
  await expect.element(choice(/^CD/)).toBeVisible()
  await expect.element(button('同意')).not.toBeInTheDocument()
  app.backend.reply(permissionPath, { purchaseOrderApprove: true })
  // Nothing else happens between the failed request and the visible button, so clearing the filter
  // has to trigger the new permission request.
  await tap('清除审核中')
  await expect.element(button('同意')).toBeVisible()
})

test('an order whose groups and units come without names shows their codes', async () => {
  // This line has an auxiliary unit, the next one a separate purchase unit; none of the units has
  // a name.
  const line = { id: 'd1', itemCode: 'M1', unitCode: 'KG', purchugGroupCode: 'G2', auxiliaryUnitCode: 'XIANG' }
  const boxes = { id: 'd2', itemCode: 'M2', unitCode: 'KG', convertOrderUnitCode: 'BOX' }
  const lines = [
    {
      ...line,
      orderQuantity: '30.000000',
      auxiliaryOrderQuantity: '3.000000',
      availableQuantity: 7,
      orderGapQuantity: '2.500000',
    },
    { ...boxes, orderQuantity: '30.000000', convertOrderQuantity: '2.400000' },
  ]
  // The group codes of order and line differ, so the checks can tell which of them is shown.
  const order = { orderNo: 'CD1', purchugGroupCode: 'G1', purchaseOrderDetailInfoVOS: lines }
  app.backend.reply('purchaseOrder/info/{orderNo}', order)
  await open('purchaseOrder/detail?orderNo=CD1')
  await expect.element(page.getByRole('article').first()).toHaveTextContent('采购组G1')
  // Trailing zeros disappear, 30.000000 becomes 30, and a missing price is shown as two dashes.
  await expect.element(page.getByRole('article').nth(1)).toHaveTextContent('M1--数量30/KG单价（含税）--缺口数量2.5/KG')
  await expect.element(page.getByRole('article').nth(2)).toHaveTextContent('采购单位BOX采购数量2.4单价（含税）')
  await button('展开').first().click()
  await expect
    .element(page.getByRole('article').nth(1))
    .toHaveTextContent(/可用库存7\/KG主单位KG.*采购数量（辅）3 XIANG.*采购组G2/)
})

test('a supplier creates a delivery note from confirmed lines', async () => {
  await app.open('/pages/_kelvarn/vqlmc/supplierOrderQuery/index', 'kelvarn')
  await tap('送货')
  await message('请至少选择一条数据！')
  const rows = page.getByRole('article')
  // "全选" only ticks unconfirmed lines.
  await choice('全选').click()
  await expect.element(rows.filter({ hasText: '已确认' }).first().getByRole('checkbox')).not.toBeChecked()
  await tap('确认')
  await message('是否执行确认操作?')
  await tap('取消')
  // Cancelling keeps the ticks, so this second click removes them before single lines are chosen.
  await choice('全选').click()
  const pendingRow = rows.filter({ hasText: '待确认' }).first().getByRole('checkbox')
  await rows.filter({ hasText: 'M-2004' }).first().getByRole('checkbox').click()
  await pendingRow.click()
  await tap('送货')
  await message('仅确认状态为已确认可进行送货操作！')
  // Unticks the unconfirmed line; only the line with M-2004 is delivered.
  await pendingRow.click()
  await tap('送货')
  await page.getByRole('tab', { name: '物料明细' }).click()
  await expect.element(field('送货数量')).toHaveValue('3')
  // One entry shows that the refused attempts created no note.
  expect(sent('purchaseArrival/vendor')).toEqual([expect.objectContaining({ segment3: 'NORMAL', vendorCode: 'GYS-01' })])
  // This button belongs to the opened note, not to the order list.
  await tap('送货')
  await expect.element(button('新增送货单')).toBeVisible()
  expect(location.hash).toMatch(/^#\/pages\/vqlmc\/supplierDeliveryManage\/index/)
})
