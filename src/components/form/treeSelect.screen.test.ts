/*
 * Checks the tree select in the browser: picking, searching, limits, late options and large trees.
 * Its model is whether it is open, not what is selected; the selection starts from `defaultValue`
 * and leaves through the confirm event. The helper mounts it open next to a button that opens it
 * again, so a test can see what survives closing. The properties are one reactive object that all
 * tests share, which lets a test replace them while the tree is shown.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, reactive, ref } from 'vue'
import { button, message, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import TreeSelect from './TreeSelect.vue'

const options = [
  {
    id: 1,
    fullName: '一号厂',
    children: [
      { id: 11, fullName: '原料仓' },
      { id: 12, fullName: '成品仓' },
      { id: 13, fullName: '废料仓' },
    ],
  },
  { id: 2, fullName: '二号厂' },
]
const onConfirm = vi.fn()
beforeEach(() => void onConfirm.mockClear())

const selectProps = reactive<Record<string, unknown>>({})
async function open(properties: object) {
  const show = ref(true)
  // The object outlives a test, so properties of the previous opening, such as a limit, would
  // otherwise still apply.
  for (const name of Object.keys(selectProps)) delete selectProps[name]
  // The given properties come last, so a test can replace the default options.
  Object.assign(selectProps, { options, propsInfo: { label: 'fullName' } }, properties)
  await showPiece(() => [
    h('button', { onClick: () => (show.value = true) }, '打开'),
    h(TreeSelect as never, {
      ...selectProps,
      modelValue: show.value,
      'onUpdate:modelValue': (value: boolean) => (show.value = value),
      // Reduces the records to their names in the order received, so that order is checked too.
      onConfirm: (records: { fullName: string }[]) => onConfirm(records.map(({ fullName }) => fullName).join(' ')),
    }),
  ])
}
const radio = (name: string) => page.getByRole('radio', { name })
const box = (name: string) => page.getByRole('checkbox', { name })

test('one leaf is picked, with the path to it; the next opening starts afresh', async () => {
  await open({ isGetParent: true, defaultValue: '12' })
  await expect.element(radio('成品仓')).toBeChecked()
  // By default only leaves can be picked, so the parent has no radio button.
  await expect.element(radio('一号厂')).not.toBeInTheDocument()
  await radio('原料仓').click()
  await page.getByPlaceholder('输入关键字进行过滤').fill('二号')
  await expect.element(radio('原料仓')).not.toBeInTheDocument()
  await tap('确认')
  // The search has hidden the picked leaf, but it is still confirmed, with its parent before it.
  expect(onConfirm).toHaveBeenCalledWith('一号厂 原料仓')
  await expect.element(button('确认')).not.toBeInTheDocument()
  await tap('打开')
  // The preset is ticked again, not the leaf that was confirmed last.
  await expect.element(radio('成品仓')).toBeChecked()
})

test('a search shows the nodes below a match, and opens the path to it', async () => {
  await open({ expandAll: false, checkOnlyLeaf: false })
  await expect.element(radio('原料仓')).not.toBeInTheDocument()
  await page.getByPlaceholder('输入关键字进行过滤').fill('一号')
  // The tree starts closed and the keyword matches only the parent, yet the leaves below it are
  // shown.
  await expect.element(radio('废料仓')).toBeVisible()
  await page.getByPlaceholder('输入关键字进行过滤').fill('没有')
  await message('暂无数据')
  await page.getByPlaceholder('输入关键字进行过滤').fill('')
  await tap('展开')
  await radio('一号厂').click()
  await tap('确认')
  expect(onConfirm).toHaveBeenCalledWith('一号厂')
})

test('of several, no more than the limit are ticked', async () => {
  await open({ multiple: true, checkOnlyLeaf: false, multipleLimit: 2 })
  await box('一号厂').click()
  // The parent brings three leaves where two are allowed. The last one is left out, so the parent
  // is not whole and is missing from the confirmed records.
  await message('最多可以选中2个')
  await expect.element(box('成品仓')).toBeChecked()
  await expect.element(box('废料仓')).not.toBeChecked()
  await tap('确认')
  expect(onConfirm).toHaveBeenCalledWith('原料仓 成品仓')

  // Three leaves and the node above them are four.
  await open({ multiple: true, checkOnlyLeaf: false, multipleLimit: 3, defaultValue: [1, 11, 12, 13] })
  // The mock was already called by the confirm above, which would fail the last check of this
  // test.
  onConfirm.mockClear()
  await tap('确认')
  await message('最多可以选中3个')
  await tap('取消')
  await expect.element(button('取消')).not.toBeInTheDocument()
  expect(onConfirm).not.toHaveBeenCalled()
})

test('options that arrive while the tree is open are ticked as preset', async () => {
  await open({ options: [], defaultValue: [2] })
  await message('暂无数据')
  selectProps.options = options
  await expect.element(radio('二号厂')).toBeChecked()
})

test('a large tree renders only the rows in sight', async () => {
  const children = Array.from({ length: 2000 }, (_, at) => ({ id: `n${at}`, fullName: `库位${at}` }))
  await open({ options: [{ id: 'all', fullName: '全部', children }] })
  // The name also matches longer ones, such as 库位50, hence the first.
  await expect.element(radio('库位5').first()).toBeVisible()
  expect(document.querySelectorAll('.tree-row').length).toBeLessThan(100)
  const rows = document.querySelector('.tree-select-rows')!
  rows.scrollTop = rows.scrollHeight
  await radio('库位1999').click()
  await userEvent.fill(page.getByPlaceholder('输入关键字进行过滤'), '库位7')
  // The list was at its end before the search; the first of the 111 matches must be in view
  // without scrolling.
  await expect.element(radio('库位7').first()).toBeInViewport()
  await tap('确认')
  expect(onConfirm).toHaveBeenCalledWith('库位1999')
  await tap('打开')
  await expect.element(radio('库位5').first()).toBeInViewport()
})
