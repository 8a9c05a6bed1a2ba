/*
 * Checks two select components, one that opens a picker and one with a text field and a list,
 * against the events they send. Both are mounted by one helper that feeds emitted values back as
 * the model, so a pick shows up in the field as it would on a page. All events land in one mock,
 * which makes their order part of each check; it is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, reactive, type Component } from 'vue'
import { back, button, choice, message, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import DownSelect from './DownSelect.vue'
import MSelect from './MSelect.vue'

const taxes = [
  { label: '13%', value: '13' },
  { label: '6%', value: '6' },
]
const onEvent = vi.fn()
beforeEach(() => void onEvent.mockClear())

/**
 * Mounts the component with a reactive copy of the properties and returns that copy, so that a
 * test can change a property later by assigning to it.
 */
async function show(piece: Component, properties: object) {
  const pieceProps = reactive<Record<string, unknown>>({ ...properties })
  await showPiece(() =>
    h(piece, {
      ...pieceProps,
      'onUpdate:modelValue': (value: unknown) => (pieceProps.modelValue = value),
      // Records the model beside the emitted value: if both are equal, the model was updated
      // before the event.
      onChange: (value: unknown) => onEvent('change', value, pieceProps.modelValue),
      onConfirm: (option: unknown) => onEvent('confirm', option),
      onClear: () => onEvent('clear'),
    }),
  )
  return pieceProps
}

test('a preset number finds its text, also when the options come late; "确定" without a move keeps it', async () => {
  const selectProps = await show(MSelect, { modelValue: 6, options: [] })
  await expect.element(button('请选择')).toBeVisible()
  selectProps.options = taxes
  await tap('6%')
  await tap('确定')
  // The preset was the number 6, but the events carry the option's own value, the text '6'.
  expect(onEvent.mock.calls).toEqual([
    ['change', '6', '6'],
    ['confirm', { label: '6%', value: '6' }],
  ])
  selectProps.modelValue = ''
  await expect.element(button('请选择')).toBeVisible()
})

test('the clear icon empties the field; a disabled one has none and does not open', async () => {
  const selectProps = await show(MSelect, { modelValue: '13', options: taxes, clearable: true, disabled: true })
  await expect.element(button('13%')).toBeDisabled()
  await expect.element(button('清除')).not.toBeInTheDocument()
  selectProps.disabled = false
  await tap('清除')
  await expect.element(button('请选择')).toBeVisible()
  expect(onEvent.mock.calls).toEqual([['change', '', ''], ['clear']])
})

test('in a tree the label is found on every level, and any node can be picked', async () => {
  const options = [{ id: 'D1', name: '生产部', children: [{ id: 'U1', name: '王芳' }] }]
  // The tree uses its own field names, yet the confirmed option comes back with `label` and
  // `value`.
  await show(MSelect, { modelValue: 'U1', options, mode: 'tree', propNode: { label: 'name', value: 'id' } })
  await tap('王芳')
  await choice('生产部').click()
  await tap('确认')
  await expect.element(button('生产部')).toBeVisible()
  expect(onEvent).toHaveBeenLastCalledWith('confirm', { label: '生产部', value: 'D1' })
})

test('a text field with a list shows all options and the selected one, and filters while typing', async () => {
  await show(DownSelect, { modelValue: 13, options: taxes, filterFields: 'value,label' })
  const field = page.getByRole('combobox')
  await expect.element(field).toHaveValue('13%')
  await field.click()
  await expect.element(page.getByRole('option')).toHaveLength(2)
  // Only '6%' contains a 6 in its value or label, so one of the two options remains.
  await field.fill('6')
  await expect.element(page.getByRole('option')).toHaveLength(1)
  await page.getByRole('option', { name: '6%' }).click()
  await expect.element(field).toHaveValue('6%')
  await field.fill('不存在')
  await message('暂无数据')
  // Going back drops the text that matches nothing. The field shows the last pick again, and the
  // list of events below has no entry for it.
  await back()
  await expect.element(field).toHaveValue('6%')
  await tap('清除')
  // Clearing sends a confirm with an empty option here, and no clear event as the other select
  // does.
  expect(onEvent.mock.calls).toEqual([
    ['change', '6', '6'],
    ['confirm', taxes[1]],
    ['change', '', ''],
    ['confirm', { label: '', value: '' }],
  ])
})
