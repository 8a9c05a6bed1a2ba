/*
 * A mould goes through a spot check, the handling of the fault, a repair by a second account and
 * the final acceptance. Its number is read from the first open check and finds its card in each
 * later list. `leaveList` stands between the steps of the first account, so that a form is
 * finished before the next menu is opened.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, pick, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()
const orderCards = (page: Page, text: string | RegExp) => page.getByRole('article').filter({ hasText: text })

test('a spot check finds a worn mould, which is repaired and accepted', async () => {
  const page = await phone.signIn()
  await tap(page, /模具点检/)
  const check = orderCards(page, '待点检').first()
  // The number comes from the card, so the test works with whichever mould is first. A card
  // without one would make it fail here.
  const mould = /MJ-\d+/.exec((await check.textContent())!)![0]
  await touch(check.getByRole('button', { name: '点检' }))
  // Both items are marked as normal and given the value 99, which the request is expected to turn
  // into different results.
  for (const at of [0, 1]) {
    await touch(page.getByRole('radio', { name: '正常' }).nth(at))
    await field(page, '点检值', at).fill('99')
  }
  const checkRequest = page.waitForRequest(/saveSubItem$/)
  await tap(page, '提交')
  const results = (await checkRequest).postDataJSON().routineItemList.map((item: { routineResult: string }) => item.routineResult)
  // Sets ignore order and repetition: both codes have to occur, no matter how often or at which
  // item.
  expect(new Set(results)).toEqual(new Set(['1', '2']))
  await leaveList(page, '模具点检')

  await tap(page, /点检异常处理/)
  await touch(orderCards(page, mould).first().getByRole('button', { name: '处理' }))
  await tab(page, '异常处理')
  await touch(page.getByRole('radio', { name: '维修' }))
  await tap(page, '提交')
  // The first submit is made without a repairer, and the fault has to appear at a field and not
  // just anywhere on the page.
  await page.locator('.field-fault').getByText('请选择维修人员').waitFor()
  await pick(page, button(page, '维修人员'), '赵国强')
  await pick(page, button(page, '故障类型'), '刃口磨损')
  await pick(page, button(page, '紧急程度'), '紧急')
  await tap(page, '提交')
  await leaveList(page, '点检异常处理')

  const repairer = await phone.signIn('quondel')
  await tap(repairer, /模具维修/)
  await touch(orderCards(repairer, mould).first().getByRole('button', { name: '维修' }))
  await tab(repairer, '维修处理')
  await tap(repairer, '维修时间')
  await tap(repairer, '确定')
  await field(repairer, '维修措施').fill('刃口重磨')
  await tap(repairer, '提交')
  // The result is still open, so this submit is refused, and the request is awaited after it.
  await message(repairer, '请选择维修结果')
  await touch(repairer.getByRole('radio', { name: '正常' }))
  const repairRequest = repairer.waitForRequest(/submitRepair$/)
  await tap(repairer, '提交')
  expect((await repairRequest).postDataJSON()).toMatchObject({ repairMeasure: '刃口重磨', repairResult: '1' })

  await tap(page, /模具报修/)
  await touch(orderCards(page, mould).first().getByRole('button', { name: '验收' }))
  await touch(page.getByRole('radio', { name: '验收通过' }))
  await tap(page, '确定')
  await message(page, '操作成功')
})

/** Waits until a submitted form has returned to its list, and leaves the list. */
async function leaveList(page: Page, list: string) {
  await page.getByRole('heading', { name: list, exact: true }).waitFor()
  // The pattern matches a card with any text, so a list that stays empty would end in a timeout.
  await orderCards(page, /./).first().waitFor()
  await tap(page, '返回')
}
