/*
 * Runs the return pages in a browser against a simulated backend, from the list through the form
 * to approval, printing and deletion. The tests act through visible labels and then check two
 * sides: the messages and fields on the screen, and the request bodies that reached the backend.
 * Several tests hold back or lose an answer on purpose, to check what happens to input and
 * repeated taps in the meantime.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { deliver } from '@/testing/deliveries'
import { button, field, message, pause, pick, press, tap } from '@/testing/phone'
import { orderTab } from '@/testing/sales'

const app = useApp()
/**
 * Bodies sent to one endpoint so far. Requests arrive after the tap that causes them, so most
 * checks poll this instead of reading it once.
 */
const sentBodies = (ending: string) => app.backend.sent(`ReturnOrder/${ending}`) as Record<string, unknown>[]
const quantity = (at = 0) => field('本次退货数量', at)
/**
 * Filling leaves the focus in the field; Tab moves it out, so that handlers waiting for the end of
 * the input run too.
 */
const type = async (text: string, at = 0) => {
  await quantity(at).fill(text)
  await userEvent.tab()
}

/**
 * Ends on the product tab with no products yet. The customer is chosen first because the form
 * refuses to add products without one.
 */
async function createReturn(dimension: string, customer = /恒达/) {
  await app.open('/pages/vantrel/kzriom/order-return/index', 'vantrel')
  await tap('新增')
  await page.getByRole('radio', { name: dimension, exact: true }).click()
  await field('客户名称').click()
  await page.getByRole('radio', { name: customer }).click()
  await orderTab(/退货产品/).click()
}

test('a return quantity is limited to what was delivered, and the return is saved, reopened and printed', async () => {
  await app.open('/pages/vantrel/kzriom/order-return/index', 'vantrel')
  await tap('新增')
  // The next steps meet the refusals in turn: no customer, no products, and then a quantity that
  // is still 0.
  await tap('保存')
  await message('请选择 客户')
  await orderTab(/退货产品/).click()
  await tap('添加产品')
  await message('请先选择客户')
  await field('客户名称').click()
  await page.getByRole('radio', { name: /恒达/ }).click()
  await tap('提交')
  await message('请选择产品信息')
  await deliver(/XS2612044.*M-3002/)
  await tap('保存')
  await message('M-3002：本次退货数量不能为零')
  // 80 is more than the 16 that can still be returned, so the form says so and puts 16 in the
  // field.
  await type('80')
  await message('退货数量不能大于(已发货出库数量-已退货数量）')
  await expect.element(quantity()).toHaveValue('16')

  // Holding the answer keeps the first save open while the button is pressed again. The list of
  // sent bodies must then contain exactly one entry, so the second press may not create another
  // return.
  const releaseAnswer = app.hold('ReturnOrder/create')
  press(button('保存'))
  press(button('保存'))
  await pause()
  releaseAnswer()
  await message('保存成功')
  await expect
    .poll(() => sentBodies('create'))
    .toMatchObject([{ omState: 'draft', omReturnQuantity: 16, returnProductList: [{ omReturnQuantity: 16 }] }])
  const { omReturnNo } = sentBodies('create')[0] as { omReturnNo: string }

  await page.getByText(omReturnNo).click()
  await orderTab(/退货产品 1/).click()
  // An unsaved change blocks printing, since the printout is requested from the service by id and
  // would show the stored quantity.
  await type('2')
  await tap('打印')
  await message('退货单有改动，请先保存')
  await tap('保存')
  await message('保存成功')
  await expect.poll(() => sentBodies('update')).toMatchObject([{ omReturnNo, omReturnQuantity: 2 }])
  await page.getByText(omReturnNo).click()
  await tap('打印')
  // A function, so that each poll searches the calls again; the print request may not have been
  // made yet.
  const printPath = () => app.backend.calls.find(({ path }) => path.includes('queryPrinterReturnOrder'))?.path
  const { id } = sentBodies('update')[0]
  await expect.poll(printPath).toMatch(new RegExp(`/icrm/iom/web/ReturnOrder/queryPrinterReturnOrder/${id}/XSTH-01$`))
})

test('a return is sent for approval, and the approver sees it', async () => {
  // If the service cannot tell whether approval is required, submitting stops with its message.
  // Once it answers that approval is required, the form asks the user to look again, and the next
  // tap offers the template.
  app.backend.reply('ReturnOrder/queryRequiredApproval', refuse(500, '审批设置查询失败'))
  await createReturn('订单')
  await deliver(/XS2612044.*M-3002/)
  await type('2')
  await tap('提交')
  await message('审批设置查询失败')
  app.backend.reply('ReturnOrder/queryRequiredApproval', true)
  await tap('提交')
  await message('内容刚刚更新')
  await tap('提交')
  await pick(field('审批模板'), '销售订单审批')
  // Choosing a template must not send anything by itself; the second submit button confirms it.
  expect(sentBodies('create')).toEqual([])
  await tap('提交', 1)
  await message('提交成功')
  await expect.poll(() => sentBodies('create')).toHaveLength(1)
  // The number is taken out because it is needed to find the return in the approval list.
  const [{ omReturnNo, ...body }] = sentBodies('create')
  expect(body).toMatchObject({ omState: 'waitAudit', requiredApproval: true, processId: 'flow-sales-order' })

  await app.open('/pages/approval/index', null)
  await page.getByText(String(omReturnNo)).click()
  await orderTab(/退货信息/).click()
  await message('杭州恒达自动化设备有限公司')
  await orderTab(/退货产品/).click()
  await message('输送线支架')
  await orderTab(/审批信息/).click()
  await tap('通过')
  await tap('确定')
  await message('操作成功')
  await app.open('/pages/vantrel/kzriom/order-return/index', null)
  // Approval moves the return on to waiting for the warehouse.
  await expect.element(page.getByRole('article').first()).toHaveTextContent(/待入库/)
})

test('products can be returned in any unit, and what was typed while the unit loads stays', async () => {
  await createReturn('客户')
  await deliver('M-2001')
  await expect.element(quantity()).toHaveValue('1')

  // The unit information for boxes is held back, so the quantity 3 is typed and saving is tried
  // while the factor is unknown.
  const release = app.hold('getUnitInfo', 'BOX')
  await pick(field('退货单位'), '盒')
  await type('3')
  await tap('保存')
  release()
  // The number of pieces in a box is known only now.
  await message('内容有变动，请核对后再提交')
  await tap('更多')
  // 3 boxes of 12 are 36 pieces, and a piece at 0.42 makes 5.04 for a box.
  await expect.element(field('主单位数量')).toHaveValue('36')
  // The price is converted to boxes.
  await expect.element(field('单价(含税)')).toHaveValue('5.04')
  // Switching to pieces by mistake and back restores the entered price.
  await field('单价(含税)').fill('10')
  await pick(field('退货单位'), '件')
  // 10 / 12 is rounded to 0.8333. Converting that back would give 9.9996, so the 10 checked below
  // must come from the entered price.
  await expect.element(field('单价(含税)')).toHaveValue('0.8333')
  await pick(field('退货单位'), '盒')
  await expect.element(field('单价(含税)')).toHaveValue('10')
  // An empty price does not become 0, in any unit.
  await field('单价(含税)').fill('')
  // Had the empty price been converted to 0, the form could not report it as missing when saving.
  await pick(field('退货单位'), '件')
  await tap('保存')
  await message(/单价不能为空/)
  await pick(field('退货单位'), '盒')
  await field('单价(含税)').fill('5.04')

  // The answer for boxes arrives after the user has gone back to pieces. It must not replace the
  // factor 1 of the piece by 12.
  const releaseBox = app.hold('getUnitInfo', 'BOX')
  await pick(field('退货单位'), '件')
  await pick(field('退货单位'), '盒')
  await pick(field('退货单位'), '件')
  releaseBox()
  // Gives the late answer time to arrive before the return is saved.
  await pause()
  await tap('保存')
  await message('保存成功')
  // 3 pieces at 0.42 make 1.26.
  await expect
    .poll(() => sentBodies('create'))
    .toMatchObject([
      {
        omReturndiMension: 'customer',
        omTaxReturnAmount: 1.26,
        returnProductList: [{ returnUnit: 'PCS', returnUnitQuantity: 3, omReturnQuantity: 3, meteringCoefficient: 1 }],
      },
    ])
})

test('a draft loads the warehouses of all its lines, and can be deleted', async () => {
  await app.open('/pages/vantrel/kzriom/order-return/index', 'vantrel')
  await page.getByText('TH2612004').click()
  await orderTab(/退货产品 1/).click()
  await type('99')
  await expect.element(quantity()).toHaveValue('16')
  await pick(field('退货仓库'), '原料仓')
  await tap('保存')
  await message('保存成功')
  await expect.poll(() => sentBodies('update')).toHaveLength(1)
  const [{ returnProductList }] = sentBodies('update') as { returnProductList: Record<string, unknown>[] }[]
  expect(returnProductList).toMatchObject([{ omReturnStock: 'W101', omReturnstockName: '原料仓' }])
  const warehouseCall = app.backend.calls.find(({ path }) => path.endsWith('queryReturnStockList'))
  // The draft has one line, so the ids in the query are just the id of that line.
  expect(warehouseCall?.query).toEqual({ omProductInfoIds: returnProductList[0].omProductinfoid })

  // Waiting for the other draft ensures that the list is shown before a delete button is picked by
  // position.
  await expect.element(page.getByText('TH2612006')).toBeVisible()
  // The first delete button belongs to another draft.
  press(button('删除', 1))
  await message('删除成功')
  await expect.element(page.getByText('TH2612004')).not.toBeInTheDocument()
  await expect.element(page.getByText('TH2612006')).toBeVisible()
})

// The update reaches the service but its answer does not reach the form. The message differs from
// the usual one after saving, and reopening the draft shows that the 3 was stored.
test('a changed draft counts as saved if only the answer was lost', async () => {
  await app.open('/pages/vantrel/kzriom/order-return/index', 'vantrel')
  await page.getByText('TH2612004').click()
  await orderTab(/退货产品 1/).click()
  await type('3')
  app.loseOnce('ReturnOrder/update')
  await tap('保存')
  await message('操作成功')
  await page.getByText('TH2612004').click()
  await orderTab(/退货产品 1/).click()
  await expect.element(quantity()).toHaveValue('3')
})
