/*
 * Drives a form that is generated from columns through one user session in the browser. The
 * columns cover the input types, a read-only field, a hidden one and a rule; the test acts on the
 * fields by label and checks three results: what is shown, what reaches the record, and which
 * events are sent. The steps build on each other, since a field is left by clicking the next one.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, reactive } from 'vue'
import { field, message, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import type { FormColumn } from './formColumn'
import FormsModel from './FormsModel.vue'

interface Row {
  no?: string
  code?: string
  name?: string
  day?: string
  quantity?: number | string
  batchNo?: string
  pallets?: string
  remark?: string
}

const columns: FormColumn<Row>[] = [
  { label: '单号', prop: 'no', readonly: true, placeholder: '保存自动生成' },
  { label: '规格型号', prop: 'name', readonly: true },
  { label: '工厂', prop: 'code', type: 'select', formatter: ({ code }) => code && `工厂${code}` },
  { label: '单据日期', prop: 'day', type: 'date' },
  { label: '数量', prop: 'quantity', type: 'number', rules: [[({ quantity }) => Number(quantity) > 5, '数量不能大于5']] },
  { label: '批次号', prop: 'batchNo' },
  { label: '托数', prop: 'pallets', hide: true },
  { label: '备注', prop: 'remark' },
]

test('each column has an input of its type, and input is written to the record', async () => {
  const row = reactive<Row>({ quantity: 3 })
  const onEvent = vi.fn()
  await showPiece(() =>
    h(
      FormsModel<Row>,
      {
        value: row,
        columns,
        onChoose: prop => onEvent('choose', prop),
        // Reads the record at the moment of the event, so the expected '6' shows that the quantity
        // is written before the event is sent.
        onChange: prop => onEvent('change', prop, row.quantity),
      },
      { remark: () => '自己的内容' },
    ),
  )
  await expect.element(field('单号')).toHaveAttribute('placeholder', '保存自动生成')
  await expect.element(field('规格型号')).toHaveValue('--')
  await expect.element(page.getByText('托数')).not.toBeInTheDocument()
  await message('自己的内容')

  await field('规格型号').click()
  await field('工厂').click()
  // Choosing only reports the prop. The test sets the code as a page would, and the formatter
  // turns '1' into the text shown.
  row.code = '1'
  await expect.element(field('工厂')).toHaveValue('工厂1')

  await field('单据日期').click()
  await tap('确定')
  expect(row.day).toMatch(/^\d{4}-\d\d-\d\d$/)

  // A quantity that is left unchanged sends no event.
  await field('数量').click()
  await field('批次号').click()
  await userEvent.keyboard(' P 01 ')
  await field('数量').fill('6')
  await field('批次号').click()
  // Spaces around the text are dropped, while the one inside stays.
  expect(row.batchNo).toBe('P 01')
  expect(onEvent.mock.calls).toEqual([
    ['choose', 'code'],
    ['change', 'quantity', '6'],
  ])
  await message('数量不能大于5')
  await field('数量').fill('5')
  await expect.element(page.getByText('数量不能大于5')).not.toBeInTheDocument()
})
