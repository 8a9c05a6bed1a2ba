/*
 * Both tests concern what lies on top of a page: a notice over the camera, and a popup over a
 * list. The first asks the browser which element is at the centre of the notice. The second sends
 * back steps through the browser's history and compares the popup, the address and the visible
 * page.
 */
import { expect, test } from 'vitest'
import { button, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a message about an unreadable photo is shown above the camera', async () => {
  const page = await phone.signIn()
  await touch(page.locator('.tab-bar-scan'))
  await button(page, '拍照识别').waitFor()
  // The path starts from the test's own directory, so it does not depend on where the tests are
  // started.
  await page.getByLabel('条码照片').setInputFiles(`${import.meta.dirname}/../public/static/image/user/001.png`)
  const message = page.locator('.notice', { hasText: '未识别到条码' })
  await message.waitFor()
  const isOnTop = await message.evaluate((notice: HTMLElement) => {
    // Messages ignore touches, and `elementFromPoint` would not return them.
    notice.style.pointerEvents = 'auto'
    // The centre is half the size away from the corner: with a left of 20 and a width of 200, x is
    // 120. `contains` is also true for the notice itself, not just for elements inside it.
    const { left, top, width, height } = notice.getBoundingClientRect()
    return notice.contains(document.elementFromPoint(left + width / 2, top + height / 2))
  })
  expect(isOnTop).toBe(true)
})

test('a bouncing back key closes only the popup, and the next press closes the page', async () => {
  const page = await phone.signIn()
  const visiblePage = page.locator('.page:visible')
  await tap(page, /库存查询/)
  await tap(page, '筛选')
  await page.getByRole('dialog').waitFor()
  // Both steps are requested in one call, with no pause in which the app could react to the first.
  await page.evaluate(() => [history.back(), history.back()])
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  // `history.back` takes effect later, so the address is polled. It has to settle on the list,
  // although two steps were requested.
  await expect.poll(() => page.url()).toMatch(/stockCheck\/index$/)
  await page.evaluate(() => history.back())
  await expect.poll(() => visiblePage.getAttribute('data-page')).toBe('/pages/kzrhome/workbench/index')
  expect(page.url()).toMatch(/workbench\/index$/)
})
