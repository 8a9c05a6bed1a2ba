import { expect, test } from 'vitest'
import { field, message, pick, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a workshop returns unused material, and the warehouse puts it away', async () => {
  const page = await phone.signIn('lumbrisk')
  await tap(page, /生产退料申请/)
  await tap(page, '新增退料')
  await pick(page, field(page, '车间'), '装配车间')
  await tap(page, '选择')
  // The row must offer 10 pieces, so the 6 returned below stay within that limit.
  await touch(page.getByRole('checkbox', { name: /深沟球轴承.*可退料 10件/ }))
  await tap(page, '确定(1)')
  await field(page, '申请退料数量').fill('6')
  const request = page.waitForRequest(/kzrStockIn\/update-stock-in$/)
  await tap(page, '保存并提交')
  expect((await request).postDataJSON()).toMatchObject({
    status: 'todo',
    stockInDetailCommandList: [{ materialNo: 'M-2002', applyQuantity: 6, warehouseCode: 'W101' }],
  })
  await message(page, '待入库')
  await page.goBack()

  await tab(page, '更多')
  await tap(page, /^生产退料/)
  await touch(page.getByText(/^RK/).first())
  await message(page, '0/6')
  const putawayRequest = page.waitForRequest(/create-stock-in-work$/)
  await tap(page, '保存并提交')
  // The workshop has requested this place.
  const [{ batchNoStockCommandList: batches }] = (await putawayRequest).postDataJSON().stockInWorkDetailCommandList
  expect(batches).toMatchObject([{ quantity: 6, warehouseCode: 'W101' }])
  await page.getByPlaceholder('单据编号').waitFor()
  await page.goBack()

  await tab(page, '业务')
  await tap(page, /生产退料申请/)
  await message(page, '已入库')
})
