/*
 * Runs the shortage pages in a browser and compares the cards on screen with the queries recorded
 * by the test backend. Each test opens a page by its path, after setting its own replies where the
 * default ones do not fit. Queries are read anew on each call, so a poll also sees those sent
 * after it began.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, message, panel, pick, pullDown, tap } from '@/testing/phone'

const app = useApp()
const queries = () => app.backend.sent('queryShortageAnalysis') as Record<string, unknown>[]
const lastQuery = () => queries().at(-1)
const cards = page.getByRole('article')
const tab = (name: string) => page.getByRole('tab', { name })
const folder = '/pages/lumbrisk/kzriom/shortage-analysis'

test('shortages are listed by order and by product, and the page of a product keeps the filters of the list', async () => {
  await app.open(`${folder}/index`, 'lumbrisk')
  await expect.poll(lastQuery).toMatchObject({ queryAppType: '1', queryType: '1', pageNo: 1, pageSize: 20 })
  await page.getByText('XS2612044').click()
  await message('单据日期')
  const firstPage = { queryAppType: '1', pageNo: 1, pageSize: 20, ecid: 'tenant-2664' }
  // `toEqual` instead of `toMatchObject`: a filter field with a value that slipped into the query
  // of a single order would fail here.
  await expect.poll(lastQuery).toEqual({ ...firstPage, queryType: '1', omOrder: 'XS2612044' })
  await expect.element(cards).toHaveTextContent(/XS2612044客户名称杭州恒达.*创建人郑海峰跟单人邓伟单据日期\d{4}-/)
  await tab('产品信息').click()
  await expect.element(cards.first()).toHaveTextContent('输送线支架物料编码M-3002单位件未完数量40欠货数量40')
  await back()

  await tap(/筛选/)
  await pick(field('客户'), /恒达/)
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  await expect.element(button(/^清除杭州恒达/)).toBeVisible()
  // Holds back the answer by order that the pull-down asks for. It is released only once the rows
  // by product are on screen, so a late answer of the tab that was left must not replace them.
  const answerByOrder = app.hold('queryShortageAnalysis', '"queryType":"1"')
  await pullDown()
  await tab('按产品').click()
  await message('输送线支架')
  answerByOrder()
  await page.getByText('输送线支架').click()
  await expect.element(cards.first()).toHaveTextContent(/^XS2612044物料名称输送线支架.*订单数量60/)
  expect(lastQuery()).toMatchObject({ queryType: '0', custCode: 'KH-001', omProductmodel: 'M-3002', ecid: 'tenant-2664' })
})

test('rows are loaded in pages of the given size, the first row describes the order, and unknown values are not shown as 0', async () => {
  // Only row 0 has a known quantity, which is 0. The others have none and must show `--`.
  const row = (at: number) => ({ id: at, omOrder: `SO-${at}`, omProductname: `件${at}`, unShipStock: at ? undefined : 0 })
  app.backend.reply('queryShortageAnalysis', ({ body }: { body: { pageNo: number; pageSize: number } }) => {
    // With 20 rows per page, page 3 starts at 40 and gets min(20, 45 - 40) = 5 rows, which ends
    // the list.
    const from = (body.pageNo - 1) * body.pageSize
    return { list: Array.from({ length: Math.min(body.pageSize, 45 - from) }, (_, at) => row(from + at)), total: 45 }
  })
  await app.open(`${folder}/detail-order?order=SO-0`, 'lumbrisk')
  await expect.element(cards).toHaveTextContent('SO-0客户名称--创建人--跟单人--单据日期--订单交期--')
  await tab('产品信息').click()
  await expect.element(cards.first()).toHaveTextContent('未完数量0欠货数量0')
  await expect.element(cards.nth(1)).toHaveTextContent('单位--未完数量--')
  const content = [...document.querySelectorAll('.page-content')].at(-1)!
  const scrollOn = () => content.scrollTo(0, content.scrollHeight)
  // Each poll scrolls again, because every loaded page makes the content longer and moves its end
  // down.
  await expect.poll(() => (scrollOn(), page.getByText('没有更多了').query())).toBeTruthy()
  expect(queries().map(({ pageNo }) => pageNo)).toEqual([1, 2, 3])
  await tab('订单基本信息').click()
  await expect.element(cards.filter({ hasText: '客户名称' })).toHaveTextContent('SO-0')

  // `omProductmodel` and `ecid` must give way to the item code of the address and the user's own
  // tenant, while `pageSize` and `custCode` are kept.
  const listFilters = { pageSize: 30, omProductmodel: 'other', ecid: 'other', custCode: 'K1' }
  await app.open(`${folder}/detail-product?itemCode=M-1&query=${encodeURIComponent(JSON.stringify(listFilters))}`, 'lumbrisk')
  await expect.element(cards.first()).toHaveTextContent('出库数量--未完成数量0库存数量0')
  const expectedQuery = { queryType: '0', pageSize: 30, omProductmodel: 'M-1', ecid: 'tenant-2664', custCode: 'K1' }
  expect(queries()[0]).toEqual({ queryAppType: '1', pageNo: 1, ...expectedQuery })
})

test('both tabs of an order without shortages show that there are none', async () => {
  // The list is null rather than empty, so the pages must cope with both tabs having no array to
  // show.
  app.backend.reply('queryShortageAnalysis', { list: null, total: 0 })
  await app.open(`${folder}/detail-order?order=SO-0`, 'lumbrisk')
  await message('暂无数据')
  await tab('产品信息').click()
  await message('暂无数据')
  await expect.element(cards).not.toBeInTheDocument()
})
