/*
 * Runs the task overview of two editions in a browser: a task is given a device and a mould, its
 * details are opened, and tasks are sorted and printed. The tests work through the screen and then
 * compare the recorded requests with the expected values. In the second test another user changes
 * the task while the form is open, so the form holds outdated data.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, scan, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const task = 'SC2601#10'
const open = (edition: 'quondel' | 'arvelin', folder: string) => app.open(`/pages/${folder}/productionTask/index`, edition)

test('a task is given to a device and a mould, and shows them', async () => {
  await open('quondel', '_quondel/kzrmme')
  await tap('派工')
  await tap('确定')
  await message('请选择设备')
  await field('模具').click()
  await tap('确认')
  await message('请选择模具')
  await choice('MJ-002').click()
  // The selection survives another search.
  await page.getByRole('searchbox').fill('MC3')
  await userEvent.keyboard('{Enter}')
  await expect.element(choice('MJ-004')).toBeVisible()
  // The chosen mould is no longer among the results, so the confirmation below depends on the
  // remembered selection and not on the visible rows.
  await expect.element(choice('MJ-002')).not.toBeInTheDocument()
  await tap('确认')
  await field('生产设备').click()
  await choice('SB-0301').click()
  await tap('确认')
  // The comparison below expects a list with exactly one request, so a second one from the double
  // click would fail the test.
  await button('确定').dblClick()
  await message('派工成功')
  expect(app.backend.sent('kzrMeWorkOrderProduction/dispatch')).toEqual([
    {
      productionOrderCode: task,
      productionEquip: 'SB-0301',
      productionEquipName: '数控车床',
      modeNo: 'MJ-002',
      modeName: '定位夹具',
    },
  ])

  await page.getByText(task).click()
  await message('所属工单-SC2601')
  await message('MJ-002')
  expect(app.backend.sent('queryInfoByProCode')).toEqual([{ productionOrderCodeStr: task }])
  await page.getByText('冷轧钢板').click()
  await message('P26110001')
  await message('线边仓')
  await back()
  await back()
  await expect.element(button('派工')).toBeVisible()

  // These editions have no other task list, so workers scan their task here.
  await scan('SC2602#30')
  await page.getByText('SC2602#30').click()
  await expect.element(button('开工')).toBeVisible()
})

test('assigning a mould keeps the device that somebody else has assigned in the meantime', async () => {
  await open('quondel', '_quondel/kzrmme')
  await tap('派工')
  await field('模具').click()
  await choice('MJ-002').click()
  await tap('确认')
  const device = { productionEquip: 'SB-0302', productionEquipName: '数控车床' }
  // Sent after the form has been opened, so the form does not yet know of this device.
  await callAsColleague(app, 'me/kzrMeWorkOrderProduction/dispatch', { productionOrderCode: task, ...device })
  // The first confirmation only brings the notice and puts the colleague's device into the form.
  // The second one sends that device together with the mould.
  await tap('确定')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('生产设备')).toHaveValue('SB-0302/数控车床')
  await tap('确定')
  await message('派工成功')
  expect(app.backend.sent('kzrMeWorkOrderProduction/dispatch')[1]).toMatchObject({ ...device, modeNo: 'MJ-002' })
})

test('tasks are sorted, and one is printed by the template that is chosen', async () => {
  await open('arvelin', '_arvelin/kzrcme')
  await tap('筛选')
  await pick(field('排序'), '任务结束')
  // Sorting reloads the list in the background, so the newest request is read again until it has
  // the expected order.
  await expect
    .poll(() => app.backend.sent('queryByPage').pop())
    .toMatchObject({ sidx: 'planEndTime', sort: 'desending', productionOrderCode: '' })
  await back()
  await pick(button('打印'), '任务标签 60×40')
  await expect.element(page.getByRole('dialog', { name: '生产任务' })).toBeVisible()
  // The calls are searched once, without polling, so the wait for the dialog has to come first.
  const printed = app.backend.calls.find(({ path }) => path.includes('kzrMePrinter'))
  expect(printed?.path).toBe('/3430/cme/v2/web/kzrMePrinter/printProductionTask')
  expect(printed?.query).toMatchObject({ proCode: task, templateCode: 'RW-60', isRemote: '1' })
})
