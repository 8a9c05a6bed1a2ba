/*
 * Mounts a small list whose rows are rendered from a ref, drags them by name, and compares both
 * the indexes reported to the callback and the order on the page. The rows are shared state, so
 * each drag starts from the order that the previous one left.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { drag as dragRow } from '@/testing/drag'
import { pause } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { useDragSort } from './useDragSort'

const rows = ref(['裁剪', '车缝', '整烫', '包装'])
const onMove = vi.fn((places: { new: number; old: number }) => {
  // The inner splice runs first, so `new` counts in the list without the dragged row.
  rows.value.splice(places.new, 0, ...rows.value.splice(places.old, 1))
})
const Progress = defineComponent(() => {
  const list = ref<HTMLElement | null>(null)
  useDragSort(list, onMove)
  return () =>
    h(
      'div',
      { ref: list },
      rows.value.map(name => h('p', { key: name, class: name === '包装' ? '' : 'move', style: 'height: 40px; margin: 0' }, name)),
    )
})

const order = () => [...document.querySelectorAll('p')].map(row => row.textContent).join(' ')

const drag = (name: string, hold: number, to: string) => dragRow(page.getByText(name), hold, page.getByText(to))

test('a held row is dragged to its new place, and drawn there from the data', async () => {
  await showPiece(() => h(Progress))
  await pause()
  // Neither drag may move anything: a hold of 50 is below the delay of 200, and 包装 lacks the class
  // `move`.
  await drag('整烫', 50, '裁剪')
  await drag('包装', 300, '裁剪')
  expect(onMove).not.toHaveBeenCalled()

  await drag('整烫', 300, '裁剪')
  expect(onMove).toHaveBeenCalledWith({ new: 0, old: 2 })
  expect(order()).toBe('整烫 裁剪 车缝 包装')
  await drag('整烫', 300, '车缝')
  expect(onMove).toHaveBeenLastCalledWith({ new: 2, old: 0 })
  expect(order()).toBe('裁剪 车缝 整烫 包装')
})
