/*
 * Walks one sales order through the stock-out page in a browser: choose a warehouse, enter batch
 * quantities, issue, then switch warehouse from the list. The steps form one chain, so each relies
 * on the state left by the one before. The typed quantities exercise the rules of
 * `editionWithinStock`, and the requests recorded by the backend show what was really submitted.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { LiveStockOutRequest } from '@/business/warehouse/live/service'
import { useApp } from '@/testing/app'
import { button, field, message, scan, tap } from '@/testing/phone'

const app = useApp()
const batch = (number: string) => page.getByRole('checkbox').getByText(number)

test('a sales order is issued within the available stock, from the scanned or selected warehouse', async () => {
  await app.open('/pages/lumbrisk/kzriim/shipment_G3/index', 'lumbrisk')
  await page.getByText('XS26121022').click()
  await tap('第一工厂')
  await tap('原料仓')
  await expect.element(button('添加批次')).toBeVisible()
  await scan('W103&1')
  await tap(/线边仓/)
  await tap('第一工厂')
  await tap('成品仓')
  await message('第一工厂/成品仓')

  await tap('添加批次', 1)
  await expect.element(field('本次出库数量')).toHaveValue('3')
  await field('本次出库数量').fill('4')
  // The tap came before the user could read the message.
  await tap('确定')
  await message('本次出库数量不可大于批次的需出库数量')
  await expect.element(field('本次出库数量')).toHaveValue('')
  await field('本次出库数量').fill('2')
  await batch('P26120018').click()
  await expect.element(field('本次出库数量', 1)).toHaveValue('')
  await batch('P26120018').click()
  // This batch was already selected, so the tap deselects it. Its 2 comes back on reselection
  // because `zeroAsEmpty` empties a quantity only when it is 0.
  await batch('P26120017').click()
  await expect.element(field('本次出库数量')).not.toBeInTheDocument()
  await batch('P26120017').click()
  await expect.element(field('本次出库数量')).toHaveValue('2')
  await field('本次出库辅数量').fill('0')
  await tap('确定')
  await message('批次号【P26120017】辅数量需大于0')
  await field('本次出库辅数量').fill('2')
  await tap('确定')
  await expect.element(page.getByText('P26120017')).toBeVisible()

  await tap('确认出库')
  await expect.poll(() => app.backend.sent('stock-out/stock-out-work')).toHaveLength(1)
  const [{ stockOutWorkDetailCommandList: lines }] = app.backend.sent('stock-out/stock-out-work') as LiveStockOutRequest[]
  // The line without batches is sent too, with a null quantity and an empty list.
  expect(lines).toMatchObject([
    { materialNo: 'M-3002', currentQuantity: null, warehouseCode: 'W102', stockOutWorkBatchCommandList: [] },
    { materialNo: 'M-3001', currentQuantity: 2, stockOutWorkBatchCommandList: [{ batchNo: 'P26120017', quantity: 2 }] },
  ])
  // `toMatchObject` ignores extra properties, so the absence needs its own check.
  expect(lines[0]).not.toHaveProperty('osWarehouseCode')

  // The list shows the warehouse where the user works, who then switches to another one.
  await expect.element(page.getByPlaceholder('单据编号')).toBeVisible()
  await tap(/第一工厂\/成品仓/)
  await tap('第一工厂')
  await tap('原料仓')
  await message('第一工厂/原料仓')
  expect(app.backend.sent('saveUserWarehouse').pop()).toMatchObject({ warehouseCode: 'W101' })
})
