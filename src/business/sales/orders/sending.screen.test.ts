/*
 * Follows orders from the tap on save or submit to the body that the service receives, with
 * failed, lost and delayed answers on the way. The tests hold or drop an answer, act while the
 * page is waiting, and then count the recorded calls. Such counts matter as much as the messages:
 * an order must neither go out twice nor be reported as saved when it was not. Where a test
 * asserts that nothing was sent, it pauses first to give a wrong request time to leave.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, field, message, pause, pick, press, tap } from '@/testing/phone'
import { addProduct, chooseCustomer, orderTab, shownOrder, useSales } from '@/testing/sales'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const { openOrder, saved, sent, writeOrder } = useSales(app)

const warning = /BOM不完整/

test('a new order is sent once it is known whether an approval is required', async () => {
  const approval = 'Order/queryRequiredApproval'
  // The first query for the approval setting fails. The order may not be sent on a guess, and the
  // button must work again afterwards.
  app.backend.reply(approval, refuse(500, '审批设置查询失败'))
  await writeOrder('vantrel')
  await orderTab(/销售产品/).click()
  await message('请先选择客户')
  await chooseCustomer(/恒达/)
  await pick(field('所属工厂'), '第一工厂')
  await tap('提交')
  await message('请选择产品信息')
  await addProduct('M-3002')
  await tap('提交')
  await message('审批设置查询失败')
  await expect.element(button('提交')).toBeEnabled()
  app.backend.reply(approval, true)
  // Hold the answer before the tap, or the order could go out before the check for an empty list.
  const release = app.hold(approval)
  await tap('提交')
  await pause(500)
  expect(sent('create')).toEqual([])
  release()
  await pick(field('审批模板'), '销售订单审批')
  // The form has a button with the same label, so the one in the approval panel is addressed by
  // its position.
  await tap('提交', 1)
  await message('操作成功')
  const choice = { omState: '0', requiredApproval: 'true', processId: 'flow-sales-order', ccUserList: [] }
  await expect
    .poll(() => sent('create'))
    .toMatchObject([{ ...choice, enclosureCrFormList: [], productinfoCrFormList: [{ index: 0 }] }])
  // Checked separately, because `toMatchObject` ignores additional fields.
  expect(sent('create')[0]).not.toHaveProperty('submitRemark')
  await expect.element(page.getByRole('article').first()).toHaveTextContent('已提交')
})

test('an accepted warning about an order is repeated after a change', async () => {
  await openOrder('vantrel', 'XS2612042')
  await tap('提交')
  await message(warning)
  // Cancelling accepts nothing, so the same warning must return at the next tap.
  await tap('取消')
  await tap('提交')
  await message(warning)
  await tap('确定')
  await tap('提交', 1)
  await message('请选择审批模板')
  await tap('取消')
  // This edit invalidates the warning accepted above, although the approval panel was closed
  // without sending.
  await field('订单备注').fill('周五前送到')
  await tap('提交')
  await message(warning)
  await tap('确定')
  await pick(field('审批模板'), '销售订单审批')
  await expect.element(page.getByText('备注说明')).not.toBeInTheDocument()
  await tap('提交', 1)
  await message('操作成功')
  // One check for each of the three warnings, and none for the taps inside the approval panel. The
  // accepted warning is only passed on in the saved order, as `examineFlag: true`.
  await expect.poll(() => sent('queryProBomCompleteByUpdate').map(({ examineFlag }) => examineFlag)).toEqual(['', '', ''])
  const choice = { processId: 'flow-sales-order', ccUserList: [] }
  await expect.poll(saved).toMatchObject([{ operationCode: 'confirm', examineFlag: true, remark: '周五前送到', ...choice }])
})

test('an order is not sent twice, neither by a double tap nor after its answer was lost', async () => {
  await openOrder('quondel', 'XS2612043')
  await field('订单备注').fill('周五前送到')
  // A refusal must keep the remark and leave the button usable.
  app.failOnce(`Order/${shownOrder()}`)
  await tap('保存')
  await message('服务繁忙')
  await expect.element(field('订单备注')).toHaveValue('周五前送到')
  await expect.element(button('保存')).toBeEnabled()
  app.loseOnce(`Order/${shownOrder()}`)
  // Keeps the call open, so that the second press falls into the time when the first is still
  // running.
  const release = app.hold(`Order/${shownOrder()}`)
  press(button('保存'))
  press(button('保存'))
  release()
  await message('操作成功')
  // The form has closed by now, so a second save would already be in the count.
  await expect.element(button('新增')).toBeVisible()
  // The rejected call is not included.
  expect(saved()).toHaveLength(1)

  async function writeFor(customer: RegExp) {
    await writeOrder('quondel')
    await chooseCustomer(customer)
    await pick(field('所属工厂'), '第一工厂')
    await orderTab(/销售产品/).click()
    await addProduct('M-3002')
  }
  await writeFor(/恒达/)
  app.loseOnce('Order/create')
  await tap('保存')
  await expect.poll(() => sent('create')).toHaveLength(1)
  await tap('保存')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  await expect.element(button('保存')).toBeEnabled()
  // The tap led to a question instead of a request, and cancelling it sends nothing.
  expect(sent('create')).toHaveLength(1)

  // An order for another customer is not blocked.
  await writeFor(/联创/)
  await tap('保存')
  await message('操作成功')
  // The unanswered order is still remembered after another customer's order was saved in between.
  await writeFor(/恒达/)
  await tap('保存')
  await message(/上次提交没有收到回复/)
})

const addPhoto = async () => {
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), new File(['x'], '一.png', { type: 'image/png' }))
}

test.each(['quondel', 'vantrel', 'lumbrisk'] as const)(
  'an order of %s waits for a photo that is on its way, and goes out with the same tap',
  async edition => {
    await openOrder(edition, 'XS2612043')
    const release = app.hold('common/file/upload')
    await addPhoto()
    // The only tap on this button: the save has to continue by itself once the upload is answered.
    await tap('保存')
    await pause(500)
    expect(saved()).toEqual([])
    release()
    await message('操作成功')
    const files = [expect.objectContaining({ omEnclosurename: '一.png' })]
    // For quondel the empty object accepts any body, so only the number of saves is checked. For
    // the others the photo must be the only file in the list.
    await expect.poll(saved).toMatchObject([edition === 'quondel' ? {} : { enclosureCrFormList: files }])
  },
)

test('a photo that is still being saved requires no review by the user who added it', async () => {
  await openOrder('vantrel', 'XS2612044')
  await tap('编辑')
  const { handle } = app.backend
  let giveAnswer = () => {}
  const answered = new Promise<void>(resolve => (giveAnswer = resolve))
  app.backend.handle = async call => {
    const answer = await handle(call)
    // The backend has already stored the file when its answer is held back. The page can thus find
    // a file on the service whose saving it does not yet know to be complete.
    if (call.path.endsWith('updateOrderFile')) await answered
    return answer
  }
  await addPhoto()
  await expect.poll(() => sent('updateOrderFile')).toHaveLength(1)
  await tap('保存')
  await pause(500)
  giveAnswer()
  await message('操作成功')
  // The stored file and the new photo are both sent. The user's own photo must not count as a
  // colleague's change, which would have stopped this save.
  await expect.poll(saved).toMatchObject([{ enclosureCrFormList: [{}, { omEnclosurename: '一.png' }] }])
})

test('an order that a colleague has submitted meanwhile becomes read-only', async () => {
  await openOrder('vantrel', 'XS2612043')
  await field('订单备注').fill('周五前送到')
  const order = (await callAsColleague(app, 'om/Order/queryOrderDetail', { orderId: shownOrder() })) as {
    omProductInfoList: object[]
  }
  // Numbers the lines from 0, as in the bodies that the form sends.
  const omProductInfoList = order.omProductInfoList.map((line, index) => ({ ...line, index }))
  const approval = { operationCode: 'confirm', processId: 'flow-sales-order' }
  // From here on the order is in approval, while the open form still shows it as a draft.
  await callAsColleague(app, `om/Order/${shownOrder()}`, { ...order, omProductInfoList, ...approval })
  await tap('保存')
  await message('订单已提交审批，不能再修改')
  await message('审批信息')
  await expect.element(button('保存')).not.toBeInTheDocument()
})

test.each([
  ['vantrel', '销售订单审批'],
  ['lumbrisk', '单据审批'],
] as const)('an order of %s that was returned to draft preselects its previous approval template', async (edition, template) => {
  await openOrder(edition, 'XS2612040')
  await tap('回退')
  await tap('确定')
  await message('回退成功')
  await openOrder(edition, 'XS2612040')
  await tap('提交')
  // The template is filled in before anything is picked, and the next tap submits with it.
  await expect.element(field('审批模板')).toHaveValue(template)
  await tap('提交', 1)
  await message('操作成功')
  await expect.poll(saved).toMatchObject([{ operationCode: 'confirm', ccUserList: [] }])
  // Tests for the field itself, whatever its value: lumbrisk sends it and vantrel leaves it out.
  expect('submitRemark' in saved()[0]).toBe(edition === 'lumbrisk')
})

test('a line that was stored by a call with a lost answer is not duplicated', async () => {
  await openOrder('vantrel', 'XS2612043')
  await orderTab(/销售产品/).click()
  await addProduct('M-3002')
  // Answers stay lost until `giveNetwork` is called, so the page cannot find out at once whether
  // its save arrived.
  const giveNetwork = app.loseFrom(`Order/${shownOrder()}`)
  await tap('保存')
  await message(/网络连接失败/)
  await expect.element(button('保存')).toBeEnabled()
  giveNetwork()
  // This tap finds the order changed and sends nothing. Only the tap after it saves, which makes
  // two saves in all.
  await tap('保存')
  await message('内容刚刚更新')
  await tap('保存')
  await message('操作成功')
  await expect.poll(saved).toHaveLength(2)
  const [first, second] = saved().map(({ omProductInfoList }) => (omProductInfoList as object[]).length)
  // Equal counts show that the added product was recognised as the line stored by the first save.
  expect(second).toBe(first)
})

test('a change that never reached the service is not reported as saved, however small it is', async () => {
  await openOrder('lumbrisk', 'XS2612043')
  await orderTab(/销售产品/).click()
  await tap('编辑')
  // `omBomtype` is one of the fields compared by `orderContent`, so even this choice alone tells
  // the stored order from the edited one.
  await page.getByRole('radio', { name: '定制Bom' }).click()
  await tap('确定')
  app.backend.reply(`Order/${shownOrder()}`, lostAnswer)
  await tap('保存')
  await message(/网络连接失败/)
  // Wait for the third request, since a wrong success message could only appear after the order
  // was compared.
  await expect.poll(() => sent('queryOrderDetail')).toHaveLength(3)
  await expect.element(button('保存')).toBeEnabled()
  expect(page.getByText('操作成功').elements()).toEqual([])
})
