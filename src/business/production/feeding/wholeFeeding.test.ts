import { expect, test } from 'vitest'
import { loadAllBatches } from './wholeFeeding'

/** Service with pages of two batches per line. Another line has the same material, but no batches. */
function service(count: number, total = count) {
  const requestedPages: number[] = []
  const batches = Array.from({ length: count }, (_, at) => ({ id: `${at + 1}` }))
  const ask = async (page: number) => {
    requestedPages.push(page)
    const line = { productCode: 'M1', detailPage: { total }, detailList: batches.slice(page * 2 - 2, page * 2) }
    return { detailList: [{ productCode: 'M1', detailList: [] }, line] }
  }
  return { ask, requestedPages }
}

test.each([
  [5, 5, [1, 2, 3]],
  [2, 2, [1]],
  // The total is higher than the number of batches.
  [3, 9, [1, 2, 3]],
])('all %i batches come, page by page', async (count, total, pages) => {
  const { ask, requestedPages } = service(count, total)
  const whole = await loadAllBatches(ask)
  expect([whole?.detailList?.[1].detailList?.length, requestedPages]).toEqual([count, pages])
})
