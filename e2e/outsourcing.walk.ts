/*
 * Walks through outsourcing with the account vantrel: a processing order is made from two steps
 * and submitted, and then a rejection is sent. Both the screens and the bodies of the requests are
 * checked. The number in the saved order leads to its card in the list.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('two steps are outsourced to one supplier, and a part of a delivery is rejected', async () => {
  const page = await phone.signIn('vantrel')
  await tap(page, /委外任务/)
  for (const step of ['镀锌 M-3002', '表面喷涂 M-3002']) await touch(page.getByRole('checkbox', { name: step }).first())
  await tap(page, /生成加工单/)
  await tab(page, '产品信息')
  for (const at of [0, 1]) {
    if (at) await tap(page, '展开')
    await touch(field(page, '委外交期', at))
    await tap(page, '确定')
    await pick(page, button(page, '工序产出'), /M-1002/)
  }
  // The wait starts before the tap, because it only sees requests that are sent after it was set
  // up.
  const saveRequest = page.waitForRequest(/saveOrUpdate$/)
  await tap(page, '保存')
  const order = (await saveRequest).postDataJSON()
  expect(order.productDetailList).toMatchObject([{ outsourceNum: '120' }, { outsourceNum: '120' }])

  await tab(page, '委外加工单')
  await touch(page.getByRole('article').filter({ hasText: order.outsourceWorkNo }))
  await tap(page, '提交')
  await message(page, '操作成功!')
  await tap(page, '返回')

  await tap(page, /委外拒收/)
  await touch(page.getByRole('article').filter({ hasText: '新建' }).first())
  await field(page, '铝合金型材').fill('12')
  // A material without rejected pieces still goes along as a line with 0.
  await field(page, /控制面板总成/).fill('0')
  const rejectionRequest = page.waitForRequest(/saveOrSubmit$/)
  await tap(page, '提交')
  expect((await rejectionRequest).postDataJSON()).toMatchObject({
    submit: true,
    rejectionDetailList: [{ rejectionNum: 12 }, { rejectionNum: 0 }],
  })
})
