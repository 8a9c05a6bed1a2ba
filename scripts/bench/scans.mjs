import { touch } from '../touch.mjs'

const label = batch => JSON.stringify({ batchNo: `PC-${batch}`, quantity: 1 })

/** Makes the backend return as many batches as are scanned. */
function multiplyBatches(count) {
  const ask = window.fetch
  window.fetch = async (url, init) => {
    const answer = await ask(url, init)
    if (!String(url).endsWith('get-batch-nos')) return answer
    const reply = await answer.json()
    const data = Array.from({ length: count }, (_, batch) => ({ ...reply.data[0], batchNo: `PC-${batch}`, availableQuantity: 9 }))
    return new Response(JSON.stringify({ ...reply, data }))
  }
}

/** Records the longest frame from now on, and the time when the last batch is visible. */
function watchBatches(count) {
  const figures = (window.scanFigures = { longest: 0, last: undefined })
  let previousFrame = performance.now()
  requestAnimationFrame(function look(now) {
    figures.longest = Math.max(figures.longest, now - previousFrame)
    previousFrame = now
    if (document.querySelectorAll('.batch-card').length === count) figures.last ??= now
    requestAnimationFrame(look)
  })
}

/**
 * Scans the batches of a material at a fixed interval, starting from the menu. Returns in milliseconds the time from the last
 * scan until its batch is visible, and the longest frame since the first scan.
 */
export async function measureScans(page, count = 8, interval = 500) {
  const scan = async code => {
    await page.keyboard.type(code)
    await page.keyboard.press('Enter')
  }
  await page.evaluate(multiplyBatches, count)
  await touch(page.locator('.task-list').getByRole('button', { name: '扫码出库' }))
  await page.getByText('请先扫码获取物料编码').waitFor()
  await scan('M-3001')
  await page.getByText('变频控制柜').waitFor()
  await touch(page.getByRole('textbox', { name: '单据类型' }))
  for (let level = 0; level < 2; level++) await touch(page.getByRole('button', { name: '确定' }))
  await page.getByText('待出库数量').waitFor()
  await scan('W102-A-03&3')
  await page.waitForFunction(() => [...document.querySelectorAll('textarea')].some(({ value }) => value.includes('A-03')))
  await page.evaluate(watchBatches, count)
  for (let batch = 0; batch < count; batch++) {
    await page.waitForTimeout(interval)
    await scan(label(batch))
  }
  const end = await page.evaluate(() => performance.now())
  await page.waitForFunction(() => window.scanFigures.last)
  const { last, longest } = await page.evaluate(() => window.scanFigures)
  return { last: last - end, longest }
}
