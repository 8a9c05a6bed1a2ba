/*
 * Drives the form for a new task and the order search in a browser, against the test backend. The
 * first test goes from refused input to the one request that is sent; the second checks what
 * `typeId` in the address changes on the search page and how its times behave.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, tap } from '@/testing/phone'
import { formatDate } from '@/utils/dates'
import { spanOf } from './searchChoices'

const app = useApp()

test('a new task for an order and a material leads to the list, which takes its place', async () => {
  await app.open('/pages/quality/components/addTask/index?performType=productionCheck&checkType=last')
  await tap('提交')
  await message('请输入单号')
  await expect.element(page.getByText('请选择物料')).toBeVisible()
  // One character over the limit, then a text with a space. The 40 characters filled in afterwards
  // must pass.
  for (const [typed, fault] of [
    ['S'.repeat(41), '最多为40个字符！'],
    ['单号 1', '不能输入特殊字符！'],
  ]) {
    await field('销售订单').fill(typed)
    await tap('提交')
    await message(fault)
  }
  await field('销售订单').fill('S'.repeat(40))

  // Choosing twice shows that the second material replaces the first: the request below carries
  // only M-2001.
  for (const code of ['M-1001', 'M-2001']) {
    await field('物料名称').click()
    await choice(code).click()
    await tap('确认')
    await expect.element(field('物料代码')).toHaveValue(code)
  }
  await tap('提交')
  await message('生产检验')
  // The type of check comes from the address, and what nobody filled in goes as empty text.
  // Comparing the whole list also fails if the task is sent twice.
  expect(app.backend.sent('InspectionRecord/create')).toEqual([
    {
      performType: 'productionCheck',
      checkType: 'last',
      salesOrder: 'S'.repeat(40),
      materialCode: 'M-2001',
      materialId: 'material-M-2001',
      materialName: '六角法兰面螺栓',
      processId: '',
      productionNo: '',
      productionOrder: '',
    },
  ])
  await expect.element(button('提交')).not.toBeInTheDocument()
})

test('orders are searched by times and, in production, by the type of check', async () => {
  const address = '/pages/quality/searchPage/index?typeId='
  await app.open(`${address}2`)
  await expect.element(page.getByPlaceholder('请输入采购订单查询')).toBeVisible()
  await expect.element(page.getByText('检验类型')).not.toBeInTheDocument()

  for (const [time, clock] of [
    ['从:', '00:00:00'],
    ['到:', '23:59:59'],
  ]) {
    await field(time).click()
    await tap('确定')
    await expect.element(field(time)).toHaveValue(`${formatDate()} ${clock}`)
  }

  await app.open(`${address}1`)
  await choice('首检').click()
  await expect.element(choice('首检')).toBeChecked()
  await page.getByRole('tab', { name: '近7日' }).click()
  await expect.element(field('到:')).toHaveValue(spanOf(2).endValue)
  // Without its end the span is no longer the one of the tab, so no tab stays selected, but the
  // start must remain.
  await tap('清除到:')
  await expect.element(page.getByRole('tab', { selected: true })).not.toBeInTheDocument()
  await expect.element(field('从:')).toHaveValue(spanOf(2).startValue)
})
