/*
 * Drives the form for other stock-outs in a browser, from opening the page to the requests that
 * reach the fake backend. Tests act through the labels on the screen, replace answers with
 * `app.backend.reply` where the default data does not fit, and read requests back with
 * `app.backend.sent`. The steps build on one another, so a message or a field value is awaited
 * before the next step relies on it.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openPage, topPage } from '@/kit/pages/stack'
import type { StockOutDetailLine } from '@/business/warehouse/service'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, press, sleep, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const address = '/pages/_arvelin/kzrcim/otherStock/form'

/**
 * Adds the first material that matches `name`. The form must be the open page, and it is left on
 * the materials tab, where the fields of the new line can be filled.
 */
async function add(name: RegExp) {
  await page.getByRole('tab', { name: /物料信息/ }).click()
  await tap('添加物料')
  await page.getByRole('checkbox', { name }).first().click()
  await tap('确认')
}

test('goods are issued from the place chosen last, from its batches and up to the available stock', async () => {
  await app.open(address, 'arvelin')
  await add(/冷轧钢板/)
  await field('选择出库批次').click()
  await button('全选').or(choice('全选')).click()
  await tap('确 认')
  await expect.element(field('出库数量')).toHaveValue('175.5')

  // The new place has 36 available, which replaces the quantity. The batches are cleared because
  // they belong to the former place.
  await pick(field('仓库/库区/库位'), '线边仓')
  await expect.element(field('出库数量')).toHaveValue('36')
  await expect.element(field('选择出库批次')).toHaveValue('')
  // Just 0.01 above the available 36, so the comparison has to respect decimals. The refusal must
  // come before a request is sent.
  await field('出库数量').fill('36.01')
  await tap('提交')
  await message('物料M-1001：出库数量不能大于可用库存')
  expect(app.backend.sent('create-stock-out')).toEqual([])

  await field('选择出库批次').click()
  // One and a half boxes give 30, so a box holds 20 here. The request carries both figures:
  // `quantity` 30 and `stockOutUnitNum` '1.5'.
  await field('箱数').fill('1.5')
  // Some phones leave the cursor in the field.
  press(button('确 认'))
  await expect.element(field('出库数量')).toHaveValue('30')
  await tap('提交')
  await message('提交成功')
  // `toMatchObject` tolerates further fields in the request but not further array elements, so a
  // second request would fail here.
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

test('the whole stock can be issued, even if the unit has fewer decimal places', async () => {
  // Stock and batch both have three decimals. Rounding to two would turn 9.669 into 9.67, which is
  // more than the available stock.
  app.backend.reply('getAvailableQuantity', { availableQuantity: 9.669 })
  app.backend.reply('stock-out/get-batch-nos', [{ batchNo: 'B1', shelfModelId: 1, availableQuantity: 9.669 }])
  await app.open(address, 'arvelin')
  await add(/冷轧钢板/)
  await pick(field('仓库/库区/库位'), '线边仓')
  // Typing 2 first makes the 9.669 that follows a real change, whatever the field held before.
  await field('出库数量').fill('2')
  await field('出库数量').fill('9.669')
  await field('选择出库批次').click()
  await page.getByText('B1', { exact: true }).click()
  await tap('确 认')
  await expect.element(field('选择出库批次')).toHaveValue('已选1批')
  await expect.element(field('出库数量')).toHaveValue('9.669')
})

test('a late answer for another place is ignored, and a stored draft keeps its packs', async () => {
  await app.open('/pages/_arvelin/kzrcim/otherStock/index', 'arvelin-b')
  await tap('新增')
  await add(/冷轧钢板/)
  // Holds back the answer for W101 until `release()`, so that it arrives after the one for the
  // place chosen next.
  const release = app.hold('getAvailableQuantity', 'W101')
  await pick(field('仓库/库区/库位'), '原料仓')
  await tap('取消')
  await pick(field('仓库/库区/库位'), '线边仓')
  await expect.element(field('出库数量')).toHaveValue('36')
  release()
  // Gives the late answer time to arrive. Without the pause, the check below could pass before the
  // answer was handled.
  await pause(100)
  await expect.element(field('出库数量')).toHaveValue('36')

  await field('选择出库批次').click()
  // 10 packs weigh 2.5, so one weighs 0.25. The 12 packs typed below therefore make 3, and the
  // customer's 240 must not turn that into 2.88.
  await field('出库包数').fill('10')
  await tap('确 认')
  await expect.element(field('出库重量')).toHaveValue('2.5')
  await field('客户克重').fill('240')
  await field('出库小包数').fill('12')
  await tap('保存')
  await message('保存成功')

  await tap('修改')
  // Any document number will do: it shows that the stored draft has been loaded.
  await expect.element(field('出库单号')).toHaveValue(expect.stringMatching(/./))
  await page.getByRole('tab', { name: '物料信息（1）' }).click()
  await expect.element(field('出库数量')).toHaveValue('3')
  // The available 36 comes from a new lookup, since `lineOf` clears the quantity when a stored
  // line is opened.
  await expect.element(page.getByText('36', { exact: true })).toBeVisible()
  // Values that only the page has looked up are no unsaved work.
  await back()
  await tap('修改')
  await page.getByRole('tab', { name: '物料信息（1）' }).click()
  // One typed change is enough for the warning on leaving. Cancelling the warning keeps the page
  // and the 250, which the request below has to contain.
  await field('客户克重').fill('250')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await tap('提交')
  await message('提交成功')
  expect(app.backend.sent('update-stock-out')).toMatchObject([
    {
      stockOutNo: expect.stringMatching(/./),
      updatedStockOutDetailCommandList: [
        { stockOutQuantity: 3, batchNoList: [{ quantity: 3, stockOutUnitNum: '12', customGrammage: '250' }] },
      ],
    },
  ])
})

test('a stored document is updated and keeps its batches, even if the service omits or reformats fields', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W101', warehouseName: '原料仓' }
  const line = { id: '1', materialNo: 'M-1001', ...place, stockOutQuantity: 2 }
  // The line has no `batchNoList` and its batch no `shelfModelId`. `batchesOf` falls back to the
  // issued batches, and `isSameBatch` can then compare only batch numbers.
  const stockOutShelfModelVOList = [{ batchNoStockString: 'B1', stockInQuantity: 2 }]
  app.backend.reply('stock-out/query-info', { ...place, stockOutDetailVoList: [{ ...line, stockOutShelfModelVOList }] })
  const onShelves = (...ids: (number | string)[]) =>
    app.backend.reply(
      'stock-out/get-batch-nos',
      ids.map(shelfModelId => ({ batchNo: 'B1', shelfModelId, availableQuantity: 5 })),
    )
  // Two stock records share the number B1. The stored batch may select just one of them, hence
  // 已选1批 below.
  onShelves(901, 902)
  app.backend.reply('update-stock-out', { stockOutNo: 'CK1' })
  await app.open('/pages/kzrhome/workbench/index', 'arvelin')
  const workbench = topPage.value!
  const open = () => openPage(workbench, address, { stockOutNo: 'CK1' })
  await open()
  await page.getByRole('tab', { name: '物料信息（1）' }).click()
  await field('选择出库批次').click()
  await tap('确 认')
  await expect.element(field('选择出库批次')).toHaveValue('已选1批')
  // Nothing was entered yet.
  await back()
  // Reaching the workbench without a prompt shows that confirming the stored batches is not taken
  // for unsaved work.
  await expect.poll(() => topPage.value).toBe(workbench)
  await open()
  await page.getByRole('tab', { name: '物料信息（1）' }).click()
  await field('选择出库批次').click()
  await tap('确 认')
  await expect.element(field('选择出库批次')).toHaveValue('已选1批')
  // The same records now come back with text ids and in reverse order. The choice has to follow
  // the id 901, not its type or its position.
  onShelves('902', '901')
  await field('选择出库批次').click()
  await tap('确 认')
  await expect.element(field('出库数量')).toHaveValue('2')
  await tap('保存')
  await message('保存成功')
  expect(app.backend.sent('create-stock-out')).toEqual([])
  expect(app.backend.sent('update-stock-out')).toMatchObject([
    {
      stockOutNo: 'CK1',
      updatedStockOutDetailCommandList: [{ id: '1', batchNoList: [{ batchNo: 'B1', shelfModelId: '901', quantity: 2 }] }],
    },
  ])
})

test('ticked batches stay ticked when the stock is reloaded', async () => {
  const replyStock = (availableQuantity: number) =>
    app.backend.reply(
      'stock-out/get-batch-nos',
      ['B1', 'B2', 'B3'].map((batchNo, at) => ({ batchNo, shelfModelId: at + 1, availableQuantity })),
    )
  // Taps the number of the batch, not the fields of its row.
  const toggle = (batchNo: string) => page.getByText(batchNo, { exact: true }).click()
  replyStock(5)
  await app.open('/pages/_arvelin/kzrcim/otherStock/index', 'arvelin')
  await tap('新增')
  await add(/冷轧钢板/)
  await field('选择出库批次').click()
  await toggle('B1')
  await toggle('B2')
  await tap('确 认')
  // Two ticked batches of 5 each.
  await expect.element(field('出库数量')).toHaveValue('10')
  await field('选择出库批次').click()
  // Unticks B1 and ticks B3, which leaves B2 and B3. One of them gets 4 below and the other keeps
  // 5, so the total is 9.
  await toggle('B1')
  await toggle('B3')
  await field('出库数量', 1).fill('4')
  replyStock(8)
  // Makes the page load the stock again, now with 8 for each batch. Waiting for the 8 ensures that
  // the choice is confirmed after the reload, which must not overwrite the 4 and the 5.
  await sleep()
  await expect.element(page.getByText('8', { exact: true }).first()).toBeVisible()
  await tap('确 认')
  await expect.element(field('出库数量')).toHaveValue('9')
})

test('the form takes over the place and the quantity stored by a colleague, and is locked once they submit the draft', async () => {
  await app.open('/pages/_arvelin/kzrcim/otherStock/index', 'arvelin')
  await tap('新增')
  await add(/冷轧钢板/)
  await field('出库数量').fill('2')
  await tap('保存')
  await message('保存成功')

  await tap('修改')
  await expect.element(field('备注')).toBeEnabled()
  await field('备注').fill('急用')
  // The latest query belongs to the draft that was just opened, so its request holds the document
  // number the colleague needs.
  const { stockOutNo } = app.backend.sent('stock-out/query-info').pop() as { stockOutNo: string }
  const { stockOutDetailVoList: lines } = (await callAsColleague(app, 'stock-out/query-info', { stockOutNo })) as {
    stockOutDetailVoList: StockOutDetailLine[]
  }
  // Stores the colleague's version: the same lines, moved to W103 and with a quantity of 9. Only
  // `status` differs between the two calls.
  const save = (status: string) => {
    const updatedStockOutDetailCommandList = lines.map(line => ({ ...line, warehouseCode: 'W103', stockOutQuantity: 9 }))
    return callAsColleague(app, 'stock-out/update-stock-out', { stockOutNo, status, updatedStockOutDetailCommandList })
  }
  // The draft changes behind the open form, so submitting must stop and show the new values
  // instead of overwriting them.
  await save('draft')
  await tap('提交')
  await message('内容刚刚更新，请核对后再提交')
  await page.getByRole('tab', { name: '物料信息（1）' }).click()
  // 36 is the stock available at W103, so the place was taken over along with the quantity.
  await expect.element(page.getByText('36', { exact: true })).toBeVisible()
  await expect.element(field('出库数量')).toHaveValue('9')
  await save('confirmed')
  // Nothing is tapped here: the form learns of the submission when the phone wakes up.
  await sleep()
  await message('单据已提交，不能再修改')
  await expect.element(page.getByLabelText('出库数量')).toBeDisabled()
  await expect.element(button('提交')).toBeDisabled()
})
