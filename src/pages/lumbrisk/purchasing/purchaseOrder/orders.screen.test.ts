/*
 * Runs the order screens against a simulated backend and checks both what the user sees and what
 * is sent. The tests follow an order from the form through approval, change suppliers while prices
 * are late or failing, edit stored orders and place an order without approval. Replies are
 * replaced or held before the step that requests them, since the form starts some requests by
 * itself. Sent orders are polled where the request may still be under way.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { refuse } from '@backend/index'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const open = (screen: string) => app.open(`/pages/lumbrisk/kzrimc/purchaseOrder/${screen}`, 'lumbrisk')
const tab = (name: RegExp) => page.getByRole('tab', { name })
const chooseVendor = (name: RegExp) => pick(field('供应商'), name)

/**
 * Only the fields that the tests read by name; the bodies hold more, which is why they are
 * compared partially.
 */
interface SentOrder {
  orderType: string
  purchaser: string
  purchugGroupCode: string
  purchaseOrderDetailInfoVOS: { purchasePrice: number; taxRate: number }[]
}
const sentOrders = (ending: string) => app.backend.sent(`purchaseOrder/${ending}`) as SentOrder[]

/**
 * Needs a chosen supplier, as materials cannot be added without one. Waiting for the quantity
 * field ensures that the line exists before a test fills it in.
 */
async function addBolts() {
  await tab(/采购产品/).click()
  await tap('添加物料')
  await choice('M-2001').click()
  await tap('确认')
  await expect.element(field('采购数量')).toBeVisible()
}
/**
 * Supplies what a new line lacks under lineRules. The main quantity is not typed: it follows from
 * the purchase quantity.
 */
async function fillIn() {
  await field('采购数量').fill('200')
  await field('计划到货日期').last().click()
  await tap('确定')
}

test('an order that requires an approval is only submitted with an approval flow, and placed once it is approved', async () => {
  const approval = 'purchaseOrder/queryRequiredApproval'
  // Set before the form opens, because the form asks at once whether an approval is required.
  app.backend.reply(approval, refuse(500, '审批设置查询失败'))
  await open('index')
  await tap('新增')
  await tab(/采购产品/).click()
  await message('请先选择供应商')
  await chooseVendor(/宁波紧固件/)
  await addBolts()
  await tap('保存并提交')
  // The faults come in the order of lineRules. The coefficient is not among them, since a new line
  // starts with 1.
  await message('行[1]采购数量不能为零,行[1]采购数量(主)不能为零,行[1]计划到货日期不能为空')
  await fillIn()
  await tap('保存并提交')
  await message('审批设置查询失败')
  // A failed question must not block the form: the same button is used for the next attempt.
  await expect.element(button('保存并提交')).toBeEnabled()

  // The next submission asks again, gets true and opens the approval choice instead of sending.
  app.backend.reply(approval, true)
  await tap('保存并提交')
  await tap('提交')
  await message('请选择审批模板')
  // Without a template nothing may have been sent, neither now nor by the earlier attempts.
  expect(sentOrders('insertPurchaseOrder')).toEqual([])
  await pick(field('审批模板'), '单据审批')
  await tap('提交')
  await message('提交成功')
  // The amount of 70 for 200 pieces corresponds to a price of 0.35. The chosen template arrives as
  // processId.
  await expect
    .poll(() => sentOrders('insertPurchaseOrder'))
    .toEqual([
      expect.objectContaining({
        orderType: 'checking',
        processId: 'flow-document',
        requiredApproval: 'true',
        purchaseAmount: 70,
      }),
    ])
  // A locator is evaluated at each use, so it also finds the first order of the list that is
  // opened again below.
  const newest = page.getByRole('article').first()
  await expect.element(newest).toHaveTextContent('审核中')

  await app.open('/pages/lumbrisk/approval/index', 'lumbrisk')
  await page.getByText(/^CD/).click()
  await message('采购订单详情')
  await tap('通过')
  await tap('确定')
  await message('操作成功')
  await expect.element(tab(/待审批/)).toHaveTextContent('待审批(4)')
  await open('index')
  await expect.element(newest).toHaveTextContent(/采购中.*采购金额70$/)
})

test('prices of the previous supplier are discarded, even if they arrive late or the new ones are missing', async () => {
  await open('form')
  // Holds back the prices of the first supplier until release is called, so the new line shows 0
  // meanwhile.
  const release = app.hold('purchasePrice/getPrice', 'GYS-01')
  await chooseVendor(/宁波紧固件/)
  await addBolts()
  await expect.element(field('采购单价')).toHaveValue('0')
  await tab(/基本信息/).click()
  await chooseVendor(/南京化工/)
  await tab(/采购产品/).click()
  await expect.element(field('采购单价')).toHaveValue('0.4')
  // The late prices arrive when those of the second supplier are already shown. The 0.4 expected
  // further down proves that they are ignored.
  release()
  await fillIn()
  // An unreadable entry is refused on saving, and the field returns to its last valid price.
  await field('采购单价').fill('0..3')
  await tap('保存')
  await message('“0..3”无法识别，请重新输入')
  await expect.element(field('采购单价')).toHaveValue('0.4')

  await tab(/基本信息/).click()
  app.backend.reply('purchasePrice/getPrice', refuse(500, '价格服务繁忙'))
  // Cancelling keeps supplier and entries, so the second round has to ask again. While the
  // question is open, the field still shows the old supplier in both rounds.
  for (const answer of ['取消', '确定']) {
    await chooseVendor(/洛阳轴承/)
    await message('已填写的内容将被清空，是否继续？')
    await expect.element(field('供应商')).toHaveValue('南京化工原料厂')
    await tap(answer)
  }
  await tab(/采购产品/).click()
  await message('采购价获取失败')
  // After confirmation the line itself remains, but its old price and quantity are gone.
  await expect.element(field('采购单价')).toHaveValue('0')
  await expect.element(field('采购数量')).toHaveValue('')
  await field('采购数量').fill('5')
  // The quantity is valid again, so only the missing prices stop the submission.
  await tap('保存并提交')
  await message('价格服务繁忙')
  expect(sentOrders('insertPurchaseOrder')).toEqual([])

  // The detailed price list is empty, so the 0.5 can only come from the newest prices.
  app.backend.reply('purchasePrice/getPrice', {
    purchasePriceDetailForms: [],
    newestPriceItemList: [{ itemCode: 'M-2001', purchasePrice: 0.5 }],
  })
  await tap('重试')
  await expect.element(field('采购单价')).toHaveValue('0.5')
  await tap('保存')
  await message('保存成功')
  await expect.poll(() => sentOrders('insertPurchaseOrder')).toHaveLength(1)
  const [{ orderType, purchaseOrderDetailInfoVOS: lines }] = sentOrders('insertPurchaseOrder')
  // Nobody typed the 9: the tax rate came with the supplier and was passed on to the line.
  expect({ orderType, lines }).toMatchObject({ orderType: 'newing', lines: [{ purchasePrice: 0.5, taxRate: 9 }] })
})

test('a stored order keeps its group and a buyer who has left that group, and is read-only once submitted', async () => {
  await open('index')
  // Values that the page fills in by itself are no unsaved changes.
  await tap('新增')
  // Waits until the group has been filled in; going back earlier would prove nothing.
  await expect.element(field('采购组')).toHaveValue('原材料采购组')
  await back()
  await expect.element(page.getByText('采购订单', { exact: true })).toBeVisible()
  await tap('筛选')
  await pick(field('单据状态'), '新建')
  await tap('关闭')
  // Stored lines keep their prices, so the form does not wait for the price list.
  app.hold('getPrice')
  await page.getByText('宝山钢材贸易有限公司').click()
  await message('采购订单编辑')
  // This buyer would be cleared if the form checked group membership on opening a stored order.
  await expect.element(field('采购员')).toHaveValue('陈立群')
  await field('备注').fill('周五前送到')
  await back()
  await message(/有内容还没有保存/)
  await tap('取消')
  await tab(/采购产品/).click()
  // The weight of a sheet is fixed, so the main quantity is calculated.
  await field('采购数量（辅）').first().fill('30')
  await tap('保存')
  await message('保存成功')
  // The 30 sheets give 600 main units, 20 for each sheet. The typed quantity is sent as a string,
  // the calculated one as a number.
  await expect
    .poll(() => sentOrders('updatePurchaseOrder'))
    .toMatchObject([
      {
        purchaser: 'user-standard',
        purchugGroupCode: 'CGZ-01',
        status: 'newing',
        remark: '周五前送到',
        purchaseOrderDetailInfoVOS: [{ itemCode: 'M-1001', auxiliaryOrderQuantity: '30', orderQuantity: 600 }],
      },
    ])

  const code = 'CD26121022'
  // The address asks for editing, but the status of the order decides, so the details appear.
  await open(`form?type=edit&code=${code}`)
  await message('采购订单详情')
  await message(code)
  await expect.element(button('保存')).not.toBeInTheDocument()
})

test('an order that a colleague has submitted meanwhile is read-only', async () => {
  await open('index')
  const { list } = (await callAsColleague(app, 'purchaseOrder/getList', { status: 'newing' })) as { list: { orderNo: string }[] }
  const [{ orderNo }] = list
  await open(`form?type=edit&code=${orderNo}`)
  // Typed before the colleague submits, so the form still rests on the status 'newing' when it is
  // saved.
  await field('备注').fill('周五前送到')
  const order = (await callAsColleague(app, `purchaseOrder/info/${orderNo}`, {})) as object
  await callAsColleague(app, 'purchaseOrder/updatePurchaseOrder', { ...order, orderType: 'checking', processId: 'flow-document' })
  await tap('保存')
  await message('采购订单已提交，不能再修改')
  await message('采购订单详情')
  await expect.element(button('保存')).not.toBeInTheDocument()
})

test('an order that requires no approval is placed at once', async () => {
  app.backend.reply('purchaseOrder/queryRequiredApproval', false)
  app.backend.reply('purchaseOrder/insertPurchaseOrder', null)
  // Covers both forms of a supplier's rate: null becomes 0, "13%" becomes 13.
  app.backend.reply('basic/getVendorStorageList', [
    { vendorCode: 'GYS-02', vendorName: '宝山钢材贸易有限公司', vat: null },
    { vendorCode: 'GYS-01', vendorName: '宁波紧固件有限公司', vat: '13%' },
  ])
  await open('form')
  await chooseVendor(/宝山钢材/)
  await expect.element(field('税率')).toHaveValue('0%')
  await chooseVendor(/宁波紧固件/)
  await expect.element(field('税率')).toHaveValue('13%')
  await addBolts()
  await fillIn()
  await tap('保存并提交')
  await message('操作成功')
  // The line was added after the supplier was chosen, so it took the 13 from the head.
  await expect
    .poll(() => sentOrders('insertPurchaseOrder'))
    .toMatchObject([{ orderType: 'purchaseing', taxRate: 13, purchaseOrderDetailInfoVOS: [{ taxRate: 13 }] }])
  // The property must be absent altogether, not merely false.
  expect(sentOrders('insertPurchaseOrder')[0]).not.toHaveProperty('requiredApproval')
})
