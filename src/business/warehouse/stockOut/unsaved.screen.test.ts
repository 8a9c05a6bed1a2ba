import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { openPage, topPage } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, field, message, scan, tap } from '@/testing/phone'
import { openDelivery } from '@/testing/warehouse'

const app = useApp()
useFakeHost()
const isLeaving = '有内容还没有保存，离开后将丢失。'

test('the back key asks before entered batches and quantities are lost, and only then', async () => {
  // The service has proposed the batches and the page the quantities.
  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  await back()
  await page.getByText('XS26121022').click()
  await tap('手动添加', 1)
  await field('本次出库P26120017').fill('1')
  await back()
  await message(isLeaving)
  await tap('取消')
  await tap('确定')
  await expect.element(field('本次出库数量', 1)).toHaveValue('1')
  await back()
  await message(isLeaving)
  await tap('取消')
  await tap('保存')
  await message('操作成功')
  await back()
  await expect.element(button('保存')).not.toBeInTheDocument()
  await expect.element(page.getByText(isLeaving)).not.toBeInTheDocument()
})

test.each([
  ['kzrim', 'standard', 'M-3001', '本次出库数量'],
  ['_bremoth/kzrmim', 'bremoth', 'P26120017', '出库数量'],
] as const)('what was only looked up is nothing to lose, a typed quantity is, at %s', async (folder, account, code, quantity) => {
  await app.open('/pages/kzrhome/workbench/index', account)
  const workbench = topPage.value!
  async function lookUp() {
    await openPage(workbench, `/pages/${folder}/scanOut/index`)
    await scan(code)
    await message('变频控制柜')
  }
  await lookUp()
  await back()
  await expect.poll(() => topPage.value).toBe(workbench)
  await lookUp()
  await field(quantity).fill('1')
  await back()
  await message(isLeaving)
  await tap('仍要离开')
  await expect.poll(() => topPage.value).toBe(workbench)
})
