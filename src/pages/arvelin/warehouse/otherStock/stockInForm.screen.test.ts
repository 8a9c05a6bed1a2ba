/*
 * Takes a manual stock-in through the app from the empty form to a draft, then reopens and submits
 * it. The steps build on each other: the place chosen in the header passes to the added line, the
 * draft saved first is the one reopened, and the bodies sent to the backend show what was kept or
 * recalculated.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createInventoryService, type StockInListQuery } from '@/business/warehouse/service'
import { useApp } from '@/testing/app'
import { button, field, message, pick, tap } from '@/testing/phone'

const app = useApp()

/**
 * Each pattern picks one material by the accessible name of its checkbox.
 */
async function add(...names: RegExp[]) {
  await tap('添加物料')
  for (const name of names) await page.getByRole('checkbox', { name }).click()
  await tap('确认')
}

test('a draft keeps all that was entered, and then waits to be put away', async () => {
  // The form reads its places from the call that returns only permitted ones, so it does not need this one.
  app.backend.reply('inventoryTask/getFacStorModelList', refuse(404, '服务不存在'))
  await app.open('/pages/_arvelin/kzrcim/otherInStock/index', 'arvelin')
  await tap(/新增$/)
  await expect.element(page.getByPlaceholder('保存自动生成')).toBeVisible()
  await pick(field('仓库'), '原料仓', 'A区', 'A-02')
  await expect.element(field('仓库')).toHaveValue('原料仓/A区/A-02')
  // A warehouse alone is enough; this choice replaces the shelf picked before and is what the
  // draft must contain.
  await pick(field('仓库'), '线边仓')
  await tap('提交')
  await message('请填写物料明细')
  await add(/冷轧钢板/)
  await tap('提交')
  await message('物料:【冷轧钢板】请填写入库数量')
  await field('入库数量').fill('10')
  await field('每箱数').fill('3')
  await field('批次号').fill('P1')
  // 10 pieces at 3 per box fill 3 boxes, and the remaining piece is not counted.
  await expect.element(field('箱数')).toHaveValue('3')
  // A material that is already listed is not added again.
  await add(/冷轧钢板/, /铝合金型材/)
  await page.getByRole('tab', { name: '物料信息（2）' }).click()
  // Adding materials again must not reset the line that was already filled in.
  await expect.element(field('入库数量')).toHaveValue('10')
  await field('入库数量', 1).fill('1.5')
  await tap('保存')
  await message('保存成功')
  expect(app.backend.sent('create-stock-in')).toMatchObject([
    {
      type: 'OTHER_IN',
      status: 'draft',
      factoryCode: 'F1',
      warehouseCode: 'W103',
      stockInDetailCommandList: [
        { materialNo: 'M-1001', applyQuantity: '10', grammage: '3', unitNum: 3, batchNo: 'P1', warehouseCode: 'W103' },
        { materialNo: 'M-1002', applyQuantity: '1.5' },
      ],
    },
  ])
  // The list is loaded anew.
  await expect.poll(() => app.backend.sent('list-stock-in').length).toBe(2)

  // The page does not tell the id of the new draft, so it is looked up in the list of drafts.
  const drafts = { type: 'OTHER_IN', status: 'draft', pageNo: 1, pageSize: 99 } as StockInListQuery
  const { id, stockInNo } = (await createInventoryService('/api/kzrim/').listStockIn(drafts)).data!.list![0]
  await app.open(`/pages/_arvelin/kzrcim/otherInStock/form?stockInId=${id}`, 'arvelin')
  await expect.element(field('入库单号')).toHaveValue(stockInNo)
  await page.getByRole('tab', { name: '物料信息（2）' }).click()
  await expect.element(field('批次号')).toHaveValue('P1')
  await expect.element(field('仓库/库区/库位')).toHaveValue('线边仓/--/--')
  // 5 boxes of 3 make 15. That differs from the typed 10 by more than a part of one box, so the
  // quantity is replaced and sent as the number 15.
  await field('箱数').fill('5')
  await expect.element(button('提交')).toBeEnabled()
  await tap('提交')
  await message('提交成功')
  expect(app.backend.sent('update-stock-in')).toMatchObject([
    { type: 'OTHER_IN', status: 'todo', stockInId: id, stockInDetailCommandList: [{ applyQuantity: 15 }, { batchNo: '' }] },
  ])
})
