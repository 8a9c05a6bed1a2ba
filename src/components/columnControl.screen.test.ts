/*
 * Follows one column choice from the stored setting, through the dialog, to the request that saves
 * it. `onChange` turns each reported list into a short text in which a hidden column ends with
 * "-", so one comparison covers order and visibility.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { useApp } from '@/testing/app'
import { choice, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import ColumnControl from './ColumnControl.vue'

const app = useApp()
const columns = [{ label: '编码' }, { label: '名称' }, { label: '库存' }]

test('a list gets the columns that its user chose, and keeps a new choice once it is saved', async () => {
  const onChange = vi.fn((list: { label: string; show?: boolean }[]) =>
    list.map(({ label, show }) => label + (show === false ? '-' : '')).join(' '),
  )
  // 名称 has no stored setting. It therefore comes last and without `show`, which counts as visible.
  app.backend.reply('upc/getTableSetting', {
    columns: [
      { label: '库存', show: true },
      { label: '编码', show: false },
    ],
  })
  app.backend.reply('upc/setTableSetting', null)
  await showPiece(() => h(ColumnControl, { columns, onChange }))
  await expect.poll(() => onChange.mock.results[0]?.value).toBe('库存 编码- 名称')

  await tap('显示设置')
  await page.getByRole('switch', { name: '显示名称' }).click()
  // Cancelling has to drop the switch that was just turned off, so 名称 is checked when the dialog
  // opens again.
  await tap('取消')
  await tap('显示设置')
  await expect.element(page.getByRole('switch', { name: '显示名称' })).toBeChecked()
  await choice('名称').click()
  await tap('上移')
  await tap('确定')
  await expect.poll(() => onChange.mock.results[1]?.value).toBe('库存 名称 编码-')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(app.backend.sent('upc/setTableSetting')).toEqual([
    {
      key: '/pages/test/piece',
      columns: [
        { label: '库存', show: true },
        { label: '名称', show: true },
        { label: '编码', show: false },
      ],
    },
  ])
})
