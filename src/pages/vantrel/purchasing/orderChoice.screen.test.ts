/*
 * Tests the screen on which order lines are chosen for an arrival: how the list is searched, how
 * much of a line can be delivered, and what is sent. Queries are read from the backend's record,
 * and held replies bring about the orders of events that matter.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { choice, field, message, panel, pause, scan, tap } from '@/testing/phone'

const app = useApp()
const lastListQuery = () => app.backend.sent('getDetailListByArrival').pop()

test('order lines are found by their supplier and their label, and counted in the unit of the order', async () => {
  await app.open('/pages/vantrel/kzrimc/purchaseArrival/chooseOrders?no=CD0', 'vantrel')
  await tap('筛选')
  await field('供应商').click()
  // Delays just the reply to the first search text, so that it arrives after the reply to the
  // second.
  const releaseFirstSearch = app.hold('queryVendorPinyinPage', '"vendorNamePinyin":"宁"')
  const search = panel('供应商').getByPlaceholder('请输入关键字查询')
  await search.fill('宁')
  await search.fill('宝山')
  await message('宝山钢材贸易有限公司【GYS-02】')
  releaseFirstSearch()
  // The outdated reply must not replace the suppliers found for the later text.
  await expect.element(page.getByText('宁波紧固件有限公司【GYS-01】')).not.toBeInTheDocument()
  await tap(/GYS-02/)
  await expect.poll(lastListQuery).toMatchObject({ vendorCode: 'GYS-02', orderNo: 'CD0' })
  await panel('筛选').getByRole('button', { name: '清除供应商', exact: true }).click()
  await panel('筛选').getByRole('button', { name: '关闭' }).click()

  // A bare order number is refused. The label holds JSON with an `orderCode`, and scanning it also
  // drops the order number and supplier of the earlier search.
  await scan('CD26121022')
  await message('扫码失败，请重新扫描！')
  await scan('{"orderCode":"CD26121022"}')
  await expect.poll(lastListQuery).toMatchObject({ searchKey: 'CD26121022', orderNo: '', vendorCode: '' })

  const bearings = choice('M-2002')
  await expect.element(bearings.getByText('7 箱')).toBeVisible()
  // 7 boxes are open, and the order allows one more.
  await bearings.getByRole('textbox', { name: '送货数量' }).fill('9')
  await bearings.click()
  await tap('送货')
  await message('物料代码[M-2002]的送货数量大于需求数量！')
  // Boxes are whole, so 6.6 becomes 7. The adjustment stops the first attempt for the user to
  // check, and the second one sends 7 boxes, which are 350 pieces.
  await bearings.getByRole('textbox', { name: '送货数量' }).fill('6.6')
  await tap('送货')
  await message('送货数量已调整为7，请核对')
  await tap('送货')
  await message('保存成功！')
  await expect
    .poll(() => app.backend.sent('createByPurchaseOrder').pop())
    .toMatchObject({
      status: 'delivery',
      purchaseArrivalDetailInfoVOS: [
        { itemCode: 'M-2002', convertShipQuantity: 7, arrivalQuantity: 7, shipQuantity: 350, convertArrivalUnitName: '箱' },
      ],
    })
})

test.each([
  ['what was sent back comes again', 'N', 5, { syQty: 0, returnQuantity: 5 }],
  ['the same where it is not told apart', 'N', 5, { syQty: 5 }],
  ['and more than that where the tenant allows it', 'Y', 9, { syQty: 0, returnQuantity: 5 }],
])('of a line that has arrived: %s', async (_, overCharge, limit, openQuantities) => {
  // All 80 ordered have arrived, so the open 5 come from what was sent back, reported either
  // separately or within `syQty`. With the allowance of 4, the limit is 9.
  const arrived = { convertOrderQuantity: 80, detailArrivalQuantity: 80, overChargeQty: 4, ...openQuantities }
  const line = { orderNo: 'CD1', rowIndex: 10, itemCode: 'M1', unitMeasure: 0, ...arrived }
  app.backend.reply('getDetailListByArrival', { list: [line], total: 1 })
  app.backend.reply('createByPurchaseOrder', null)
  app.backend.reply('purchasePower', { overCharge })
  // Held before the screen opens, to show that the list waits for the settings even when its lines
  // are there.
  const releaseSettings = app.hold('purchasePower')
  await app.open('/pages/vantrel/kzrimc/purchaseArrival/chooseOrders', 'vantrel')
  await expect.poll(lastListQuery).toBeTruthy()
  await pause()
  // No line can be selected before its maximum quantity is known.
  await expect.element(choice('M1')).not.toBeInTheDocument()
  releaseSettings()
  await choice('M1').click()
  // One more than the limit is refused, and the limit itself is accepted.
  await field('送货数量').fill(`${limit + 1}`)
  await tap('保存')
  await message('物料代码[M1]的送货数量大于需求数量！')
  await field('送货数量').fill(`${limit}`)
  await tap('保存')
  await message('保存成功！')

  await app.open('/pages/vantrel/kzrimc/purchaseArrival/addItem', 'vantrel')
  await expect.element(choice('M1')).toHaveTextContent(/剩余数量5/)
  await expect.element(choice('M1')).toBeEnabled()
})
