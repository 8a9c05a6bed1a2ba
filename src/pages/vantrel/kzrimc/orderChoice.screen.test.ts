/*
 * Walks through the choice of order lines in a browser, against a backend whose requests can be
 * held and inspected. It narrows the list by supplier, then by a scanned label, and at last sends
 * a corrected quantity. The steps build on one another, as the filters set first must be gone
 * after the scan.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { choice, field, message, panel, scan, tap } from '@/testing/phone'

const app = useApp()
const asked = () => app.backend.sent('getDetailListByArrival').pop()

test('order lines are found by their supplier and their label, and counted in the unit of the order', async () => {
  await app.open('/pages/vantrel/kzrimc/purchaseArrival/chooseOrders?no=CD0', 'vantrel')
  await tap('筛选')
  await field('供应商').click()
  // The answer to the first search is held back and let go only after the second is shown: a late
  // answer must not replace a newer one.
  const all = app.hold('queryVendorPinyinPage', '"vendorNamePinyin":"宁"')
  const search = panel('供应商').getByPlaceholder('请输入关键字查询')
  await search.fill('宁')
  await search.fill('宝山')
  await message('宝山钢材贸易有限公司【GYS-02】')
  all()
  await expect.element(page.getByText('宁波紧固件有限公司【GYS-01】')).not.toBeInTheDocument()
  await tap(/GYS-02/)
  await expect.poll(asked).toMatchObject({ vendorCode: 'GYS-02', orderNo: 'CD0' })
  await panel('筛选').getByRole('button', { name: '清除供应商', exact: true }).click()
  await panel('筛选').getByRole('button', { name: '关闭' }).click()

  // A bare order number is refused; the label has to be JSON with an `orderCode`.
  await scan('CD26121022')
  await message('扫码失败，请重新扫描！')
  await scan('{"orderCode":"CD26121022"}')
  await expect.poll(asked).toMatchObject({ searchKey: 'CD26121022', orderNo: '', vendorCode: '' })

  const bearings = choice('M-2002')
  await expect.element(bearings.getByText('7 箱')).toBeVisible()
  await bearings.getByRole('textbox', { name: '送货数量' }).fill('8')
  await bearings.click()
  await tap('送货')
  await message('物料代码[M-2002]的送货数量大于需求数量！')
  // 6.6 boxes become 7, which is still within the 7 that are open. The first tap only adjusts and
  // says so, the second one sends.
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
        { itemCode: 'M-2002', convertShipQuantity: 7, arrivalQuantity: 7, shipQuantity: 70, convertArrivalUnitName: '箱' },
      ],
    })
})
