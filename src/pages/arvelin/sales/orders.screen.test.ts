/*
 * Runs the order pages of arvelin in a browser against a simulated backend, from writing an order
 * to deleting it. The tests steer the answers through `app`, act as the user through the phone
 * helpers, and then compare the shown texts or the request bodies that were sent. Several of them
 * delay, fail or lose an answer on purpose, so the order of their steps matters.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, message, panel, pause, pick, tap } from '@/testing/phone'
import { addProduct, chooseCustomer, orderTab, shownOrder, useSales } from '@/testing/sales'

const app = useApp()
const { sent, saved, openOrder, writeOrder } = useSales(app)
/**
 * Matches by contained text. A customer name can fit several orders, which is why one test takes
 * the first.
 */
const row = (omOrder: string) => page.getByRole('article').filter({ hasText: omOrder })

async function writeFor(name: RegExp) {
  await writeOrder('arvelin')
  await page.getByRole('radio', { name }).click()
  // Waits until the customer is filled in, so that the following steps do not run ahead of the
  // form.
  await expect.element(field('客户')).toHaveValue(expect.stringMatching(name))
}

test('a new order asks for its approval first, and for all else in the order of its form', async () => {
  app.backend.reply('Order/queryRequiredApproval', true)
  // The contact comes without a phone number and address, so these two remain for the user to fill
  // in.
  app.backend.reply('Order/queryContactListByCustCode', [{ contactUser: '新联系人', contactWay: '', contactAddress: null }])
  await writeFor(/博瑞/)
  await expect.element(field('客户联系人')).toHaveValue('新联系人')
  // The page has filled in all values itself, so the user can leave without a question.
  await back()
  await expect.element(button('新增')).toBeVisible()

  await writeFor(/博瑞/)
  await tap('提交')
  // The form and the choice of approval both have a button with this text, and the second argument
  // selects the latter.
  await tap('提交', 1)
  await message('请选择审批模板')
  await pick(field('审批模板'), '销售订单审批')
  await page.getByPlaceholder('请输入备注说明').fill('急单')
  await tap('提交', 1)
  // Customer, merchandiser, dates, currency and exchange rate come earlier in the rules but are
  // already filled in, so the tax rate is the first fault.
  await message('请选择订单税率')

  // The choices for the approval are kept.
  const submit = async () => {
    await tap('提交')
    await tap('提交', 1)
  }
  await pick(field('订单税率'), '13%')
  await submit()
  await message('请选择所属工厂')
  await pick(field('所属工厂'), '第一工厂')
  await submit()
  await message('请选择客户联系方式')
  await field('客户联系方式').fill('13900003009')
  // Filled in together with the phone number, so the message for a missing address does not
  // appear. The products are the next thing asked for.
  await field('客户地址详情').fill('星龙街 1 号')
  await submit()
  await message('请选择产品信息')
  await addProduct('M-2004')
  await orderTab(/订单信息/).click()
  await field('订单交期').click()
  await panel('订单交期').getByText('28', { exact: true }).click()
  await tap('确定')
  // None of the refused attempts so far may have reached the service.
  expect(sent('create')).toEqual([])
  await submit()
  // The incomplete BOM is only a question. The order is sent after the user confirms it.
  await message(/BOM不完整/)
  await tap('确定')
  await message('提交成功!')
  // In a new order `omMerchandiser` carries the name and `preparedByUserId` the user id. The
  // amount 3898.5 is for 3 pieces, thus 1299.5 for one.
  await expect
    .poll(() => sent('create'))
    .toMatchObject([
      {
        omState: '2',
        requiredApproval: 'true',
        processId: 'flow-sales-order',
        submitRemark: '急单',
        omMerchandiser: '徐静',
        preparedByUserId: 'user-xujing',
        omNewcontact: '新联系人',
        omNewcontactinfo: '13900003009',
        examineFlag: true,
        omTaxSaleAmount: 3898.5,
        productinfoCrFormList: [
          { omProductmodel: 'M-2004', omQuantity: 3, omTaxrate: 13, omExpectedtime: expect.stringMatching(/-28$/) },
        ],
      },
    ])
  await expect.element(row('博瑞').first()).toHaveTextContent('已提交')
})

test('contact, currency and exchange rate come with the customer, and late answers do not overwrite typed values', async () => {
  // The list with the name of the merchandiser who is responsible for the customer.
  app.failOnce('upc/selector')
  // Holds back the contacts of the customer that is chosen second, so that the user can type
  // before they arrive.
  const release = app.hold('queryContactListByCustCode', 'KH-002')
  await writeFor(/恒达/)
  await chooseCustomer(/联创/)
  await expect.element(field('客户联系人')).toHaveValue('梁小姐')
  await field('客户联系方式').fill('0769-1')
  release()
  // Gives the late answer time to do harm. The typed value is already in the field, so an
  // immediate check would pass without proving anything.
  await pause()
  await expect.element(field('客户联系方式')).toHaveValue('0769-1')
  await tap('保存')
  await message('内容刚刚更新')
  // The first attempt only reports that the content was just updated, and the second one gets as
  // far as the rules.
  await tap('保存')
  await message('请选择订单税率')
  // The customer has a credit limit, so the currency is fixed.
  await field('结算货币').click()
  await expect.element(button('确定')).not.toBeInTheDocument()

  await chooseCustomer(/博瑞/)
  // Choosing another customer does replace the typed value, unlike a late answer for the same
  // customer.
  await expect.element(field('客户联系方式')).toHaveValue('13900003003')
  await pick(field('结算货币'), '美元')
  await expect.element(field('汇率')).toHaveValue('7.12')
  await chooseCustomer(/大阪/)
  // No currency is picked here, so this rate must have come with the customer.
  await expect.element(field('汇率')).toHaveValue('0.0482')
})

test('a stored order is read, gets another customer and another factory, and is submitted', async () => {
  app.backend.reply('Order/queryAvailableQuantity', [{ itemCode: 'M-2002', availableQuantity: 77 }])
  await openOrder('arvelin', 'XS2612043')
  await tap('编辑')
  await chooseCustomer(/联创/)
  await message('是否清空产品列表数据')
  // Keeps the products, which is why two lines are expected in the request below.
  await tap('否')
  await expect.element(field('跟单人')).toHaveValue('韩雪')
  await pick(field('所属工厂'), '第二工厂')
  // A rate of zero must pass as a chosen one and reach the lines as the number 0.
  await pick(field('订单税率'), '0%')
  await field('客户联系人').fill('')
  await tap('保存')
  await message('请输入客户联系人')
  await tap('选择联系人')
  await tap('确定')

  await tap('提交')
  await message('提交成功!')
  // For a stored order `omMerchandiser` is the user id. No approval is needed, so its fields are
  // sent empty instead of being left out.
  await expect.poll(saved).toMatchObject([
    {
      operationCode: 'confirm',
      custCode: 'KH-002',
      omMerchandiser: 'user-hanxue',
      omFaccode: 'F2',
      omNewcontactinfo: '13900003002',
      processId: '',
      ccUserList: [],
      omTaxAmount: 0,
      omProductInfoList: [{ omProductmodel: 'M-2002', availableQuantity: 77, omTaxrate: 0 }, { omTaxrate: 0 }],
    },
  ])
  await expect.element(row('XS2612043')).toHaveTextContent('已提交')
})

test('the total is rounded once and no approval is bypassed, even if the service omits fields', async () => {
  // Three times 0.125 is 0.375, shown as 0.38. Rounding each line first would give 3 × 0.13 =
  // 0.39.
  const line = { omProductmodel: 'M-1', omProductname: null, omTaxSaleAmount: '0.125000' }
  app.backend.reply('Order/queryOrderDetail', { id: 7, omOrder: 'XS7', omState: 0, omProductInfoList: [line, line, line] })
  await app.open('/pages/_arvelin/kzrcom/order-list/detail?id=7', 'arvelin')
  await message('￥0.38')
  // The stored order lacks `requiredApproval`, so the form asks the service for it. This answer
  // has to be in place before editing starts.
  app.backend.reply('Order/queryRequiredApproval', true)
  await tap('编辑')
  await tap('提交')
  await expect.element(field('审批模板')).toBeVisible()
})

test('a stored order keeps its own decimal places, even if those of its currency have changed', async () => {
  const lineFields = { omQuantity: 1, omTaxrate: '13.00', omExpectedtime: '2027-01-06' }
  const line = { omProductinfoid: 1, omProductmodel: 'M-1', omProductname: '支架', ...lineFields }
  // Two decimal places for prices and one for amounts, both stored with the order.
  const terms = { omSettlcurrency: 'HKD', unitDecimal: 2, moneyDecimal: 1, omOrdertaxrate: '13.00' }
  app.backend.reply('Order/queryOrderDetail', { id: 7, omOrder: 'XS7', omState: 0, ...terms, omProductInfoList: [line] })
  await app.open('/pages/_arvelin/kzrcom/order-list/detail?id=7', 'arvelin')
  await tap('编辑')
  await expect.element(field('订单税率')).toHaveValue('13%')
  await orderTab(/销售产品/).click()
  await tap('编辑')
  await field('单价(含税)').fill('99.99')
  await field('备注').last().click()
  // 99.99 / 1.13 is 88.4867, and 100 / 1.13 is 88.4956.
  await expect.element(field('单价(不含税)')).toHaveValue('88.49')
  // 99.99 rounded to one place is 100, and the amount without tax follows from it: 88.4956 becomes
  // 88.5.
  await expect.element(field('金额(含税)')).toHaveValue('100')
  await expect.element(field('金额(不含税)')).toHaveValue('88.5')
  await tap('确定')
  await expect.element(button(/合计/)).toHaveTextContent('￥100')
  await orderTab(/订单信息/).click()
  await pick(field('结算货币'), '人民币')
  // Picking a currency applies its own decimal places, and the total is calculated from the price
  // again: 99.99, not the rounded 100.
  await expect.element(button(/合计/)).toHaveTextContent('￥99.99')
})

test('orders are copied, handed back and deleted, also when the answer is lost', async () => {
  await openOrder('arvelin', 'XS2612043')
  await expect.element(button('回退')).not.toBeInTheDocument()
  // Read while the order is open, because the lost answer further down is set up by this id.
  const id = shownOrder()
  await tap('复制')
  await message('复制成功')
  await expect.poll(() => page.getByText('草稿').elements().length).toBe(3)

  await page.getByText('XS2612036').click()
  await tap('回退')
  await tap('确定')
  await message('回退成功')
  await expect.element(row('XS2612036')).toHaveTextContent('草稿')

  await row('XS2612043').getByRole('button', { name: '删除' }).click()
  // The answer to the deletion is lost once, yet the user must see success and the order must be
  // gone.
  app.loseOnce(id)
  await tap('确定')
  await message('操作成功')
  await expect.element(row('XS2612043')).not.toBeInTheDocument()
})
