/*
 * Types into the decimal input as a user would, and checks what the form receives, which messages
 * appear and which taps get through. `show` mounts it either with `bounds`, for limits and steps,
 * or with a `check` that refuses more than 5. The text is judged when the input is left, so the
 * tests usually tap the submit button: that tap first takes the focus away, and then records the
 * quantity unless it is cancelled.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, reactive } from 'vue'
import { button, field, press, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import DecimalInput from './DecimalInput.vue'
import type { QuantityBounds } from './quantityBounds'

const quantity = field('数量')

async function show(bounds?: QuantityBounds, isProtected = false) {
  // `sent` collects the quantity of each submission that got through, and `changes` counts the
  // reported changes.
  const form = reactive({ quantity: '' as number | string, sent: [] as unknown[], changes: 0 })
  function check() {
    if (Number(form.quantity) <= 5) return undefined
    // The refused value is cleared before the message is returned, so the message has to outlast
    // this change of the value.
    form.quantity = ''
    return '不能大于库存数量'
  }
  await showPiece(() => [
    h(DecimalInput, {
      label: '数量',
      check: bounds ? undefined : check,
      bounds,
      isProtected,
      modelValue: form.quantity,
      'onUpdate:modelValue': newValue => (form.quantity = newValue!),
      onChange: () => (form.changes += 1),
    }),
    h('button', { onClick: () => form.sent.push(form.quantity) }, '提交'),
  ])
  return form
}
const submit = () => tap('提交')

test('an ambiguous quantity is refused, and the tap that leaves the input sends nothing', async () => {
  const form = await show()
  // "1,000" can be read as one thousand or as one with three decimals, so it is refused instead of
  // guessed.
  await quantity.fill('1,000')
  await submit()
  await expect.element(page.getByText('“1,000”无法识别，请重新输入').first()).toBeVisible()
  await expect.element(quantity).toHaveValue('')
  // The tap that left the input is dropped as well. Otherwise the form would be sent before the
  // user could read the message.
  expect(form.sent).toEqual([])
  // Full-width characters are converted, and a comma before a single digit can only be a decimal
  // one: 2.5.
  await quantity.fill('２，５')
  await submit()
  await expect.element(quantity).toHaveValue('2.5')
  expect(form.sent).toEqual(['2.5'])
})

test('after a refused quantity was left by keyboard, the next button works', async () => {
  const form = await show()
  await quantity.fill('1,000')
  await userEvent.keyboard('{Tab}')
  await expect.element(page.getByText('“1,000”无法识别，请重新输入').first()).toBeVisible()
  // The focus left by keyboard, so there is no tap to cancel, and this press must not be swallowed
  // in its place.
  press(button('提交'))
  expect(form.sent).toEqual([''])
})

test('the message about a wrong quantity disappears with the quantity', async () => {
  const form = await show()
  const fault = page.getByText('不能大于库存数量')
  await quantity.fill('6')
  await submit()
  await expect.element(fault).toBeVisible()
  await expect.element(quantity).toHaveValue('')
  // The page shows the next batch.
  form.quantity = 6
  await expect.element(fault).not.toBeInTheDocument()
  await expect.element(quantity).toHaveValue('6')
})

test('typing replaces the value, even one that arrives late', async () => {
  const form = await show()
  await quantity.click()
  form.quantity = 2
  await expect.element(quantity).toHaveValue('2')
  // The result is 3 and not 23, because the value that arrived after the focus is replaced too.
  await userEvent.keyboard('3')
  await expect.element(quantity).toHaveValue('3')
  await submit()
  await quantity.click()
  // Only the first key replaces the old value. The second one is added to it, which gives 13.
  await userEvent.keyboard('13')
  await expect.element(quantity).toHaveValue('13')
})

test('a stored value is shown without padding zeros, while typed zeros stay', async () => {
  const form = await show()
  form.quantity = '50.500000'
  await expect.element(quantity).toHaveValue('50.5')
  await quantity.click()
  // The text passes through "3.0" on the way. Removing zeros while the user types would make
  // 3.00001 impossible to enter.
  await userEvent.keyboard('3.00001')
  await expect.element(quantity).toHaveValue('3.00001')
})

test('a change is only reported after another value was typed', async () => {
  const form = await show()
  form.quantity = '5.000000'
  await quantity.click()
  await submit()
  await quantity.fill('3')
  // 5 equals the stored "5.000000" as a number, so passing through 3 on the way is not reported as
  // a change.
  await quantity.fill('5')
  await submit()
  expect(form.changes).toBe(0)
  await quantity.click()
  // A value that arrives late was not typed.
  form.quantity = 2
  await expect.element(quantity).toHaveValue('2')
  await submit()
  expect(form.changes).toBe(0)
  await quantity.fill('4')
  await submit()
  expect(form.changes).toBe(1)
})

test('with `keeps`, the value stays until the input is left with one that can be read', async () => {
  const form = await show(undefined, true)
  form.quantity = 0.95
  await quantity.fill('0..9')
  // Unfinished text does not reach the form, so a refusal can bring 0.95 back.
  expect(form.quantity).toBe(0.95)
  await submit()
  await expect.element(page.getByText('“0..9”无法识别，请重新输入').first()).toBeVisible()
  await expect.element(quantity).toHaveValue('0.95')
  expect(form).toMatchObject({ quantity: 0.95, changes: 0, sent: [] })

  await quantity.fill('0.9')
  // The form changes during typing, but the typed 0.9 wins when the input is left.
  form.quantity = 2
  await submit()
  await expect.element(quantity).toHaveValue('0.9')
  expect(form).toMatchObject({ quantity: '0.9', changes: 1 })
  // Clearing the input is a readable entry: it empties the form and counts as the second change.
  await quantity.fill('')
  await submit()
  expect(form).toMatchObject({ quantity: '', changes: 2 })
})

test('steps and typed values stay within the limits, and a corrected quantity is not sent unseen', async () => {
  const form = await show({ step: 0.5, min: 0.5, max: 10, places: 2 })
  // The empty input goes to 0.5, then 1, then back to 0.5. That is the minimum, so the button for
  // less is disabled after three changes.
  await tap('数量增加')
  await tap('数量增加')
  await tap('数量减少')
  await expect.element(button('数量减少')).toBeDisabled()
  expect(form).toMatchObject({ quantity: '0.5', changes: 3 })
  // The typed value is first rounded to two places, 2.35, and then raised by 0.5 to 2.85.
  await quantity.fill('2.345')
  await tap('数量增加')
  expect(form.quantity).toBe('2.85')

  await quantity.fill('12')
  // 12 is lowered to 10 and the tap is dropped, so the user sees the new quantity before sending
  // it.
  await submit()
  await expect.element(page.getByText('最大为10').first()).toBeVisible()
  await expect.element(quantity).toHaveValue('10')
  expect(form.sent).toEqual([])
  // An emptied input is not raised to the minimum of 0.5, and its submission goes through.
  await quantity.fill('')
  await submit()
  expect(form.sent).toEqual([''])
})
