/*
 * Takes a delivery of 12.5 from its arrival to the list of incoming inspections. The arrival
 * number is read from the answer to its creation, and finds the document on the later screens.
 */
import { expect, test } from 'vitest'
import { button, field, message, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('ordered steel arrives, is sent to inspection, and is in the list of the inspectors', async () => {
  const page = await phone.signIn('arvelin')
  await tap(page, /采购到货/)
  await tap(page, '新增')
  await page.getByPlaceholder('采购单号/物料').fill('M-1002')
  await page.keyboard.press('Enter')
  await page.getByText('M-1002').first().waitFor()
  await touch(page.getByRole('checkbox', { name: 'M-1002' }).first())
  await field(page, '送货数量').fill('12.5')
  const createResponse = page.waitForResponse(answer => answer.url().endsWith('/purchaseArrival/createByPurchaseOrder'))
  await tap(page, '送货')
  // The message is a text with commas, and its second part is the arrival number.
  const number = (await (await createResponse).json()).msg.split(',')[1]

  await touch(page.getByText(number))
  await tab(page, '物料明细')
  await message(page, '12.5')
  await page.goBack()
  await touch(page.getByRole('checkbox', { name: number }))
  await tap(page, '送检（1）')
  // The quantity is polled because it may appear later than the form, and saving has to wait for
  // it.
  await expect.poll(() => field(page, '本次送检数量').inputValue()).toBe('12.5')
  await tap(page, '保存')
  await message(page, '送检成功！')
  await button(page, '新增').waitFor()
  await page.goBack()

  await tap(page, /来料检验/)
  await message(page, number)
})
