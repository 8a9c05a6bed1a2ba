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
const happened = vi.fn()
beforeEach(() => void happened.mockClear())

async function show(piece: Component, properties: object) {
  const given = reactive<Record<string, unknown>>({ ...properties })
  await showPiece(() =>
    h(piece, {
      ...given,
      'onUpdate:modelValue': (value: unknown) => (given.modelValue = value),
      onChange: (value: unknown) => happened('change', value, given.modelValue),
      onConfirm: (option: unknown) => happened('confirm', option),
      onClear: () => happened('clear'),
    }),
  )
  return given
}

test('a preset number finds its text, also when the options come late; "确定" without a move keeps it', async () => {
  const given = await show(MSelect, { modelValue: 6, options: [] })
  await expect.element(button('请选择')).toBeVisible()
  given.options = taxes
  await tap('6%')
  await tap('确定')
  expect(happened.mock.calls).toEqual([
    ['change', '6', '6'],
    ['confirm', { label: '6%', value: '6' }],
  ])
  given.modelValue = ''
  await expect.element(button('请选择')).toBeVisible()
})

test('the clear icon empties the field; a disabled one has none and does not open', async () => {
  const given = await show(MSelect, { modelValue: '13', options: taxes, clearable: true, disabled: true })
  await expect.element(button('13%')).toBeDisabled()
  await expect.element(button('清除')).not.toBeInTheDocument()
  given.disabled = false
  await tap('清除')
  await expect.element(button('请选择')).toBeVisible()
  expect(happened.mock.calls).toEqual([['change', '', ''], ['clear']])
})

test('in a tree the label is found on every level, and any node can be picked', async () => {
  const options = [{ id: 'D1', name: '生产部', children: [{ id: 'U1', name: '王芳' }] }]
  await show(MSelect, { modelValue: 'U1', options, mode: 'tree', propNode: { label: 'name', value: 'id' } })
  await tap('王芳')
  await choice('生产部').click()
  await tap('确认')
  await expect.element(button('生产部')).toBeVisible()
  expect(happened).toHaveBeenLastCalledWith('confirm', { label: '生产部', value: 'D1' })
})

test('the list below a text field shows options and choice at once, and is searched while typing', async () => {
  await show(DownSelect, { modelValue: 13, options: taxes, filterFields: 'value,label' })
  const field = page.getByRole('combobox')
  await expect.element(field).toHaveValue('13%')
  await field.click()
  await expect.element(page.getByRole('option')).toHaveLength(2)
  await field.fill('6')
  await expect.element(page.getByRole('option')).toHaveLength(1)
  await page.getByRole('option', { name: '6%' }).click()
  await expect.element(field).toHaveValue('6%')
  await field.fill('不存在')
  await message('暂无数据')
  await back()
  await expect.element(field).toHaveValue('6%')
  await tap('清除')
  expect(happened.mock.calls).toEqual([
    ['change', '6', '6'],
    ['confirm', taxes[1]],
    ['change', '', ''],
    ['confirm', { label: '', value: '' }],
  ])
})
