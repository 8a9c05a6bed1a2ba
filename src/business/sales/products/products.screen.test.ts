/*
 * Drives the product page in a browser, from tapping products to the answer that the opening page
 * receives. `choose` opens the notice page, puts the product page on top of it and hands back an
 * array that fills later, so the tests poll it. Between them, the tests cover the basket and its
 * totals, the source of the decimal places, hidden prices, leaving without an answer, and the
 * product query with its filters.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openPage, topPage } from '@/kit/pages/stack'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { back, choice, field, message, panel, pause, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { currencyKey } from '../edition'
import { arvelinProductChoice, productChoice } from '../links'
import type { Currency, SalesOrderLine } from '../records'

const app = useApp()
const product = (code: string) => page.getByText(code, { exact: true }).first()
const lastQuery = () => app.backend.sent('queryProductList').at(-1)
const basketPanel = panel('已选产品')
/**
 * The button shows a total if prices are visible and a plain label otherwise, so the pattern
 * accepts both.
 */
const basket = () => page.getByRole('button', { name: /合计|已选产品/ }).first()

/** Opens the product page above another page, and returns the answers that this one receives. */
async function choose(account: Account, query: object, currency?: Currency) {
  const folder = { arvelin: '_arvelin/kzrcom/order-list/selectProduct', quondel: '_quondel/kzrmom/productSelect/index' }
  const address = folder[account as keyof typeof folder] ?? `${account}/kzriom/productSelect/index`
  const { event } = account === 'arvelin' ? arvelinProductChoice : productChoice
  await app.open('/pages/kzrhome/notice/index', account)
  // Has to be stored before the product page opens, so that the page can find it from the start.
  if (currency) storage.set(currencyKey, currency)
  // Still empty when it is returned; each answer is pushed later. An undefined entry means that
  // the page was left without a choice.
  const answers: (SalesOrderLine[] | undefined)[] = []
  const resolve = (answer: unknown) => answers.push(answer as SalesOrderLine[])
  await openPage(topPage.value!, `/pages/${address}`, query as Record<string, unknown>, { event, resolve })
  return answers
}

const order = { custCode: 'KH-001', facCode: 'F1', currencyCode: 'CNY', rate: '13', etime: '2026-12-01' }

test('chosen products are collected in a basket, can be changed there, and are returned together', async () => {
  const answers = await choose('vantrel', { ...order, omProductExpectedTime: '2026-12-24' })
  await product('M-1001').click()
  await tap('确定')
  await product('M-1002').click()
  await tap('确定')
  await product('M-1001').click()
  await tap('确定')
  // Tapping M-1001 twice gives two entries. Each is 7.7405 rounded to 7.74, together 15.48, which
  // leaves 28.93 for M-1002.
  await expect.element(basket()).toHaveTextContent('3合计：￥44.41')

  await basket().click()
  await basketPanel.getByRole('button', { name: '删除' }).nth(1).click()
  await message('您将进行删除操作，是否继续')
  await tap('确定')
  // With M-1002 deleted, the second entry is now the second M-1001. Its new amount is 3 × 7.7405 =
  // 23.2215, rounded to 23.22, and 7.74 + 23.22 gives 30.96.
  await basketPanel.getByRole('button', { name: '编辑' }).nth(1).click()
  await field('销售数量').fill('3')
  await tap('确定')
  await expect.element(basketPanel.getByText('合计')).toHaveTextContent('合计：￥30.96')
  await basketPanel.getByRole('button', { name: '选好了' }).click()

  await expect.poll(() => answers).toHaveLength(1)
  const dates = { omExpectedtime: '2026-12-01', omProductExpectedTime: '2026-12-24' }
  expect(answers[0]).toMatchObject([
    { omProductmodel: 'M-1001', salesUnitQuantity: 1, salesTaxUnitPrice: 7.7405, omTaxSaleAmount: 7.74, ...dates },
    { omProductmodel: 'M-1001', omTaxSaleAmount: 23.22, ...dates },
  ])
  // Both lines hold the same product, so only `row_id` tells them apart; the order form uses it as
  // the key of its lines.
  expect(new Set(answers[0]!.map(line => line.row_id)).size).toBe(2)
})

test('the editor waits for the decimal places of the currency, and opens for the last product tapped', async () => {
  // Holds back the reply with the currencies, so both taps happen before the decimal places are
  // known.
  const release = app.hold('queryCurrencyList')
  const answers = await choose('vantrel', { ...order, currencyCode: 'JPY' })
  await product('M-1001').click()
  await product('M-1003').click()
  await pause()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  release()
  await expect.element(panel('ABS 塑料粒子')).toBeVisible()
  await expect.element(field('单价(含税)')).toHaveValue('17')
  await tap('确定')
  await expect.element(basket()).toHaveTextContent('1合计：￥17')

  await back()
  await message('已选产品还没有加入订单，离开后将丢失。')
  await tap('取消')
  await back()
  await tap('仍要离开')
  await expect.poll(() => answers).toEqual([undefined])
})

test('the stored currency of the order is used, and prices stay hidden from users who may not see them', async () => {
  app.backend.reply('queryViewAuth', false)
  // One decimal place for prices and amounts: the unit price becomes 7.7, and 3 × 7.7 = 23.1.
  const storedCurrency = { currencyCode: 'CNY', unitDecimal: 1, unitDecimalStr: '1', moneyDecimal: 1, moneyDecimalStr: '1' }
  const answers = await choose('quondel', order, storedCurrency)
  await product('M-1001').click()
  await field('数量').fill('3')
  await expect.element(field('备注')).toBeVisible()
  await tap('确定')
  // The anchored pattern also proves that no amount stands beside the count and the label.
  await expect.element(basket()).toHaveTextContent(/^1已选产品$/)
  await basket().click()
  await expect.element(basketPanel.getByText('3 千克')).toBeVisible()
  expect(document.body).not.toHaveTextContent(/￥|单价/)
  expect(app.backend.sent('queryCurrencyList')).toEqual([])
  await basketPanel.getByRole('button', { name: '选好了' }).click()
  // Prices are hidden only on the screen; the returned line still carries them.
  await expect.poll(() => answers[0]).toMatchObject([{ omQuantity: 3, omTaxUnitPrice: 7.7, omTaxSaleAmount: 23.1 }])

  // The stored currency of another order is ignored, and a failed request is repeated.
  app.failOnce('queryCurrencyList')
  // The stored entry is for CNY but the order is in JPY, so the currencies have to be queried this
  // time.
  await choose('quondel', { ...order, currencyCode: 'JPY' }, storedCurrency)
  await message('服务繁忙')
  await product('M-1001').click()
  await expect.element(panel('冷轧钢板')).toBeVisible()
  expect(app.backend.sent('queryCurrencyList')).toHaveLength(1)
})

test('arvelin can filter products by category, and rounds prices as the order defines', async () => {
  // Here the decimal places arrive with the order data and not from storage. With 0 places, the
  // unit price checked at the end is the whole number 191.
  const data = {
    customerCode: 'KH-001',
    factoryCode: 'F1',
    moneyDecimal: 0,
    unitDecimal: 0,
    omTaxrate: '13',
    omExpectedtime: '2026-12-01',
  }
  const answers = await choose('arvelin', { data })
  // An exact comparison, so an additional or missing query field fails the test; the later check
  // of the filtered query names only the fields that matter there.
  await expect.poll(lastQuery).toEqual({
    keyWord: '',
    itemCategorysCode: '',
    itemCategorysName: '',
    customerCode: 'KH-001',
    factoryCode: 'F1',
    hasAliasName: false,
    pageNo: 1,
    pageSize: 10,
  })
  // With an empty basket, neither finishing nor opening the basket goes ahead; each shows its own
  // message.
  await tap('选好了')
  await message('请选择产品')
  await basket().click()
  await message('暂无已选产品')

  await page.getByRole('searchbox').fill('支架')
  await tap('筛选')
  await field('物料分类').click()
  await choice('成品').click()
  await tap('确定')
  await expect
    .poll(lastQuery)
    .toMatchObject({ keyWord: '支架', itemCategorysCode: 'GOODS', itemCategorysName: '成品', pageNo: 1 })
  await product('M-3002').click()
  await tap('确定')
  await tap('选好了')
  await expect.poll(() => answers[0]).toMatchObject([{ omProductmodel: 'M-3002', omQuantity: 1, omTaxUnitPrice: 191 }])
})
