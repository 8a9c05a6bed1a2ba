/*
 * Operates the day strip, the month strip and the period picker through their visible controls,
 * with the date fixed so that today and the limits derived from it are known. The test holds the
 * bound value in a ref, as a page would, and the shared `onAnswer` mock receives what a component
 * reports. It is cleared before each test, so a check that nothing was reported is not disturbed
 * by an earlier test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { appVisible } from '@/kit/pages/visible'
import { button, message, pause, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import CalendarDay from './CalendarDay.vue'
import CalendarMonth from './CalendarMonth.vue'
import MCalendarPicker from './MCalendarPicker.vue'

// Only the date is faked (20 May 2024), while timers run normally.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 9), toFake: ['Date'] }))
// Restores the real date, so that the fixed one does not reach code that runs after the test.
afterEach(() => void vi.useRealTimers())

/**
 * Without `exact` a name also matches as part of a longer one: "2月" would find "12月" too.
 */
const cell = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * `exact` matters here as well, since 5 is also a part of 15 and 25.
 */
const day = (number: number) => page.getByRole('gridcell', { name: String(number), exact: true })
const onAnswer = vi.fn()
beforeEach(() => void onAnswer.mockClear())

test('the day strip starts on its bound day, and ends today', async () => {
  const selectedDay = ref('2024-05-19')
  await showPiece(() =>
    h(CalendarDay, {
      modelValue: selectedDay.value,
      'onUpdate:modelValue': value => (selectedDay.value = value!),
      onChange: onAnswer,
    }),
  )
  await expect.element(button('2024/05/19')).toBeVisible()
  await tap('下一天')
  expect(selectedDay.value).toBe('2024-05-20')
  expect(onAnswer).toHaveBeenLastCalledWith(expect.objectContaining({ result: '2024-05-20', isToday: true }))
  await expect.element(button('下一天')).toBeDisabled()

  await tap('2024/05/20')
  // The 21st is after today, so the click changes nothing and the message still names the 20th.
  await day(21).click()
  await message('选择日期：2024-05-20')
  await tap('上个月')
  // The day counts in the month on display, here April. The bound value is checked only after
  // confirming.
  await day(30).click()
  await tap('确定')
  await expect.element(button('2024/04/30')).toBeVisible()
  expect(selectedDay.value).toBe('2024-04-30')
})

test('a range starts again with an earlier day, and can only be confirmed when it is complete', async () => {
  await showPiece(() => h(CalendarDay, { mode: 'range', onChange: onAnswer }))
  await tap('2024/05/20')
  // The 10th becomes the first day. The 5th lies before it and replaces it, so the range is still
  // open and cannot be confirmed. The 12th then completes 5 to 12.
  await day(10).click()
  await day(5).click()
  await expect.element(button('确定')).toBeDisabled()
  await day(12).click()
  await message('选择日期：2024-05-05 至 2024-05-12')
  await tap('确定')
  expect(onAnswer).toHaveBeenCalledWith(expect.objectContaining({ startDate: '2024-05-05', endDate: '2024-05-12' }))
})

test('the month strip starts with the month of its page, and offers none after the current one', async () => {
  const selectedMonth = ref('2023-12')
  await showPiece(() =>
    h(CalendarMonth, {
      modelValue: selectedMonth.value,
      'onUpdate:modelValue': value => (selectedMonth.value = value!),
      onChange: onAnswer,
    }),
  )
  await expect.element(button('2023年12月')).toBeVisible()
  expect(selectedMonth.value).toBe('2023-12')

  await tap('2023年12月')
  // Going on to 2024 does not yet give a month that may be confirmed. Until one up to May is
  // tapped, confirming only shows the message and reports nothing.
  await tap('下一年')
  await expect.element(cell('6月')).toBeDisabled()
  await tap('确定')
  await message('请选择正确时间！')
  expect(onAnswer).not.toHaveBeenCalled()
  await cell('5月').click()
  await tap('确定')
  expect(onAnswer).toHaveBeenCalledWith(expect.objectContaining({ year: 2024, month: 5, result: '2024-05' }))
  expect(selectedMonth.value).toBe('2024-05')
  await expect.element(button('下一月')).toBeDisabled()

  // The app was left open, and comes back to the front in the next month.
  appVisible.value = false
  // Vue handles changes of one tick together. Without a pause between false and true, a watcher of
  // `appVisible` would see no change.
  await pause()
  // Setting the date runs no code in the component. The strip learns of June when the app becomes
  // visible, and only then may it step past May.
  vi.setSystemTime(new Date(2024, 5, 1, 7))
  appVisible.value = true
  await expect.element(button('下一月')).toBeEnabled()
})

/**
 * Mounts the picker already open, beside a button that opens it again. The picker stays mounted
 * between two openings, so a test can check what it remembers.
 */
function showPicker(pickerProps: Partial<InstanceType<typeof MCalendarPicker>['$props']> = {}) {
  const show = ref(true)
  return showPiece(() => [
    h('button', { onClick: () => (show.value = true) }, '打开'),
    h(MCalendarPicker, {
      ...pickerProps,
      modelValue: show.value,
      'onUpdate:modelValue': value => (show.value = value),
      onConfirm: onAnswer,
    }),
  ])
}

test('the picker returns the first and last day of a period, and opens with the kind used last', async () => {
  await showPicker()
  await tap('确定')
  // Confirming without a selection returns today. The second argument names the kind, which tells
  // the page how to read `result`.
  expect(onAnswer).toHaveBeenLastCalledWith({ result: '2024-05-20', startDate: '2024-05-20', endDate: '2024-05-20' }, 'date')
  await tap('打开')
  await page.getByRole('tab', { name: '年' }).click()
  await cell('2020年').click()
  await tap('确定')
  expect(onAnswer).toHaveBeenLastCalledWith({ result: 2020, startDate: '2020-01-01', endDate: '2020-12-31' }, 'year')
  await tap('打开')
  await expect.element(cell('2020年')).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('tab', { name: '月' }).click()
  // The month tab takes over 2020 from the year tab. That is a leap year, so the period ends on 29
  // February.
  await cell('2月').click()
  await tap('确定')
  expect(onAnswer).toHaveBeenLastCalledWith({ result: '2020-02', startDate: '2020-02-01', endDate: '2020-02-29' }, 'month')
})

test('the picker offers nothing before the first day of a kind, and stays open if its page refuses a period', async () => {
  const refuses = vi.fn(() => true)
  // Each kind has its own first day: years are offered from 2022, but months only from January
  // 2024.
  const since = { year: '2022-01-01', month: '2024-01-01' }
  await showPicker({ start: 'year', since, refuses })
  await expect.element(cell('2024年')).toBeVisible()
  await expect.element(cell('2021年')).not.toBeInTheDocument()
  await cell('2022年').click()
  await tap('确定')
  expect(refuses).toHaveBeenLastCalledWith(expect.objectContaining({ startDate: '2022-01-01' }), 'year')
  // A refused period is not reported and the picker stays open, so the next confirmation needs no
  // new selection.
  expect(onAnswer).not.toHaveBeenCalled()

  refuses.mockReturnValue(false)
  await tap('确定')
  await tap('打开')
  // The year selected last has no selectable month, so the current month is offered.
  await page.getByRole('tab', { name: '月' }).click()
  // January 2024 is the first month allowed, so no earlier year has anything to offer.
  await expect.element(button('上一年')).toBeDisabled()
  await tap('确定')
  expect(onAnswer).toHaveBeenLastCalledWith(expect.objectContaining({ result: '2024-05' }), 'month')
})
