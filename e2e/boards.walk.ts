/*
 * The month chosen on the analysis board is followed through a list of unpaid amounts, back to the
 * board and on to its details. The month's text is read once and looked for on each of the later
 * boards.
 */
import { expect, test } from 'vitest'
import { message, tap, usePhone } from './phone.ts'

const phone = usePhone()

test('a figure of last month opens its list, and the way back leads to the same month', async () => {
  const page = await phone.signIn()
  await tap(page, /智能分析/)
  await tap(page, '上一月')
  const month = await page.locator('.date-strip-shown').innerText()
  await tap(page, /未回款金额/)
  const first = page.locator('.record-card').first()
  const largest = await first.textContent()
  await tap(page, '逾期最长')
  // `first` is looked up again at each poll, so the text differs as soon as another record leads
  // the list.
  await expect.poll(() => first.textContent()).not.toBe(largest)
  await page.goBack()
  await message(page, month)

  await tap(page, '详情')
  // The path need only exist in the document; the default state would also require a visible box.
  await page.getByRole('img', { name: '各地区销售' }).locator('path').first().waitFor({ state: 'attached' })
  await page.getByText(month).locator('visible=true').waitFor()
})
