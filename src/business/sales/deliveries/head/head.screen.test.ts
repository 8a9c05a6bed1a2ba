/*
 * Drives the head of the vantrel delivery form as a user would: customer, origin of the lines,
 * contact, costs and shipping. The first test starts an empty form, the others load a stored
 * delivery through `open`. What matters is checked twice, in the visible fields and in the request
 * that finally reaches the fake backend.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, tap } from '@/testing/phone'
import { orderTab } from '@/testing/sales'

const app = useApp()
const form = '/pages/vantrel/kzriom/order-deliver/form/index'
/**
 * `exact` keeps 客户 from matching a longer option name that merely contains it.
 */
const originOption = (name: string) => page.getByRole('radio', { name, exact: true })
async function chooseCustomer(name: RegExp) {
  await field('客户名称').click()
  await page.getByRole('radio', { name }).click()
}

test('another customer or another origin of the lines removes the lines, or is cancelled', async () => {
  await app.open(form, 'vantrel')
  await chooseCustomer(/恒达/)
  await orderTab(/销售产品/).click()
  await tap('添加产品')
  await choice('M-3002').click()
  await tap(/^确认/)
  await orderTab(/基本信息/).click()
  await expect.element(field('出货方式')).toHaveValue('陆运')

  // There is a line by now, so the change has to be confirmed, and cancelling leaves the old
  // origin checked.
  await originOption('客户').click()
  await message('是否清空产品列表数据')
  await tap('取消')
  await expect.element(originOption('订单')).toBeChecked()
  await chooseCustomer(/联创/)
  await tap('取消')
  await expect.element(field('客户名称')).toHaveValue('杭州恒达自动化设备有限公司')
  // Choosing the customer that is already set asks nothing and keeps the line.
  await chooseCustomer(/恒达/)
  await expect.element(orderTab(/销售产品 1/)).toBeVisible()

  await chooseCustomer(/联创/)
  await tap('确定')
  await message('梁小姐')
  await expect.element(orderTab(/销售产品 1/)).not.toBeInTheDocument()
  // The shipping method came from the customer's order, and is cleared too.
  await expect.element(field('出货方式')).toHaveValue('')
  // The lines are gone, so the origin changes without a question.
  await originOption('客户').click()
  await expect.element(originOption('客户')).toBeChecked()
})

/** The service sends null for empty fields, and numbers for codes. */
const storedDelivery = {
  id: 77,
  omDeliverorder: 'FH-1',
  omState: 'draft',
  omStatename: '草稿',
  deliverOrderType: 'customer',
  custCode: 'KH-001',
  custName: '恒达',
  omDeliverdate: '2027-01-05',
  omIsinspection: null,
  omTransType: 3,
  omNetWeight: 12.5,
  omCustContract: '章经理',
  omCustContractAddr: null,
  omDeliverCostsList: [
    { omCostDate: null, omCostItem: null, omCostAmount: null, remark: null },
    { omCostDate: '2027-01-04', omCostItem: '运费', omCostAmount: 1380, remark: '往返' },
  ],
  deliverProductList: [
    { omProductmodel: 'M-1', omProductname: '滚筒', omDeliverstock: 'W1', deliverUnitQuantity: 3, omDeliverquantity: 3 },
  ],
}
/**
 * `otherFields` override the stored delivery. The dictionary sends '3' while the delivery holds
 * the number 3, and they still have to match for 空运 to show.
 */
const open = (type: string, otherFields = {}) => {
  app.backend.reply('Order/queryListByTypeCode', [{ enCode: '3', fullName: '空运' }])
  app.backend.reply('DeliverOrder/querySingleDeliverOrderInfo', { ...storedDelivery, ...otherFields })
  return app.open(`${form}?type=${type}&state=draft&deliverorder=FH-1`, 'vantrel')
}

test('a delivery is not sent without a required address, nor before that setting is loaded', async () => {
  const sent = () => app.backend.sent('DeliverOrder/createByCustomer')
  app.backend.reply('ParamConfig/queryList', { list: [{ paramValue: 'true' }] })
  app.backend.reply('DeliverOrder/createByCustomer', null)
  // Holds back the setting for the address, so that the first 保存 comes before the form knows
  // whether an address is required.
  const release = app.hold('ParamConfig/queryList')
  await open('edit')
  await expect.element(field('发货维度')).toHaveValue('客户')
  await expect.element(field('出货方式')).toHaveValue('空运')
  await tap('保存')
  release()
  // The first attempt is not sent even after the setting arrives; the user has to save again, and
  // only then is the address checked.
  await message('内容刚刚更新')
  await tap('保存')
  await message('请填写客户联系方式')
  await expect.element(page.getByText('请选择 客户地址详情')).toBeInViewport()

  await tap('编辑')
  await tap('确定')
  await message('请选择 客户地址详情')
  await tap('选择联系人')
  await tap('潘工')
  await tap('确定', 1)
  await expect.element(field('客户联系方式')).toHaveValue('0571-8800 3002')
  // Emptying the contact's name also empties the address, so the address typed next stands without
  // a contact.
  await field('客户联系人').fill('')
  await userEvent.tab()
  await expect.element(field('客户地址详情')).toHaveValue('')
  await field('客户地址详情').fill('2 号门')
  await tap('确定')

  await tap('删除')
  await tap('取消')
  await tap('删除')
  await tap('确定')
  // The contact's 编辑 comes first on the page, so index 1 is the one of the remaining cost line.
  await tap('编辑', 1)
  await field('费用(元)').fill('1400')
  await tap('确定')
  await message('1,400')
  // Confirming the dialogs only changes the form; nothing has been sent so far.
  expect(sent()).toEqual([])
  await tap('保存')
  // The stored delivery has no currency; CNY was looked up from its customer. The inspection was
  // null and is sent as 'false', and the deleted empty cost line is missing.
  await expect.poll(sent).toMatchObject([
    {
      id: 77,
      custCode: 'KH-001',
      omSettlcurrency: 'CNY',
      omIsinspection: 'false',
      omCustContract: '',
      omCustContractAddr: '2 号门',
      omDeliverCostsList: [{ omCostItem: '运费', omCostAmount: '1400', remark: '往返' }],
    },
  ])
})

// The address still says `state=draft`, while the loaded delivery is cancelled. Its null
// inspection reads 不需要, and the costs cannot be added to.
test('a cancelled delivery shows the reason', async () => {
  await open('detail', { omState: 'cancel', omStatename: '已取消', omCancelReason: '客户改期', deliverOrderType: 'order' })
  for (const text of ['已取消', '客户改期', '空运', '不需要', '章经理', '往返', '1,380'])
    await expect.element(page.getByText(text, { exact: true })).toBeVisible()
  await expect.element(button('添加')).not.toBeInTheDocument()
})
