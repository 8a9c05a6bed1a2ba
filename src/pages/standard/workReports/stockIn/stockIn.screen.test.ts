/*
 * Drives the stock receipt form of a wage group like a user on a phone, against a mocked backend.
 * The tests open a group from the list of today, edit quantities, and compare messages and fields
 * with the request bodies that the backend recorded. Lost, failed or changed replies are arranged
 * just before the step that triggers them, so the order of lines within a test matters.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, tap } from '@/testing/phone'
import { afterNextCall } from '@/testing/warehouse'
import type { GroupReceipt } from '../records'

const app = useApp()
const openGroup = async () => {
  await app.open('/pages/vqlwr/reportWarehouse/index')
  await page.getByText('装配早班组').click()
}
const mockReceipts = (...list: GroupReceipt[]) => app.backend.reply('getWageCombReceiptByCombId', list)
const quantityField = (code: string) => field(`${code}入库数量`)
const savedReceipts = () => app.backend.sent('saveWageSettlement') as { productList: object[] }[]

/**
 * Leaving the field is part of the search: the tests tap no button before they expect the
 * products.
 */
async function search(text: string) {
  const name = page.getByPlaceholder('请输入产品名称')
  await name.fill(text)
  ;(name.element() as HTMLElement).blur()
}

test('products of several searches are put into stock once each, also if the answer is lost', async () => {
  await openGroup()
  await expect.element(quantityField('M-3001')).toHaveValue('12')
  await expect.element(button('删除M-3001')).not.toBeInTheDocument()
  await quantityField('M-3001').fill('13.5')

  await tap('新增')
  await message('请输入产品名称查询')
  expect(app.backend.sent('getItemInfo')).toEqual([])
  await search('M-')
  // M-3001 already has a line in the form, so it cannot be picked a second time.
  await expect.element(choice(/M-3001/)).toHaveAttribute('aria-disabled', 'true')
  await choice(/M-2002/).click()
  await choice(/M-1002/).click()
  await search('轴承')
  // A choice outlasts the next search. M-1002 is missing from the new results but still counts,
  // which makes the button show 2.
  await expect.element(choice(/M-2002/)).toBeChecked()
  await expect.element(choice(/M-1002/)).not.toBeInTheDocument()
  await tap('确定(2)')
  await expect.element(quantityField('M-1002')).toHaveValue('1')
  await expect.element(quantityField('M-3001')).toHaveValue('13.5')

  // A quantity that was filled in automatically has to be reviewed before it is sent.
  await quantityField('M-2002').fill('')
  await tap('提交')
  await message('入库数量已调整为1，请核对')
  await expect.element(quantityField('M-2002')).toHaveValue('1')
  expect(savedReceipts()).toEqual([])

  await quantityField('M-2002').fill('4')
  // The request takes effect although its answer is lost. The form picks up the new receipts,
  // which is why each line of the second body carries an id.
  app.loseOnce('saveWageSettlement')
  await tap('提交')
  // A product cannot be removed once it is in stock.
  await expect.element(button('删除M-2002')).not.toBeInTheDocument()
  await quantityField('M-2002').fill('5')
  await tap('提交')
  await message(/可能已经生效/)
  await tap('确定')
  await message('保存成功')
  const id = expect.any(String)
  expect(savedReceipts().map(({ productList }) => productList)).toEqual([
    [
      { productCode: 'M-3001', productName: '变频控制柜', receiptQuantity: 13.5, wageCombReceiptId: id },
      { productCode: 'M-2002', productName: '深沟球轴承', receiptQuantity: 4 },
      { productCode: 'M-1002', productName: '铝合金型材', receiptQuantity: 1 },
    ],
    [
      { productCode: 'M-3001', productName: '变频控制柜', receiptQuantity: 13.5, wageCombReceiptId: id },
      { productCode: 'M-2002', productName: '深沟球轴承', receiptQuantity: 5, wageCombReceiptId: id },
      { productCode: 'M-1002', productName: '铝合金型材', receiptQuantity: 1, wageCombReceiptId: id },
    ],
  ])
  await expect.element(button('提交')).toBeEnabled()

  // The save succeeds, but loading the receipts afterwards fails once, so both messages have to
  // appear.
  afterNextCall(app, 'saveWageSettlement', () => app.failOnce('getWageCombReceiptByCombId'))
  await tap('提交')
  await message('加载失败，点击重试')
  await message('保存成功')
  // Nothing is unsaved, so the page closes without a question.
  await back()
  await page.getByText('装配早班组').click()
  await expect.element(quantityField('M-2002')).toHaveValue('5')
  expect(document.querySelectorAll('.counted-line')).toHaveLength(3)
})

test('a quantity that a colleague has increased meanwhile is not reduced again', async () => {
  // The space and the quote check that the line key copes with such a code: it becomes A%201%22.
  // In the later reply, the id changes from number to text and the quantity from text to number.
  mockReceipts({ id: 7, productCode: 'A 1"', receiptQuantity: '2.000000' })
  await openGroup()
  await quantityField('A 1"').fill('1')
  await tap('提交')
  await message('入库数量不能小于已经入库数量')
  await expect.element(quantityField('A 1"')).toHaveValue('2')
  expect(savedReceipts()).toEqual([])

  await quantityField('A 1"').fill('3')
  // The first tap only detects that the stored quantity went from 2 to 5, and leaves the typed 3
  // alone. The second finds 3 below 5 and corrects it. Neither sends anything.
  mockReceipts({ id: '7', productCode: 'A 1"', receiptQuantity: 5 })
  await tap('提交')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(quantityField('A 1"')).toHaveValue('3')
  await tap('提交')
  await message('入库数量不能小于已经入库数量')
  await expect.element(quantityField('A 1"')).toHaveValue('5')
  expect(savedReceipts()).toEqual([])
})

test('hours and products are shown even if the other ones cannot be loaded', async () => {
  app.failOnce('getWageDurationRecordByCombId')
  await openGroup()
  await expect.element(quantityField('M-3001')).toBeVisible()
  await expect.element(page.getByRole('cell', { name: '蒋志强' })).not.toBeInTheDocument()
  await tap('加载失败，点击重试')
  await expect.element(page.getByRole('cell', { name: '蒋志强' })).toBeVisible()

  await back()
  app.failOnce('getWageCombReceiptByCombId')
  await page.getByText('装配早班组').click()
  await expect.element(page.getByRole('cell', { name: '蒋志强' })).toBeVisible()
  await expect.element(button('新增')).toBeDisabled()
  // With an empty reply the retry succeeds but gives no lines, so submitting asks for a product.
  mockReceipts()
  await tap('重试')
  await tap('提交')
  await message('请选择产品编码')
})
