/*
 * Selects filters on several lists and checks the query that reaches the fake backend after each
 * stage: filters chosen, dates added, filters cleared. The table holds what differs between the
 * lists, above all the names and shapes of the query fields.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { field, pick, tap } from '@/testing/phone'

const app = useApp()
/**
 * Days 5 and 8 exist in every month, and the previous month lies wholly in the past. A run in
 * March 2027 expects 2027-02-05 to 2027-02-08.
 */
const monthBefore = dayjs().subtract(1, 'month').format('YYYY-MM')
const [first, last] = [`${monthBefore}-05`, `${monthBefore}-08`]

async function chooseDays() {
  await field('单据日期').click()
  await tap('上个月')
  // Without `exact`, the name 5 would also match 15 and 25.
  for (const day of ['5', '8']) await page.getByRole('gridcell', { name: day, exact: true }).click()
  await tap('确定')
}

// `chosen`, `days` and `without` are parts of the expected query. Clearing does not always empty a
// field: the purchase list falls back to both waiting statuses.
test.each([
  {
    address: '/pages/kzrim/purchase/index',
    call: 'list-stock-in',
    choices: { 单据状态: '待入库', 物资属性: '客供物资' },
    chosen: { status: 'todo', statusList: ['todo'], materialProperties: 'CUSTOMER' },
    days: { orderDate: `${first}至${last}`, startBillDate: first, endBillDate: last },
    without: { status: '', statusList: ['partial', 'todo'], materialProperties: '' },
  },
  {
    address: '/pages/kzrim/shipment/index',
    call: 'query-sale-delivery-list',
    choices: { 单据状态: '部分出库' },
    chosen: { status: 'partial' },
    days: { orderDate: [first, last], startTime: first, endTime: last },
    without: { status: '' },
  },
  {
    address: '/pages/kzrim/takeTock/index',
    call: 'queryInventoryToList',
    choices: { 盘点状态: '盘点中' },
    chosen: { statusList: ['counted'] },
    days: { orderDate: first, startBillDate: first, endBillDate: last },
    without: { statusList: ['check', 'counted'] },
  },
  {
    address: '/pages/vantrel/kzriim/stockCheck/index',
    account: 'vantrel' as const,
    call: 'list-shelf-stock-page',
    choices: { 物料分类: '金属材料', 零库存: '显示' },
    marks: ['金属材料', '零库存：显示'],
    chosen: { modelCategorys: ['RAW-METAL'], notDisplayZeroStock: false },
    without: { modelCategorys: [], notDisplayZeroStock: true },
  },
])('$address: selected filters apply until they are cleared', async list => {
  const { address, account, call, choices, marks = Object.values(choices), chosen, days, without } = list
  // Polled below, because a choice triggers its request with a delay.
  const lastQuery = () => app.backend.sent(call).pop()
  await app.open(address, account)
  await tap('筛选')
  for (const [row, name] of Object.entries(choices)) await pick(field(row), name)
  await expect.poll(lastQuery).toMatchObject(chosen)
  if (days) await chooseDays()
  await expect.poll(lastQuery).toMatchObject({ ...chosen, ...days })
  await tap('关闭')
  // A mark shows the chosen value, except where `marks` gives another text.
  for (const mark of marks) await tap(`清除${mark}`)
  // The dates have to survive, as their mark is not tapped.
  await expect.poll(lastQuery).toMatchObject({ ...without, ...days })
})
