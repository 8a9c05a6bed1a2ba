/*
 * Runs the receipt of outsourced goods through the real screens against a test backend, from the
 * order list to the request that is sent. The tests cover plain receipts, receipts that collide
 * with another user's, and goods that go straight on to the next vendor. Each one opens the app as
 * a tenant, fills in the form by its visible labels, and then compares messages, order cards and
 * the last request body. Replies set on the backend replace its own answers where a test needs a
 * particular state.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { act, card, confirm, orders } from '@/testing/outsourcing'
import { back, button, choice, field, message, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
/**
 * Takes the latest request with this ending, so earlier ones do not matter. It is undefined if
 * none was sent.
 */
const lastBody = (ending: string) => app.backend.sent(`work-procedure/${ending}`).pop()

test('received goods enter the stock, and the order shows them', async () => {
  await app.open(orders, 'arvelin')
  // The form opens without factories, until the reply is replaced below.
  app.backend.reply('getFacSgAll', lostAnswer)
  await act('WW26120008', '收 料')
  await expect.element(field('收料数量')).toHaveValue('100')
  // The first tap only loads the factories again, so that the goods are not received without one.
  app.backend.reply('getFacSgAll', [{ label: '第一工厂', value: 'F1', children: [{ label: '成品仓', value: 'W102' }] }])
  await tap('保存')
  await expect.element(field('厂别')).toHaveValue('第一工厂')
  // The empty list proves that the tap on save has not submitted anything yet.
  expect(app.backend.sent('work-procedure/submit')).toEqual([])
  await field('仓库/库区/库位').click()
  await choice('成品仓').click()
  await confirm()
  // A typed 0 stays in the field and is refused only on saving, by quantityFault.
  await field('收料数量').fill('0')
  await tap('保存')
  await message('收料数量需大于0')
  await field('收料数量').fill('70')
  await field('单价').fill('1.5')
  await tap('保存')
  await message('保存成功')
  expect(lastBody('submit')).toMatchObject({
    outsourceWorkId: 'outsourcing-8',
    receiveDetailList: [{ receiveNumApply: 70, receivePrice: 1.5, factoryCode: 'F1', warehouseCode: 'W102', needCheckout: 0 }],
  })
  await expect.element(card('WW26120008').getByText('部分收料')).toBeVisible()
  await card('WW26120008').getByText('WW26120008').click()
  await page.getByRole('tab', { name: '收料明细' }).click()
  // Only a warehouse was chosen, so area and space are shown as dashes.
  await message('成品仓/--/--')
})

/** Receives a quantity of an order as another user. */
async function receive(id: string, receiveNumApply: number) {
  const order = await callAsColleague(app, 'work-procedure/queryDetailInfoForNoOrder', { id })
  // A receipt refers to the product line by its id, which has to be read from the order first.
  const [{ id: outsourceWorkProductDetailId }] = (order as { productDetailList: { id: string }[] }).productDetailList
  await callAsColleague(app, 'work-procedure/submit', {
    outsourceWorkId: id,
    receiveDetailList: [{ receiveNumApply, outsourceWorkProductDetailId }],
  })
}

test('two users can receive the same order until it is complete, and get the remaining quantity proposed', async () => {
  await app.open(orders, 'arvelin')
  await act('WW26120008', '收 料')
  await expect.element(field('收料数量')).toHaveValue('100')
  await field('备注').fill('二号门')
  // The colleague's 30 arrive while the form is open. The first save is therefore stopped, and the
  // proposal falls from 100 to 70, while the remark that was already typed is kept and sent with
  // the second save.
  await receive('outsourcing-8', 30)
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('收料数量')).toHaveValue('70')
  await tap('保存')
  await message('保存成功')
  expect(lastBody('submit')).toMatchObject({ receiveDetailList: [{ receiveNumApply: 70, remark: '二号门' }] })

  const expectClosed = async () => {
    await message('委外单状态已变化，不能再收料')
    await expect.element(button('保存')).not.toBeInTheDocument()
  }
  await act('WW26120010', '收 料')
  await field('收料数量').fill('50')
  // This receipt completes the order, so the form is closed instead of proposing a new quantity.
  await receive('outsourcing-10', 180)
  await tap('保存')
  await expectClosed()
  await back()
  // The list was not reloaded, and still offers the action.
  await act('WW26120010', '收 料')
  await expectClosed()
})

test('a receipt with status values of its own can be received until its status changes', async () => {
  const line = { id: 'L1', outsourceNum: 100, receiveNum: 40 }
  const receipt = { id: 'outsourcing-8', receiptStatus: '1', productDetailList: [line] }
  app.backend.reply('queryDetailInfoForNoOrder', receipt)
  await app.open(orders, 'arvelin')
  await act('WW26120008', '收 料')
  await field('收料数量').fill('50')
  // Only the status differs from the first reply. With unchanged quantities, it must be the status
  // alone that stops the receipt.
  app.backend.reply('queryDetailInfoForNoOrder', { ...receipt, receiptStatus: '2' })
  await tap('保存')
  await message('委外单状态已变化，不能再收料')
  await expect.element(button('保存')).not.toBeInTheDocument()
})

// None of these values is '8', the status that isComplete requires, so the order stays open
// although 120 of 100 were received.
test.each([
  ['of an order that still waits', '7'],
  ['that does not say how its order stands', undefined],
  ['with a state of its own', '1'],
])('more can be received than was ordered, with a receipt %s', async (_, receiptStatus) => {
  const line = { id: 'L1', unitMeasure: 2, outsourceNum: 100, receiveNum: 120 }
  app.backend.reply('queryDetailInfoForNoOrder', { id: 'outsourcing-8', receiptStatus, productDetailList: [line] })
  app.backend.reply('work-procedure/submit', {})
  await app.open(orders, 'arvelin')
  await act('WW26120008', '收 料')
  // The remainder of 100 − 120 is negative and becomes 0, written with the two decimal places of
  // the unit.
  await expect.element(field('收料数量')).toHaveValue('0.00')
  await tap('保存')
  await message('收料数量需大于0')
  await field('收料数量').fill('5')
  await tap('保存')
  await message('保存成功')
  expect(lastBody('submit')).toMatchObject({ receiveDetailList: [{ receiveNumApply: 5 }] })
})

test('goods that are sent on at once are received with the entered values', async () => {
  // The page is opened by its address with the order id as JSON in the query, without going
  // through the order list.
  const page13 = (name: string) => `/pages/_arvelin/kzrcsto/work-procedure/${name}?item={"workOrderId":"outsourcing-13"}`
  await app.open(page13('ReceivingMaterials'), 'arvelin-b')
  await message('已收小包数40')
  // The 40 packets received so far are subtracted here, not a received quantity, because this
  // order is counted in packets.
  await expect.element(field('收料数量')).toHaveValue('60.00')
  await field('收料数量').fill('15')
  await tap('提交并继续')
  // The weight is mandatory only for orders counted in packets, and it is checked after the
  // quantity.
  await message('克重需大于0')
  await field('克重').fill('250')
  await field('批次号').fill('BX1')
  await field('备注').fill('三件破损')
  // The number of packets follows from quantity and weight: 15 × 1000 / 250 = 60.
  await expect.element(field('小包数')).toHaveValue('60')
  await tap('提交并继续')
  await tap(/添加/)
  await card('江南热处理厂').click()
  await field('发料数量').fill('15')
  await confirm()
  await tap('提交')
  // The request may go out only after the tap has returned, so the body is polled.
  await expect
    .poll(() => lastBody('submitContinue'))
    .toMatchObject({
      outsourceReceiveVo: {
        receiveDetailList: [
          { receiveNumApply: 15, grammage: 250, unitNum: 60, batchNo: 'BX1', remark: '三件破损', factoryCode: 'F1' },
        ],
      },
    })

  // No place was chosen, so the goods are in the first warehouse.
  await app.open(page13('detail'), 'arvelin-b')
  await page.getByRole('tab', { name: '收料明细' }).click()
  await expect.element(card('三件破损')).toHaveTextContent('原料仓/--/--')
})

test('a tenant that weighs its goods sends them straight on to the next vendor', async () => {
  await app.open(orders, 'arvelin-b')
  await act('WW26120005', '发 料')
  await field('申请发料数量').fill('100')
  // The calculated quantity appears in the focused field, and is overwritten.
  await field('预计收料数量').click()
  // The 95 result from a loss rate of 5 percent. Typing 80 instead turns the calculation round,
  // and the rate becomes 20.
  await expect.element(field('预计收料数量')).toHaveValue('95')
  await userEvent.keyboard('80')
  await userEvent.tab()
  await expect.element(field('损耗率%')).toHaveValue('20')
  await confirm()
  await expect.element(card('WW26120005').getByText('部分发料')).toBeVisible()
  // The issued quantity is sent as the text that was typed, whereas the loss rate and the expected
  // quantity are numbers.
  expect(lastBody('sendSaveWorkInfo')).toMatchObject({ sendNumApply: '100', lossRatio: 20, expectReceiveNum: 80, byPacket: 0 })

  await act('WW26120009', '收 料')
  await expect.element(field('收料数量')).toHaveValue('100.00')
  await field('收料数量').fill('')
  await userEvent.tab()
  // Leaving the empty field already shows the message. Saving has to show it again as an alert.
  await message('请输入收料数量')
  await tap('保存')
  await expect.element(page.getByRole('alert').getByText('请输入收料数量')).toBeVisible()
  await field('收料数量').fill('60')
  await tap('提交并继续')

  await expect.element(field('委外工序')).toHaveValue('激光切割')
  await tap(/添加/)
  await card('江南热处理厂').click()
  await field('发料数量').fill('50')
  await userEvent.tab()
  await expect.element(field('预计收料数量')).toHaveValue('45')
  await confirm()
  await tap('提交')
  // The 50 assigned to the vendor do not match the 60 received, so nothing may be sent on until
  // the totals agree.
  await message('委外明细的发料数量的总和需要等于可发料数量')
  await card('江南热处理厂').click()
  await field('发料数量').fill('60')
  await userEvent.tab()
  await confirm()
  // At a loss rate of 10 percent, 60 issued give 54 expected.
  await expect.element(card('江南热处理厂')).toHaveTextContent('54')
  await tap('提交')
  await expect.element(card('WW26120009').getByText('部分收料')).toBeVisible()
  // The received quantity appears twice: as the formatted text in receivedNum, and as a number in
  // the product line.
  expect(lastBody('submitContinue')).toMatchObject({
    receivedNum: '60.00',
    operationNo: 'P40',
    outsourceWorkDetailList: [{ outsourceSupplierNo: 'V-002', sendNumApply: 60, lossRatio: 10, outsourceNum: 54 }],
    outsourceReceiveVo: { outsourceWorkId: 'outsourcing-9', receiveDetailList: [{ receiveNumApply: 60, dataSource: '1' }] },
  })
  // The stored receipt that carries the order to the next page is still there after sending.
  expect(storage.get('CSTO_CONTINUE')).toMatchObject({ id: 'outsourcing-9', receivedNum: '60.00' })
})
