/*
 * Simulates a phone that sleeps while a report form is open and checks what the form shows and
 * sends after waking. Each test opens the steps of task SC2601#10, lets the app sleep, in some
 * cases with a colleague's report or a new date arriving meanwhile, and then compares entries and
 * figures. Typed and selected values are meant to survive, while proposals follow the reloaded
 * data. The tests share one app and its simulated backend.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, pick, press, sleep, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
// Restores the real clock even if a test fails halfway, so that a faked date can't leak into the
// next one.
afterEach(() => void vi.useRealTimers())
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const steps = (folder: string) => `/pages/${folder}/productionReport/productionStep?code=SC2601%2310`
const openQuantityIs = (quantity: number) => expect.element(page.getByText(`${quantity} 件`, { exact: true })).toBeVisible()
/** A colleague reports the same task. */
const reportElsewhere = (mainQuantity: number, call = 'me/kzrMeWorkOrderOperateRecord/commit') =>
  callAsColleague(app, call, {
    isChecked: '0',
    checkFQCFlag: '0',
    productionOrderCode: 'SC2601#10',
    list: [{ productCode: 'M-2004', itemType: '良品', mainQuantity, pushWarehouseCode: 'W102' }],
  })

// The task starts with 160 open pieces: 60 reported elsewhere leave 100, and the later reports of
// 10 leave 90 and 80.
test('after sleep, a report proposes the open quantity, and keeps the tab, the cursor and typed values', async () => {
  await app.open(steps('_arvelin/kzrcme'), 'arvelin')
  await tab('4 入库').click()
  await tab('工序产出').click()
  const good = field('本次入库').first()
  await good.click()
  await sleep(() => reportElsewhere(60))
  await expect.element(good).toHaveValue('100')
  await expect.element(good).toHaveFocus()
  await expect.element(tab('工序产出')).toHaveAttribute('aria-selected', 'true')

  // Once typed, the quantity belongs to the user: the open quantity drops to 90, but 30 stays.
  await good.fill('30')
  await sleep(() => reportElsewhere(10))
  await openQuantityIs(90)
  await expect.element(good).toHaveValue('30')

  // The first tap after waking waits until the changes have loaded.
  const give = app.hold('getProMaterialByProOrderCode')
  await sleep(() => reportElsewhere(10))
  press(button('确认，并入库'))
  await pause()
  give()
  await message('内容刚刚更新，请核对后再提交')
  await openQuantityIs(80)
  await tap('确认，并入库')
  await message('报工入库成功！')
})

// In contrast to the test above, nothing changes during this sleep, so the reload gives no reason
// to ask for a second tap.
test.each([
  ['kzrme', 'standard-m'],
  ['_bremoth/kzrmme', 'bremoth'],
  ['_quondel/kzrmme', 'quondel'],
] as const)('%s: a report that is sent soon after waking goes out with one tap', async (folder, account) => {
  await app.open(steps(folder), account)
  await tab('4 入库').click()
  await field('本次入库').first().fill('3')
  await field('批次属性').first().click()
  await choice('灰色').click()
  await tap('确定')
  if (account !== 'bremoth') {
    await field('报工日期').click()
    await tap('确定')
    await pick(field('班次'), '中班')
  }
  // The answers are released one after the other, so the tap has to outlast both.
  const answers = ['getProMaterialByProOrderCode', 'getBatchPropertyList'].map(ending => app.hold(ending))
  await sleep()
  press(button('确认，并入库'))
  for (const give of answers) {
    await pause()
    give()
  }
  await message('报工入库成功！')
})

test('a report follows the current shift until the user selects another one', async () => {
  await app.open('/pages/vantrel/kzrime/production-report/handle-task?code=SC2601%2310', 'vantrel')
  await openQuantityIs(160)
  await field('报工信息').click()
  const quantity = field('报工数量').first()
  await quantity.fill('7')
  const sleepUntil = (shiftName: string, reportDate: string, open: number) =>
    sleep(async () => {
      app.backend.reply('queryCurrentShiftInfo', { shiftName, reportDate })
      await reportElsewhere(10, 'ime/web/kzrMeWorkOrderOperateRecord/submitReport')
    }).then(() => openQuantityIs(open))
  await sleepUntil('中班', '2026-12-24', 150)
  await expect.element(field('班次')).toHaveValue('中班')
  await pick(field('班次'), '早班')
  // The selection by hand also pins the date, which stays at the 24th although the service now
  // names the 25th.
  await sleepUntil('晚班', '2026-12-25', 140)
  await expect.element(field('班次')).toHaveValue('早班')
  await expect.element(field('报工日期')).toHaveValue('2026-12-24')
  await expect.element(quantity).toHaveValue('7')
})

test('the date and the shift of the last report are cleared on another day', async () => {
  // Fakes the date alone, so that timeouts and polling keep running.
  vi.useFakeTimers({ now: new Date('2026-01-02T22:00:00'), toFake: ['Date'] })
  await app.open(steps('kzrme'), 'standard-m')
  await tab('4 入库').click()
  await field('报工日期').click()
  await tap('确定')
  await pick(field('班次'), '中班')
  const loadCount = () => app.backend.sent('getProMaterialByProOrderCode').length
  await sleep()
  // One load on opening and one on waking. Waiting for the second ensures that the shift is
  // checked after the reload.
  await expect.poll(loadCount).toBe(2)
  await expect.element(field('班次')).toHaveValue('中班')
  await sleep(() => vi.setSystemTime(new Date('2026-01-03T06:00:00')))
  await expect.element(field('班次')).toHaveValue('')
  await expect.element(field('报工日期')).toHaveValue('')
})
