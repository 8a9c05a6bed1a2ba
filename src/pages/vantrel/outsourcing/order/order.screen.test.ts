/*
 * Tests the order form from the selection of tasks to the request that reaches the test backend.
 * The tests cover the normal way through saving and submitting, the limits of a quantity, failed
 * lookups, lost answers, repeated taps and sparse data. `startOrder` waits until the order has its
 * number, so a test about a missing number has to open the form by itself. The bodies in
 * `sentBodies` show what was really sent, which a message alone would not prove.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, press, tap } from '@/testing/phone'

const app = useApp()
const tasks = '/pages/vantrel/kzristo/work-procedure/task/index'
const sentBodies = (ending: string) => app.backend.sent(`isto/web/outsourceWork/${ending}`)
const card = (text: string) => page.getByRole('article').filter({ hasText: text })

/** Selects tasks by their labels, and starts an order for them. */
async function startOrder(...steps: string[]) {
  await app.open(tasks, 'vantrel')
  for (const step of steps) await choice(step).click()
  await tap(`生成加工单（${steps.length}）`)
  await expect.element(field('加工单号')).not.toHaveValue('')
}
const openTab = (part: string) => page.getByRole('tab', { name: part }).click()

/**
 * Sets the delivery date and the output, but not the quantity. `at` is the position among the
 * visible fields: only the first line is expanded at the start, so the second one can be reached
 * only after a failed save has expanded it.
 */
async function complete(at = 0) {
  await field('委外交期', at).click()
  await page.getByRole('gridcell', { name: '28', exact: true }).click()
  await tap('确定')
  await pick(field('工序产出', at), 'M-1002-铝合金型材')
}

test('two tasks become one order, which is saved, reopened and submitted', async () => {
  await startOrder('P10-表面喷涂 M-3002', 'P30-镀锌 M-3002')
  await pick(field('委外供应商'), 'V-002-江南热处理厂')
  await field('制单人').click()
  await choice('韩雪').click()
  await tap('确认')
  await tap('保存')
  await message('【委外套数】【委外交期】【工序产出】不能为空,请检査并填写完整!')
  await complete()
  await field('委外套数').fill('100')
  await tap('保存')
  // Lines with an error are expanded.
  await expect.element(field('委外交期', 1)).toBeVisible()
  // Now that both lines are expanded, position 1 is the second line. Its quantity is left as it is
  // and goes out as 120.
  await complete(1)
  await tap('保存')
  await message('操作成功!')
  expect(sentBodies('saveOrUpdate')).toMatchObject([
    {
      outsourceWorkNo: expect.stringMatching(/^WJ/),
      outsourceSupplierNo: 'V-002',
      outsourceSupplier: '江南热处理厂',
      preparedByUserId: 'user-hanxue',
      preparedByUserName: '韩雪',
      sendDetailList: [],
      productDetailList: [
        {
          id: '',
          workTaskId: expect.stringMatching(/^workTask/),
          outsourceNum: '100',
          outsourceAmount: 1250,
          outsourceDeliveryDate: expect.stringMatching(/-28$/),
          outsourceMaterialCode: 'M-1002',
          outsourceMaterialName: '铝合金型材',
          outsourceProcessList: expect.arrayContaining([expect.objectContaining({ value: 'M-1002' })]),
        },
        { outsourceNum: '120', outsourceAmount: 960 },
      ],
    },
  ])
  // The label has lost its count: with the order saved, no task is selected any more.
  await expect.element(button('生成加工单')).toBeDisabled()

  await openTab('委外加工单')
  await card('新建').click()
  await openTab('产品信息')
  await expect.element(field('委外套数')).toHaveValue('100')
  // Changed in the form and submitted without saving first, so the submit request itself must
  // carry the 60 sets and the new amount, 60 × 12.5 = 750.
  await field('委外套数').fill('60')
  await tap('提交')
  await message('操作成功!')
  expect(sentBodies('submit')).toMatchObject([
    {
      id: expect.stringMatching(/^outsourceOrder/),
      outsourceWorkNo: (sentBodies('saveOrUpdate')[0] as { outsourceWorkNo: string }).outsourceWorkNo,
      productDetailList: [{ outsourceNum: '60', outsourceAmount: 750 }, { outsourceNum: '120' }],
    },
  ])

  // The supplier has the order now. One task is still open in part.
  await card('待审核').click()
  await expect.element(field('加工单号')).toBeVisible()
  await expect.element(button('提交')).not.toBeInTheDocument()
  await back()
  await openTab('委外任务')
  // 120 sets were open and 60 are submitted, so 60 remain. Nothing remains of P30, whose 120 sets
  // were all ordered.
  await expect.element(choice('P10-表面喷涂 M-3002')).toHaveTextContent('可委外数量60')
  await expect.element(choice('P30-镀锌 M-3002')).not.toBeInTheDocument()
})

test('neither 0 nor more than the open quantity can be outsourced', async () => {
  await startOrder('P10-表面喷涂 M-3002')
  await openTab('产品信息')
  await complete()
  await field('委外套数').fill('121')
  await tap('提交')
  await message('最大为120')
  // Zero is filled in, so it has to fail by a rule of its own and not as a missing value.
  await field('委外套数').fill('0')
  await tap('提交')
  await message('委外套数必须大于0')
  expect(sentBodies('submit')).toEqual([])
})

test('a failed lookup does not affect others, and an order is not saved without its number', async () => {
  app.backend.reply('querySerialApi', refuse(500, '编号服务繁忙'))
  // The list of users fails as well, yet the order below still names a preparer: the form does not
  // need the list for that.
  app.backend.reply('external/getUserSelectorList', lostAnswer)
  await app.open(tasks, 'vantrel')
  await choice('P10-表面喷涂 M-3002').click()
  await tap('生成加工单（1）')
  await pick(field('委外供应商'), 'V-002-江南热处理厂')
  await openTab('产品信息')
  await complete()
  await tap('保存')
  await message('编号服务繁忙')
  expect(sentBodies('saveOrUpdate')).toEqual([])

  app.backend.reply('querySerialApi', ['WJ1'])
  // The form asks for the number again on this tap. As the number changes the order, the user has
  // to check it and tap once more.
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  await tap('保存')
  await message('操作成功!')
  expect(sentBodies('saveOrUpdate')).toMatchObject([{ outsourceWorkNo: 'WJ1', preparedByUserId: 'user-vantrel' }])
})

test('after a lost answer, a new order is not sent again without a question, and a stored one is checked', async () => {
  await startOrder('P10-表面喷涂 M-3002')
  await openTab('产品信息')
  await complete()
  // Only the next answer is lost, so later requests get through again.
  app.loseOnce('outsourceWork/saveOrUpdate')
  await tap('保存')
  await message('网络连接失败，请检查网络')
  await tap('保存')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  await back()
  // The order still counts as unsaved, so leaving the form has to be confirmed.
  await tap('仍要离开')
  expect(sentBodies('saveOrUpdate')).toHaveLength(1)
  // The task is now part of an order with another one.
  await startOrder('P10-表面喷涂 M-3002', 'P30-镀锌 M-3002')
  await openTab('产品信息')
  await complete()
  await tap('保存')
  await complete(1)
  await tap('保存')
  // P10 may already be part of the order whose answer was lost. Each task is remembered
  // separately, so the question also comes when P10 is ordered together with P30.
  await message(/上次提交没有收到回复/)
  await tap('取消')
  await back()
  await tap('仍要离开')
  // The record of requests starts anew when the app is opened, so an empty list means that nothing
  // was sent since then.
  expect(sentBodies('saveOrUpdate')).toEqual([])

  await openTab('委外加工单')
  for (const [endpoint, buttonName] of [
    ['saveOrUpdate', '保存'],
    ['submit', '提交'],
  ]) {
    await card('新建').click()
    await openTab('产品信息')
    await field('委外套数').fill(endpoint === 'submit' ? '50' : '70')
    // A stored order can be loaded again by its id. The form finds the change there and reports
    // success, although the answer never came.
    app.loseOnce(`outsourceWork/${endpoint}`)
    await tap(buttonName)
    await message('操作成功!')
  }
  await expect.poll(() => [sentBodies('saveOrUpdate').length, sentBodies('submit').length]).toEqual([1, 1])
  await expect.element(card('待审核')).toBeVisible()
})

test('a second tap sends nothing more', async () => {
  await startOrder('P10-表面喷涂 M-3002')
  await openTab('产品信息')
  await complete()
  // The answer is held until all three taps are done. If it came at once, the form could close
  // before the second tap and the test would prove nothing.
  const releaseAnswer = app.hold('outsourceWork/submit')
  press(button('提交'))
  press(button('提交'))
  press(button('保存'))
  releaseAnswer()
  await message('操作成功!')
  expect([...sentBodies('submit'), ...sentBodies('saveOrUpdate')]).toHaveLength(1)
})

test('ids may be numbers, and fields may be missing', async () => {
  // Ids are numbers here, and the second task has no other field at all.
  app.backend.reply('workTask/getPageInfo', { list: [{ id: 7, operationName: '打磨', unitMeasure: null }, { id: 8 }], total: 2 })
  app.backend.reply('external/getItemBomList', [{ value: 'M1', label: '毛坯' }])
  await app.open(tasks, 'vantrel')
  await choice('打磨').click()
  await tap('生成加工单（1）')
  await tap('保存')
  await message(/^委外供应商 不可为空！/)
  await pick(field('委外供应商'), 'V-002-江南热处理厂')
  await openTab('产品信息')
  await field('委外交期').click()
  await tap('确定')
  await pick(field('工序产出'), 'M1-毛坯')
  await field('委外套数').fill('9000.5')
  // An answer without data is still a success, and the form shows its own message for it.
  app.backend.reply('outsourceWork/saveOrUpdate', null)
  await tap('保存')
  await message('操作成功!')
  // The id of the task goes back as the number 7, not as a text, and the quantity stays the text
  // that was typed.
  expect(sentBodies('saveOrUpdate')).toMatchObject([{ productDetailList: [{ id: '', workTaskId: 7, outsourceNum: '9000.5' }] }])
})
