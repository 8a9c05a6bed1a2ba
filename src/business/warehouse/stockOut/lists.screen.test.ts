/*
 * Follows documents from their lists to the page for issuing them and on to the details of what
 * was issued. The lists are opened under different accounts, whose editions differ in whether
 * batches need confirmation.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { field, message, pick, tap } from '@/testing/phone'
import { openDelivery } from '@/testing/warehouse'

const app = useApp()

// The last column says whether opening a document asks the service for the issuing strategy: once
// if true, not at all if false.
test.each([
  ['kzrim/purchaseOut', 'standard', '采购退货', 'M-2002', false],
  ['_pelmora/kzrfim/piecemealOut', 'pelmora', '零星领料', 'M-1003', false],
  ['vantrel/kzriim/outsourceReceive', 'vantrel', '委外领料', 'M-1002', true],
  ['lumbrisk/kzriim/scrapOut', 'lumbrisk', '报废出库', 'M-2001', true],
] as const)('goods can be issued from the list at %s', async (list, account, title, material, isConfirmed) => {
  await app.open(`/pages/${list}/index`, account)
  await expect.element(page.getByRole('heading', { name: title })).toBeVisible()
  await expect.element(page.getByText('单据编号', { exact: true })).toBeVisible()
  await page.getByText('单据编号', { exact: true }).click()
  await message(material)
  // Batches only need a confirmation if the oldest one has to be issued first.
  await expect.poll(() => app.backend.sent('batchFifo').length).toBe(isConfirmed ? 1 : 0)
})

test('issued goods are shown with their batches and pieces', async () => {
  await openDelivery(app)
  await field('本次出库数量').fill('1')
  await tap('手动添加', 1)
  // No pieces are picked by hand for these 2, yet the details must list two of them at the end.
  await field('本次出库P26120018').fill('2')
  await tap('确定')
  await tap('保存并提交')
  await expect.element(page.getByText('部分出库').nth(1)).toBeVisible()
  await tap('单据明细')
  await message(/批次号: P26120018/)
  // The button below the material shows the pieces of all its batches.
  await page.getByRole('article').filter({ hasText: '变频控制柜' }).getByRole('button', { name: '关联序列号' }).last().click()
  await message('P26120018-1')
  await message('P26120018-2')

  await app.open('/pages/_quondel/kzrmim/otherStock/index', 'quondel')
  // The document is listed at first and has to vanish once only finished ones are wanted.
  await message('QT26121022')
  await tap('筛选')
  await pick(field('单据状态'), '已出库')
  await tap('关闭')
  await expect.element(page.getByText('QT26121022')).not.toBeInTheDocument()
  // The latest query must carry the chosen status with an empty statusList, so that no other
  // status filter interferes.
  await expect.poll(() => app.backend.sent('query-other-out-list').pop()).toMatchObject({ status: 'done', statusList: [] })
})
