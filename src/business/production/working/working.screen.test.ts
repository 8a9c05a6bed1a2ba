/*
 * Goes through the steps between feeding and reporting in a browser: parameter sets are entered
 * and deleted, unsaved input is protected, and an inspection is requested and completed. The tests
 * open a task at a named step, act on the page and compare messages and field values with the
 * recorded requests. Held and lost answers create the moments in which a set could be sent twice.
 */
import type { BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, tap } from '@/testing/phone'

const app = useApp()
const toStep = (name: string) => page.getByRole('tab', { name }).click()
/** By default opens a task without parameters and inspections. */
async function open(step: string, task = 'SC2602#20') {
  await app.open(`/pages/kzrme/productionReport/productionStep?code=${encodeURIComponent(task)}`)
  await toStep(step)
}

test('each parameter set is saved once with its own values, even if an answer is late or lost', async () => {
  await open('2 生产')
  // `at` counts only the sets still being entered, from 0. A saved set shows its values as text
  // and no longer has a field.
  const speed = (at = 0) => field('主轴转速(r/min)', at)
  await speed().fill('800')
  await tap('新增一条')
  // The new set starts from the task's parameters and not from the 800 typed into the first one.
  await expect.element(speed(1)).toHaveValue('')
  await speed(1).fill('-900')

  const answer = app.hold('paramInsert')
  await button('保存').dblClick()
  // While one set is being saved, the fields of the others are locked too.
  await expect.element(speed(1)).toBeDisabled()
  answer()
  await message('保存成功')
  await message('800')
  // The first set has left the drafts, so the second one moves from position 1 to 0.
  await expect.element(speed()).toHaveValue('-900')
  const firstSet = [{ paramName: '主轴转速(r/min)', paramValue: '800' }, { paramName: '进给量(mm/r)' }]
  const task = { orderCode: 'SC2602', processCode: 'P20', productionOrderCode: 'SC2602#20' }
  expect(app.backend.sent('paramInsert')).toMatchObject([
    { ...task, paramList: firstSet, recordList: [{ detailList: firstSet }] },
  ])

  app.loseOnce('paramInsert')
  await tap('保存')
  await message('网络连接失败，请检查网络')
  await tap('保存')
  await message(/^上次操作没有收到回复/)
  await message('-900')
  await expect.element(speed()).not.toBeInTheDocument()
  // One request for each of the two sets: the repeated save after the lost answer found the set
  // stored and sent nothing.
  expect(app.backend.sent('paramInsert')).toHaveLength(2)

  await tap(/^删除/)
  await message('确定要删除此数据？')
  await tap('确定')
  await message('删除成功')
  await expect.element(page.getByText('800', { exact: true })).not.toBeInTheDocument()
  await message('-900')
  expect(app.backend.sent('paramDelete')).toHaveLength(1)
})

test('the app asks before typed parameters are lost, and releases the task when the user leaves', async () => {
  await open('2 生产', 'SC2601#10')
  await message('1200')
  // The task already has a saved set, so no empty one appears by itself.
  await tap('新增一条')
  // Default values do not count as unsaved input.
  await expect.element(field('气体压力(MPa)')).toHaveValue('0.8')
  await toStep('3 质检')
  await toStep('2 生产')
  await tap('新增一条')
  await field('切割速度(mm/min)').fill('1100')
  // Each way of leaving is cancelled in turn, and the typed 1100 must survive all three.
  for (const turn of [back, () => toStep('1 投料'), () => tap('确认生产，退出')]) {
    await turn()
    await message(/^有内容还没有保存/)
    await tap('取消')
  }
  await expect.element(field('切割速度(mm/min)')).toHaveValue('1100')
  await tap('确认生产，申请质检')
  await tap('仍要离开')
  await message('已申请质检，请等待质检报告')
  await tap('确认质检，退出')
  await expect.poll(() => app.backend.sent('unLook').pop()).toMatchObject({ productionOrderCode: 'SC2601#10', type: null })
})

test('an inspection is requested, done by an inspector, and shows its result', async () => {
  await open('3 质检')
  await message('暂无质检报告')
  await tap('确认质检，开始报工')
  await message('当前质检工序未完成，确认开始下一工序？')
  await tap('取消')
  await message('取消成功')
  await button('申请质检').dblClick()
  await message('已申请质检，请等待质检报告')
  expect(app.backend.sent('kzrMeWorkOrderProduction/quality')).toEqual([{ productionOrderCode: 'SC2602#20' }])

  // The inspector's part is played on the inspection page with the same backend. The task must be
  // claimed first, as only then is it listed under the inspector's own tasks.
  await app.open('/pages/kzrqr/fai/index')
  await page.getByRole('tab', { name: /待认领/ }).click()
  await tap('认领')
  await page.getByRole('tab', { name: /我的任务/ }).click()
  await tap('简单填报')
  await page.getByRole('tab', { name: '简单填报' }).click()
  await choice('OK').click()
  await tap('保存并提交')
  await message('提交成功')

  await open('3 质检')
  await message('首件检验')
  await message('合格')
  // The task waits again for a later inspection, whatever its position in the list.
  await tap('申请质检')
  await message('已申请质检，请等待质检报告')
  const failed = [{ checkoutCode: 'ZJ1', checkoutResultStr: '不合格' }]
  // Only the request for scenario "5" gets the failed inspection. The other one gets null, which
  // the page has to accept as an empty list.
  app.backend.reply('qualityListByBusiness', ({ body }: BackendCall) => (JSON.stringify(body).includes('"5"') ? failed : null))
  await tap('刷新质检结果')
  await message('不合格')
  // A failed inspection is still a finished one, so the next step opens without the question asked
  // earlier.
  await tap('确认质检，开始报工')
  await expect.element(page.getByRole('tab', { name: '4 入库' })).toHaveAttribute('aria-selected', 'true')
})
