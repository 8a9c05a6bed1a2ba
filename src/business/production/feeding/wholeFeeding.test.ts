import { expect, test } from 'vitest'
import { wholeFeeding } from './wholeFeeding'

/** A service that gives two batches of each line at a time. The material stands on another line too, which got none. */
function service(count: number, total = count) {
  const asked: number[] = []
  const batches = Array.from({ length: count }, (_, at) => ({ id: `${at + 1}` }))
  const ask = async (page: number) => {
    asked.push(page)
    const line = { productCode: 'M1', detailPage: { total }, detailList: batches.slice(page * 2 - 2, page * 2) }
    return { detailList: [{ productCode: 'M1', detailList: [] }, line] }
  }
  return { ask, asked }
}

test.each([
  [5, 5, [1, 2, 3]],
  [2, 2, [1]],
  // It counts more than it has.
  [3, 9, [1, 2, 3]],
])('all %i batches come, page by page', async (count, total, pages) => {
  const { ask, asked } = service(count, total)
  const whole = await wholeFeeding(ask)
  expect([whole?.detailList?.[1].detailList?.length, asked]).toEqual([count, pages])
})
