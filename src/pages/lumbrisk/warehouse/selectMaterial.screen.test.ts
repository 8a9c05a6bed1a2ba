/*
 * Opens the page for selecting materials on top of a stock move list and follows a choice through
 * to the caller. The mock resolve takes the role of the waiting page, so the test can check the
 * returned materials without a form.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openPage, topPage } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { choice, field, pick, tap } from '@/testing/phone'

const app = useApp()
const path = 'iim/web/inventoryTask/queryItemInfo'

test('materials are filtered by type and category, selected and returned', async () => {
  await app.open('/pages/lumbrisk/kzriim/stockMove/index', 'lumbrisk')
  const resolve = vi.fn()
  const params = { warehouseCode: 'W101' }
  // The path is relative to the page on top. The params must turn up in the first query, next to
  // the type that the screen itself defines.
  await openPage(topPage.value!, '../otherStock/selectMaterial', { params }, { event: 'addMaterialChooseEmit', resolve })
  await expect.element(page.getByText('冷轧钢板').first()).toBeVisible()
  expect(app.backend.sent(path)).toEqual([
    { type: 'OTHER_OUT', warehouseCode: 'W101', paginationVO: { pageNo: 1, currentPage: 1, pageSize: 20 } },
  ])

  await tap('筛选')
  await pick(field('物料类型'), '采购件')
  await field('物料分类').click()
  await choice('零部件').click()
  await page.getByRole('dialog', { name: '物料分类' }).getByRole('button', { name: '确定' }).click()
  await expect.element(page.getByText('冷轧钢板')).not.toBeInTheDocument()
  await expect.poll(() => app.backend.sent(path).pop()).toMatchObject({ materialsType: 'BOUGHT', itemCategorysCode: 'PART' })
  await tap('关闭')
  await tap('清除采购件')

  await page
    .getByRole('checkbox', { name: /^深沟球轴承/ })
    .first()
    .click()
  await tap('确认')
  await vi.waitFor(() => expect(resolve).toHaveBeenCalled())
  // From the outside in, the brackets are the list of calls, the arguments of the one call, and
  // the selected materials as its argument.
  expect(resolve.mock.calls).toMatchObject([[[{ itemCode: 'M-2002', warehouseCode: 'W101', shelfName: 'A-03' }]]])
})
