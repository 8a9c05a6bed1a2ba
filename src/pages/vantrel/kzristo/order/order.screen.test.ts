/*
 * Plays through an order on the phone screens against a test backend: tasks are ticked, the form
 * is filled in, and both the messages and the bodies that were sent are checked. `begin` opens the
 * task list and goes on to the form, and `complete` fills what a line still lacks. `app.backend`
 * and `app` can refuse, lose or hold back an answer, which has to be arranged before the tap that
 * calls for it.
 */
import { lost, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, press, tap } from '@/testing/phone'

const app = useApp()
const tasks = '/pages/vantrel/kzristo/work-procedure/task/index'
const sent = (ending: string) => app.backend.sent(`isto/web/outsourceWork/${ending}`)
const card = (text: string) => page.getByRole('article').filter({ hasText: text })

/** Ticks tasks by what they are, and begins an order for them. */
async function begin(...steps: string[]) {
  await app.open(tasks, 'vantrel')
  for (const step of steps) await choice(step).click()
  await tap(`生成加工单（${steps.length}）`)
  await expect.element(field('加工单号')).not.toHaveValue('')
}
const turnTo = (part: string) => page.getByRole('tab', { name: part }).click()

/**
 * `at` counts the fields that are on the screen, not the lines of the order. A folded line shows
 * none, so `complete(1)` works only after the second line has been unfolded.
 */
async function complete(at = 0) {
  await field('委外交期', at).click()
  await page.getByRole('gridcell', { name: '28', exact: true }).click()
  await tap('确定')
  await pick(field('工序产出', at), 'M-1002-铝合金型材')
}

test('two tasks become one order, which is saved, found again and submitted', async () => {
  await begin('P10-表面喷涂 M-3002', 'P30-镀锌 M-3002')
  await pick(field('委外供应商'), 'V-002-江南热处理厂')
  await field('制单人').click()
  await choice('韩雪').click()
  await tap('确认')
  await tap('保存')
  await message('【委外套数】【委外交期】【工序产出】不能为空,请检査并填写完整!')
  await complete()
  await field('委外套数').fill('100')
  await tap('保存')
  // What is still wrong is folded no more.
  await expect.element(field('委外交期', 1)).toBeVisible()
  // The quantity of this line is never typed, yet 120 is expected below: a new line starts with a
  // quantity of its own. At 960 for 120 sets, its price is 8 a set.
  await complete(1)
  await tap('保存')
  await message('操作成功!')
  expect(sent('saveOrUpdate')).toMatchObject([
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
  await expect.element(button('生成加工单')).toBeDisabled()

  await turnTo('委外加工单')
  await card('新建').click()
  await turnTo('产品信息')
  await expect.element(field('委外套数')).toHaveValue('100')
  // The amount has to follow the quantity: 1250 for 100 sets is 12.5 a set, so 60 sets make 750.
  await field('委外套数').fill('60')
  await tap('提交')
  await message('操作成功!')
  expect(sent('submit')).toMatchObject([
    {
      id: expect.stringMatching(/^outsourceOrder/),
      outsourceWorkNo: (sent('saveOrUpdate')[0] as { outsourceWorkNo: string }).outsourceWorkNo,
      productDetailList: [{ outsourceNum: '60', outsourceAmount: 750 }, { outsourceNum: '120' }],
    },
  ])

  // The supplier has it now. Of one task something is left.
  await card('待审核').click()
  await expect.element(field('加工单号')).toBeVisible()
  await expect.element(button('提交')).not.toBeInTheDocument()
  await back()
  await turnTo('委外任务')
  // Of the 120 sets of this step 60 went out and 60 are left. The other step went out with all its
  // 120, so its task leaves the list.
  await expect.element(choice('P10-表面喷涂 M-3002')).toHaveTextContent('可委外数量60')
  await expect.element(choice('P30-镀锌 M-3002')).not.toBeInTheDocument()
})

test('more than is open, or nothing, is not sent out', async () => {
  await begin('P10-表面喷涂 M-3002')
  await turnTo('产品信息')
  await complete()
  // One more than the 120 that are open, so the limit itself is still allowed.
  await field('委外套数').fill('121')
  await tap('提交')
  await message('最大为120')
  await field('委外套数').fill('0')
  await tap('提交')
  await message('委外套数必须大于0')
  expect(sent('submit')).toEqual([])
})

test('each lookup stands for itself, and an order without a number waits for it', async () => {
  // Both answers are set before the page opens, because the form asks for its number as soon as it
  // is there.
  app.backend.reply('querySerialApi', refuse(500, '编号服务繁忙'))
  app.backend.reply('external/getUserSelectorList', lost)
  await app.open(tasks, 'vantrel')
  await choice('P10-表面喷涂 M-3002').click()
  await tap('生成加工单（1）')
  await pick(field('委外供应商'), 'V-002-江南热处理厂')
  await turnTo('产品信息')
  await complete()
  await tap('保存')
  await message('编号服务繁忙')
  expect(sent('saveOrUpdate')).toEqual([])

  app.backend.reply('querySerialApi', ['WJ1'])
  await tap('保存')
  // The number came only with this tap and changed the form. The user is to see it first, so
  // nothing is sent until he taps again.
  await message('内容刚刚更新，请核对后再提交')
  await tap('保存')
  await message('操作成功!')
  expect(sent('saveOrUpdate')).toMatchObject([{ outsourceWorkNo: 'WJ1', preparedByUserId: 'user-vantrel' }])
})

test('a new order whose answer was lost is not sent again unasked, a stored one is looked at', async () => {
  await begin('P10-表面喷涂 M-3002')
  await turnTo('产品信息')
  await complete()
  app.loseOnce('outsourceWork/saveOrUpdate')
  await tap('保存')
  await message('网络连接失败，请检查网络')
  // The backend may have stored the order although its answer was lost. A new order has no id by
  // which to look it up, so the user is asked, and with "取消" the count below stays at 1.
  await tap('保存')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  await back()
  await tap('仍要离开')
  expect(sent('saveOrUpdate')).toHaveLength(1)
  // The same task goes out with another one by now.
  await begin('P10-表面喷涂 M-3002', 'P30-镀锌 M-3002')
  await turnTo('产品信息')
  await complete()
  // This tap only finds the second line incomplete and unfolds it, which `complete(1)` needs.
  await tap('保存')
  await complete(1)
  await tap('保存')
  // The question comes again for a different order, because what is remembered is each task and
  // not the order as a whole. P10 is in both.
  await message(/上次提交没有收到回复/)
  await tap('取消')
  await back()
  await tap('仍要离开')
  // Opening the app again has emptied the record of what was sent, so the one save from before no
  // longer counts here.
  expect(sent('saveOrUpdate')).toEqual([])

  await turnTo('委外加工单')
  for (const [way, name] of [
    ['saveOrUpdate', '保存'],
    ['submit', '提交'],
  ]) {
    await card('新建').click()
    await turnTo('产品信息')
    // The two rounds use different quantities, so that each really changes the stored order.
    await field('委外套数').fill(way === 'submit' ? '50' : '70')
    app.loseOnce(`outsourceWork/${way}`)
    await tap(name)
    await message('操作成功!')
  }
  // One call of each kind: after the lost answer the order was read again and found changed, not
  // sent a second time.
  await expect.poll(() => [sent('saveOrUpdate').length, sent('submit').length]).toEqual([1, 1])
  await expect.element(card('待审核')).toBeVisible()
})

test('a second tap sends nothing more', async () => {
  await begin('P10-表面喷涂 M-3002')
  await turnTo('产品信息')
  await complete()
  // While the answer is held back the first call is still under way, and that is when the other
  // taps must do nothing. The save button is locked along with the submit button.
  const answer = app.hold('outsourceWork/submit')
  press(button('提交'))
  press(button('提交'))
  press(button('保存'))
  answer()
  await message('操作成功!')
  expect([...sent('submit'), ...sent('saveOrUpdate')]).toHaveLength(1)
})

test('ids may be numbers, and fields may be missing', async () => {
  // The second task has nothing but an id, and the list must show it all the same.
  app.backend.reply('workTask/getPageInfo', { list: [{ id: 7, operationName: '打磨', unitMeasure: null }, { id: 8 }], total: 2 })
  app.backend.reply('external/getItemBomList', [{ value: 'M1', label: '毛坯' }])
  await app.open(tasks, 'vantrel')
  await choice('打磨').click()
  await tap('生成加工单（1）')
  await tap('保存')
  // Faults of the head come first and those of the lines follow in the same message, so only its
  // beginning is compared.
  await message(/^委外供应商 不可为空！/)
  await pick(field('委外供应商'), 'V-002-江南热处理厂')
  await turnTo('产品信息')
  await field('委外交期').click()
  await tap('确定')
  await pick(field('工序产出'), 'M1-毛坯')
  // This task came without an open quantity, which means no limit, and without decimal places, so
  // a large fraction passes.
  await field('委外套数').fill('9000.5')
  app.backend.reply('outsourceWork/saveOrUpdate', null)
  await tap('保存')
  await message('操作成功!')
  expect(sent('saveOrUpdate')).toMatchObject([{ productDetailList: [{ id: '', workTaskId: 7, outsourceNum: '9000.5' }] }])
})
