/*
 * Drives the stock-out form as a user would, from adding a material to the request that reaches
 * the test backend. The quantity of a line comes from the stock of its place, from the chosen
 * batches or from typing, and the tests check which of them holds after each change. Requests are
 * read from what the backend was sent, and answers can be held back or replaced to force a certain
 * order or content.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createInventoryService, type StockOutListQuery } from '@/business/warehouse/service'
import { useApp } from '@/testing/app'

const app = useApp()
const button = (name: string) => page.getByRole('button', { name, exact: true })
const field = (name: string) => page.getByRole('textbox', { name, exact: true })
const address = '/pages/_arvelin/kzrcim/otherStock/form'

async function add(name: RegExp) {
  await page.getByRole('tab', { name: /物料信息/ }).click()
  await page.getByRole('button', { name: '添加物料' }).click()
  // Several rows may match the name, and a click needs exactly one element.
  await page.getByRole('checkbox', { name }).first().click()
  await button('确认').click()
}

async function toWarehouse(name: string) {
  await field('仓库/库区/库位').click()
  await button(name).click()
  await button('确定').click()
}

/** Holds the stock of a warehouse back until the test gives it. */
function holdStockOf(warehouse: string) {
  const { backend } = app
  const { handle } = backend
  let give = () => {}
  // The promise runs its callback at once, so give is already the real resolver when it is
  // returned.
  const given = new Promise<void>(resolve => (give = resolve))
  backend.handle = async call => {
    // Only the stock request whose body names this warehouse waits; other calls go straight on, so
    // the form stays usable meanwhile.
    const isHeld = call.path.endsWith('getAvailableQuantity') && JSON.stringify(call.body).includes(warehouse)
    if (isHeld) await given
    return handle(call)
  }
  return give
}

test('goods leave the place that was chosen last, from its batches and no more than there is', async () => {
  await app.open(address, 'arvelin')
  await add(/冷轧钢板/)
  await field('选择出库批次').click()
  // The control that selects everything may be a button or a checkbox, and either is accepted.
  await button('全选')
    .or(page.getByRole('checkbox', { name: '全选' }))
    .click()
  await button('确 认').click()
  await expect.element(field('出库数量')).toHaveValue('175.5')

  // Another warehouse brings its own stock of 36 and drops the batches chosen before, which lay in
  // the old place.
  await toWarehouse('线边仓')
  await expect.element(field('出库数量')).toHaveValue('36')
  await expect.element(field('选择出库批次')).toHaveValue('')
  // Just 0.01 above the stock of 36, so the form must refuse it and send nothing.
  await field('出库数量').fill('36.01')
  await button('提交').click()
  await expect.element(page.getByText('物料M-1001：出库数量不能大于可用库存')).toBeVisible()
  expect(app.backend.sent('create-stock-out')).toEqual([])

  await field('选择出库批次').click()
  // Here 1.5 boxes make 30, which is 20 a box. The request carries the quantity as a number, but
  // the boxes as the text that was typed.
  await field('箱数').fill('1.5')
  await button('确 认').click()
  await expect.element(field('出库数量')).toHaveValue('30')
  await button('提交').click()
  await expect.element(page.getByText('提交成功')).toBeVisible()
  expect(app.backend.sent('create-stock-out')).toMatchObject([
    {
      type: 'OTHER_OUT',
      status: 'confirmed',
      sourceType: 'manual_entry',
      factoryCode: 'F1',
      createdStockOutDetailCommandList: [
        {
          materialNo: 'M-1001',
          warehouseCode: 'W103',
          shelfCode: '',
          stockOutQuantity: 30,
          batchNoList: [{ batchNo: 'P26120001', quantity: 30, stockOutUnitNum: '1.5' }],
        },
      ],
    },
  ])
})

test('a late answer about another place changes nothing, and a draft comes back with its packs', async () => {
  await app.open(address, 'arvelin-b')
  await add(/冷轧钢板/)
  // Must be in place before the warehouse is chosen, since choosing it triggers the request that
  // is to come late.
  const give = holdStockOf('W101')
  await toWarehouse('原料仓')
  await button('取消').click()
  await toWarehouse('线边仓')
  await expect.element(field('出库数量')).toHaveValue('36')
  give()
  // The field already shows 36, so the check below would pass at once. The pause gives the late
  // answer time to arrive and do harm.
  await new Promise(resolve => setTimeout(resolve, 100))
  await expect.element(field('出库数量')).toHaveValue('36')

  await field('选择出库批次').click()
  await field('出库包数').fill('10')
  await button('确 认').click()
  await expect.element(field('出库重量')).toHaveValue('2.5')
  await field('客户克重').fill('240')
  // Ten packs made 2.5, so one holds 0.25 and twelve make 3. The customer's 240 is sent along as
  // customGrammage.
  await field('出库小包数').fill('12')
  await button('保存').click()
  await expect.element(page.getByText('保存成功')).toBeVisible()

  // The form is opened again by number, so the number of the saved draft is read from the last
  // entry of the list.
  const { data } = await createInventoryService('/api/kzrim/').queryOtherOutList({ pageNo: 1, pageSize: 99 } as StockOutListQuery)
  const { stockOutNo } = data!.list!.pop()!
  await app.open(`${address}?stockOutNo=${stockOutNo}`, 'arvelin-b')
  await expect.element(field('出库单号')).toHaveValue(stockOutNo)
  await page.getByRole('tab', { name: '物料信息（1）' }).click()
  await expect.element(field('出库数量')).toHaveValue('3')
  await expect.element(page.getByText('36', { exact: true })).toBeVisible()
  await button('提交').click()
  await expect.element(page.getByText('提交成功')).toBeVisible()
  expect(app.backend.sent('update-stock-out')).toMatchObject([
    {
      stockOutNo,
      updatedStockOutDetailCommandList: [
        { stockOutQuantity: 3, batchNoList: [{ quantity: 3, stockOutUnitNum: '12', customGrammage: '240' }] },
      ],
    },
  ])
})

test('a batch that was chosen before stays one, though it lies on two shelves', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W101', warehouseName: '原料仓' }
  const line = { id: '1', materialNo: 'M-1001', ...place, stockOutQuantity: 2, batchNoList: [{ batchNo: 'B1', quantity: 2 }] }
  app.backend.reply('stock-out/query-info', { stockOutNo: 'CK1', ...place, stockOutDetailVoList: [line] })
  // The stored line knows its batch only by number, and both shelves carry that number. Were each
  // counted, the form would show two batches instead of one.
  const shelves = ['s1', 's2'].map(shelfModelId => ({ batchNo: 'B1', shelfModelId, availableQuantity: 5 }))
  app.backend.reply('stock-out/get-batch-nos', shelves)
  await app.open(`${address}?stockOutNo=CK1`, 'arvelin')
  await page.getByRole('tab', { name: '物料信息（1）' }).click()
  await field('选择出库批次').click()
  await button('确 认').click()
  await expect.element(field('选择出库批次')).toHaveValue('已选1批')
  await expect.element(field('出库数量')).toHaveValue('2')
})
