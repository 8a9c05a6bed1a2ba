import { expect, test } from 'vitest'
import { usePhone } from './phone.ts'

const phone = usePhone()

test('a message lies above the camera, so that nobody waits for a photo that could not be read', async () => {
  const page = await phone.signIn()
  await page.locator('.tab-bar-scan').tap()
  await page.getByRole('button', { name: '拍照识别' }).waitFor()
  await page.getByLabel('条码照片').setInputFiles(`${import.meta.dirname}/../public/static/image/user/001.png`)
  const message = page.locator('.notice', { hasText: '未识别到条码' })
  await message.waitFor()
  const isOnTop = await message.evaluate((notice: HTMLElement) => {
    // Messages let touches through, and would not be found at their place.
    notice.style.pointerEvents = 'auto'
    const { left, top, width, height } = notice.getBoundingClientRect()
    return notice.contains(document.elementFromPoint(left + width / 2, top + height / 2))
  })
  expect(isOnTop).toBe(true)
})
