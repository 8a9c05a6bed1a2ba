/*
 * Runs the list pages in a browser against a simulated backend, from the address to the visible
 * rows and the queries sent. `reply` sets an answer, `hold` delays one, `failOnce` makes one fail,
 * and `sent` returns the requests to an endpoint. Answers for the first query are set before the
 * page is opened, because opening it already sends that query.
 */
import { refuse, type BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, message, pause, tap } from '@/testing/phone'
import type { ListQuery } from '../service'

const app = useApp()

const address = (list: string, month: string, more = '') =>
  `/pages/vqlanay/intelligenceAnalysis/components/${list}?params={"year":"2024","month":"${month}","itemName":"驱动轴"}${more}`
const row = (text: string | RegExp) => page.getByText(text)
/**
 * A text such as "0件" can occur several times on a page, and a locator that matches more than one
 * element fails, hence `first()`.
 */
const expectShown = (text: string | RegExp) => expect.element(row(text).first()).toBeVisible()
const expectGone = (text: string | RegExp) => expect.element(row(text)).not.toBeInTheDocument()
const expectChosen = (choice: string) => expect.element(button(choice)).toHaveAttribute('aria-pressed', 'true')

test('after a filter without results another one can be selected, also in the folder of another edition', async () => {
  const lastQuery = () => app.backend.sent('queryUnReturnAmountList').pop()
  // Same page below another folder: only the part of the path before `components` is replaced.
  await app.open(address('salesInfo', '5').replace('vqlanay/intelligenceAnalysis', 'vantrel/kzridap/dataAnalysis'), 'vantrel')
  await expectShown(/订单号·XS202405/)
  await expectChosen('金额最高')
  await tap('已开票')
  await message('暂无数据')
  // A choice writes both query fields, so the filter clears the sort order, and the next sort
  // order clears the filter again.
  expect(lastQuery()).toMatchObject({ month: '5', unReturnSort: '', invoicing: '已开票' })
  await tap('逾期最长')
  await expectShown(/订单号·XS202405/)
  expect(lastQuery()).toMatchObject({ unReturnSort: '2', invoicing: '' })
})

test('only the latest sort order counts, and rows of older queries are removed', async () => {
  app.backend.reply('queryPurchaseUnArriveList', ({ body }: BackendCall) =>
    (body as ListQuery).purchaseSort === '1' ? [{ purchaseNo: 'A' }] : [{ purchaseNo: 'B', unArriveNum: '1234567' }],
  )
  await app.open(address('unPaymentAmount', '5', '&type="unReceiveNum"'))
  await expectShown('采购订单·A')
  // Row A has no `unArriveNum`, and a missing value with a unit reads as 0.
  await expectShown('0件')

  // The answer to sort order 2 is held back until order 1 has been selected again. Its row B then
  // arrives last and must not replace row A.
  const releaseSecond = app.hold('queryPurchaseUnArriveList', '"purchaseSort":"2"')
  await tap('采购数量最高')
  await expectChosen('采购数量最高')
  await expect.element(button('采购数量最高')).toHaveAttribute('aria-busy', 'true')
  await tap('未到货数量最高')
  releaseSecond()
  // Gives the late answer time to arrive; without the pause the checks below could pass before it
  // does.
  await pause()
  await expectShown('采购订单·A')
  await expectChosen('未到货数量最高')

  app.failOnce('queryPurchaseUnArriveList')
  await tap('采购数量最高')
  // The rows of the previous order disappear even though the new query failed, so they can't be
  // mistaken for its result.
  await expectGone('采购订单·A')
  await tap('加载失败，点击重试')
  await expectShown('采购订单·B')
  await expectShown('1,234,567件')
})

test('a long list is rendered only as far as it is scrolled, and a new sort order starts at the top', async () => {
  const rows = Array.from({ length: 2000 }, (_, at) => ({ itemCode: `M${at}` }))
  app.backend.reply('queryStockNumRate', ({ body }: BackendCall) =>
    (body as ListQuery).stockSortType === '1' ? rows : [...rows].reverse(),
  )
  await app.open(address('inventoryFundInfo', '5', '&type=stockNum'))
  await expectShown('物料编码·M0')
  expect(document.querySelectorAll('.record-card').length).toBeLessThan(200)
  const content = document.querySelector('.page-content')!
  // Each scroll to the end lets the page render more rows, which moves the end further down for
  // the next round.
  for (let times = 0; times < 3; times++) {
    content.scrollTo(0, content.scrollHeight)
    await pause(100)
  }
  await expectShown('物料编码·M60')
  // All 2000 rows come from one answer; scrolling adds cards but sends no further query.
  expect(app.backend.sent('queryStockNumRate')).toHaveLength(1)
  await tap('占比最低')
  // The answer for the other order is reversed, so the last row, M1999, is now the first.
  await expectShown('物料编码·M1999')
  expect(content.scrollTop).toBe(0)
})

test('a page that is opened without a list type shows that there is no data', async () => {
  await app.open(address('qualityProcess', '5'))
  await message('暂无数据')
  // Without a type `findList` returns undefined, so there is no endpoint to ask.
  expect(app.backend.calls.filter(({ path }) => path.includes('Quality'))).toEqual([])
})

test('the defects of a product are shown by kind and month', async () => {
  const chart = (name: string) => page.getByRole('img', { name })
  const defects = [{ defectType: '划痕', defectNum: 1200, defectRate: '12.5%' }]
  app.backend.reply('queryQualityProductDefectList', () => defects)
  // Only the trend fails here; the distribution and its figures are still shown, and the retry
  // below loads the trend.
  app.backend.reply('queryQualityProductBamboo', refuse(500, '服务繁忙'))
  await app.open(address('productDetail', '5'))
  await expectShown('12.5%')
  await expectShown('1,200')
  await expect.element(page.getByRole('heading', { name: '驱动轴' })).toBeVisible()
  await expect.element(chart('缺陷分布')).toHaveTextContent('缺陷分布')

  // One month has no date, and one defect no type.
  const productDefectList = [
    { defectType: '划痕', defectNumList: [7, 8] },
    { defectType: null, defectNumList: null },
  ]
  app.backend.reply('queryQualityProductBamboo', { dateList: ['2023-12', null, '2024-01'], productDefectList })
  await tap('加载失败，点击重试')
  await expect.element(chart('缺陷趋势')).toHaveTextContent(/23-12.*24-01/)

  // The reply function returns this same array, so emptying it makes the next answer an empty
  // list.
  defects.pop()
  await app.open(address('productDetail', '5'))
  await message('暂无数据')
  await expect.element(chart('缺陷趋势')).not.toBeInTheDocument()
})
