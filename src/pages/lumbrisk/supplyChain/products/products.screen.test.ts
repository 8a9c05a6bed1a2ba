/*
 * Opens the product list, moves on to the details of a product and checks what is shown for its
 * files and properties. The products differ in what they have: pictures, a video or no files at
 * all. For videos, the assignments to `currentTime` are recorded, as they reveal the start time
 * without waiting for playback.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, message, tap } from '@/testing/phone'

const app = useApp()
const article = (name: string) => page.getByRole('article').filter({ hasText: name })

async function openProduct(name: string) {
  await app.open('/pages/lumbrisk/kzriscm/product_manage/product_show/index', 'lumbrisk')
  await page.getByText(name).click()
  // The label belongs to the details, so the helper returns once they are shown.
  await message('产品编码')
}

test('products can be filtered by category, and are shown with their pictures and properties', async () => {
  await app.open('/pages/lumbrisk/kzriscm/product_manage/product_show/index', 'lumbrisk')
  await tap('筛选')
  await page.getByRole('textbox', { name: '产品分类' }).click()
  await page.getByRole('radio', { name: '成品' }).click()
  await tap('确定')
  await expect.element(article('冷轧钢板')).not.toBeInTheDocument()
  await article('变频控制柜').click()
  // A property without a value is shown as "--".
  await expect.element(article('产品编码M-3001')).toHaveTextContent('颜色--')
  expect(app.backend.sent('product/management/selectOne')).toMatchObject([{ productCode: 'M-3001' }])

  await tap('图片1')
  const preview = page.getByRole('dialog').getByRole('img')
  await expect.element(preview).toHaveAttribute('src', expect.stringContaining('cabinet.svg'))
  await back()
  await expect.element(preview).not.toBeInTheDocument()
})

test('a video starts at the default second, or at 0 if it is shorter', async () => {
  // Has to be in place before the video loads, or the first assignment would be missed.
  const setTime = vi.spyOn(HTMLMediaElement.prototype, 'currentTime', 'set')
  await openProduct('控制面板总成')
  await expect.element(button(/图片/)).not.toBeInTheDocument()
  await tap('播放视频')
  await expect.poll(() => setTime.mock.calls).toEqual([[0]])
  document.querySelector('video')!.dispatchEvent(new Event('error'))
  await message('视频无法播放')

  // 300 seconds exceed the default start of 120, so the second playback starts at 120. The real
  // length did not, which gave 0.
  vi.spyOn(HTMLMediaElement.prototype, 'duration', 'get').mockReturnValue(300)
  await tap(/播放视频/)
  await expect.poll(() => setTime.mock.calls).toEqual([[0], [120]])
})

test('a product without files has no gallery', async () => {
  await openProduct('冷轧钢板')
  await expect.element(article('产品规格1.5×1250×2500')).toBeVisible()
  expect(document.querySelector('.product-gallery')).toBeNull()
})
