/*
 * Walks through creating inspections and searching for orders in the app, and compares the screen
 * with the requests that the backend received. Expected periods come from spanOf or today's date
 * instead of fixed days, so the tests do not depend on the day they run.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, tap } from '@/testing/phone'
import { formatDate } from '@/utils/dates'
import { spanOf } from './searchChoices'

const app = useApp()

test('a new task for an order and a material leads back to the list, which then shows it', async () => {
  await app.open('/pages/quality/productionCheck/index')
  await tap('新增')
  await tap('末检')
  await tap('确定')
  // The form is submitted empty first, to show that both missing entries are reported together.
  await tap('提交')
  await message('请输入单号')
  await expect.element(page.getByText('请选择物料')).toBeVisible()
  // 41 characters are one more than allowed, and the second number contains a space. The 40
  // characters filled in afterwards are the longest number that passes.
  for (const [typed, fault] of [
    ['S'.repeat(41), '最多为40个字符！'],
    ['单号 1', '不能输入特殊字符！'],
  ]) {
    await field('销售订单').fill(typed)
    await tap('提交')
    await message(fault)
  }
  await field('销售订单').fill('S'.repeat(40))

  // The second material replaces the first, so the request below must contain only M-2001.
  for (const code of ['M-1001', 'M-2001']) {
    await field('物料名称').click()
    await choice(code).click()
    await tap('确认')
    await expect.element(field('物料代码')).toHaveValue(code)
  }
  // Cancelling the question keeps the user on the form with its entries, which the next tap
  // submits.
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await tap('提交')
  await message('S'.repeat(40))
  // Comparing the whole list also proves that the refused attempts before sent nothing.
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

test('without a list of check types, an inspection is created without a type', async () => {
  // With no types to choose from, the form opens right after the tap, without the selection that
  // the first test goes through.
  app.backend.reply('/qualityCheckType', [])
  await app.open('/pages/quality/incomingCheck/index')
  await tap('新增')
  await expect.element(field('销售订单')).toBeVisible()
  // Nothing was entered yet, so there is no question.
  await back()
  await expect.element(button('新增')).toBeVisible()
})

test('a search keeps the filters that it does not offer', async () => {
  await app.open('/pages/quality/incomingCheck/index')
  await tap(/筛选/)
  await pick(field('检验类型'), '首检')
  await field('到货订单').click()
  await page.getByPlaceholder('请输入采购订单查询').fill('GD')
  await tap('筛选')
  // Only the latest request is compared, since earlier ones were sent before the search.
  const queries = () => app.backend.sent('InspectionRecord/getList').pop()
  // The search for purchase orders has no types, so the type picked in the list must still be
  // sent.
  await expect.poll(queries).toMatchObject({ productionNo: 'GD', checkType: 'first' })
  await expect.element(button('清除首检')).toBeVisible()

  // If the search offers the types, no selection means all types.
  await app.open('/pages/quality/productionCheck/index')
  await tap(/筛选/)
  await pick(field('检验类型'), '首检')
  await field('生产工单').click()
  await expect.element(choice('首检')).toBeVisible()
  // The type is visible but not tapped, so the search returns an empty one, which replaces the
  // type picked in the list.
  await tap('筛选')
  await expect.element(button('清除首检')).not.toBeInTheDocument()
  await expect.poll(queries).toMatchObject({ checkType: '' })
})

test('orders that were looked for narrow the list at once', async () => {
  await app.open('/pages/quality/productionCheck/index')
  const queries = () => app.backend.sent('InspectionRecord/getList')
  await tap(/筛选/)
  await field('生产工单').click()
  await page.getByPlaceholder('请输入生产工单查询').fill('GD')
  await page.getByRole('tab', { name: '近7日' }).click()
  await choice('巡检').click()
  // The second choice replaces the first.
  await choice('首检').click()
  await choice('ERP').click()
  await tap('筛选')
  await expect.element(button('清除首检')).toBeVisible()
  // Period 2 begins six days before today, and its two ends are sent as separate fields.
  const { startValue: exeStartTime, endValue: exeEndTime } = spanOf(2)
  const expectedQuery = { productionNo: 'GD', checkType: 'first', dataSource: 'erp', exeStartTime, exeEndTime }
  // The test never picks a task status, so this one was set by the list and has to survive the
  // search.
  await expect.poll(() => queries().pop()).toMatchObject({ ...expectedQuery, taskStatus: 'noStarted' })
  // Removing one filter must leave the others from the same search in place.
  await tap('清除ERP')
  await expect.poll(() => queries().pop()).toMatchObject({ ...expectedQuery, dataSource: '' })
})

test('orders are searched by whole days, as the list asks for them, and in production by the type of check', async () => {
  const address = '/pages/quality/searchPage/index?typeId='
  await app.open(`${address}2`)
  await expect.element(page.getByPlaceholder('请输入采购订单查询')).toBeVisible()
  await expect.element(page.getByText('检验类型')).not.toBeInTheDocument()

  // Confirming the picker without turning it enters today.
  for (const day of ['从', '到']) {
    await field(day).click()
    await tap('确定')
    await expect.element(field(day)).toHaveValue(formatDate())
  }

  await app.open(`${address}1`)
  await choice('首检').click()
  await expect.element(choice('首检')).toBeChecked()
  await page.getByRole('tab', { name: '近7日' }).click()
  await expect.element(field('到')).toHaveValue(spanOf(2).endValue)
  // Without its last day the span is no longer one of the periods, so no tab stays selected, but
  // the first day is kept.
  await tap('清除到')
  await expect.element(page.getByRole('tab', { selected: true })).not.toBeInTheDocument()
  await expect.element(field('从')).toHaveValue(spanOf(2).startValue)
})
