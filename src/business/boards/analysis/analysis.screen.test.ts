/*
 * Drives the analysis pages in a browser against a simulated backend, and checks both what they
 * show and what they request. Replies are set before the step that fetches them, and `lastRequest`
 * then tells which month and industry a page asked for. Requests that follow a tap are mostly
 * polled, because a heading may be visible before the request has gone out. Replies that are held
 * back and released later reproduce answers that arrive late or out of order.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, message, pause, tap } from '@/testing/phone'

const app = useApp()

const standard = '/pages/vqlanay/intelligenceAnalysis/'
const expectHeading = (name: string) => expect.element(page.getByRole('heading', { name, level: 1 })).toBeVisible()
const expectGone = (text: string | RegExp) => expect.element(page.getByText(text)).not.toBeInTheDocument()
const expectChart = (name: string) => expect.element(page.getByRole('img', { name }))
const tapTab = (name: string) => page.getByRole('tab', { name }).click()
/**
 * Undefined as long as no such request was sent, so a poll simply goes on.
 */
const lastRequest = (ending: string) => app.backend.sent(ending).pop()

/**
 * The patterns match only the start of a button's name, since the value and its unit follow. The
 * first entry must stay first: it is the only one tested for `vantrel`.
 */
const figureLists: [figure: RegExp, list: string, endpoint: string, extraFields: object][] = [
  [/^未回款金额/, '未回款订单', 'queryUnReturnAmountList', {}],
  [/^库存预警/, '呆滞库存数量', 'queryStockDullNumRate', { itemName: '', stockSortType: '1' }],
  [/^未到货数量/, '未到货订单', 'queryPurchaseUnArriveList', {}],
  [/^逾期计划/, '生产逾期率清单', 'queryProducePlanOverdueList', {}],
  [/^来料不合格数/, '来料质量', 'queryQualityIncomingDetailList', {}],
  [/^超期未收金额/, '超期未收金额', 'queryFinanceOverdueUnpaidDetail', { customName: '' }],
]

test.each([
  ['standard', `${standard}index?industry=2000`, '2000', figureLists],
  ['vantrel', '/pages/vantrel/kzridap/dataAnalysis/index', '1200', figureLists.slice(0, 1)],
] as const)('the home page of %s opens the list behind each figure', async (account, address, industryCode, figures) => {
  await app.open(address, account)
  await tap('上一月')
  await expect.element(button(/^未回款金额/)).toBeVisible()
  const now = new Date()
  // In January the month is -1, which `Date` turns into December of the year before. As no day is
  // given, it is the 1st, so a test run on the 31st does not slip into another month.
  const month = new Date(now.getFullYear(), now.getMonth() - 1)
  const monthQuery = { year: String(month.getFullYear()), month: String(month.getMonth() + 1), industryCode }
  expect(lastRequest('queryHomeData')).toEqual(monthQuery)

  for (const [figure, list, endpoint, extraFields] of figures) {
    await tap(figure)
    await expectHeading(list)
    // The lists may send more fields than these, so only the expected ones are compared.
    await expect.poll(() => lastRequest(endpoint)).toMatchObject({ ...monthQuery, ...extraFields })
    await back()
    await expectHeading('智能分析')
  }
  await tap('详情')
  await expectHeading('销售分析')
  await expect.poll(() => lastRequest('querySaleSecond')).toEqual(monthQuery)
})

test('a domain without figures has no card, and a month without any says so', async () => {
  // A domain can lack figures in several ways: null, an empty list, an empty object or, like
  // quality and finance here, no field at all.
  const emptyDomains = { saleDomain: null, stockDomain: [], purchaseDomain: {}, produceDomain: null }
  app.backend.reply('queryHomeData', emptyDomains)
  await app.open(`${standard}index`)
  await message('暂无数据')
  await expectGone('详情')

  app.backend.reply('queryHomeData', {
    ...emptyDomains,
    qualityDomain: { passRate: '98.500000001%', unqualifiedNum: '1234567.500000', monthCircleMonth: '-2.5%' },
    financeDomain: { receiveAmount: '12000.50', monthCircleMonth: '0' },
  })
  await tap('上一月')
  await message('12,000.50 元')
  await message('98.5 %')
  await message('-2.5%')
  await message('0%')
  await expect.element(button(/^来料不合格数/)).toHaveTextContent('1,234,567.5 件')
  // The finance reply has no overdue amount. Its card still appears, with 0 for the missing
  // figure.
  await expect.element(button(/^超期未收金额/)).toHaveTextContent('0 元')
  // One for each domain that has figures: quality and finance.
  expect(page.getByRole('button', { name: /^详情/ }).elements()).toHaveLength(2)
  await expectGone('暂无数据')
})

test('amounts of one month are never shown under another month', async () => {
  const months: Record<string, unknown> = {
    5: { financeReceiveList: [{ customName: '五月客户', amount: '1234567' }], financePaymentList: null },
    4: { financeReceiveList: [{ customName: '四月客户', amount: 5 }] },
    3: refuse(500, '服务繁忙'),
  }
  // The function looks up the month at each request, so the later change of `months[3]` takes
  // effect on the retry.
  app.backend.reply('queryFinanceSecond', ({ body }: { body: unknown }) => months[(body as { month: string }).month])
  await app.open(`${standard}financialAnalysis?industryCode="1000"&pickDate="2024-05"`)
  await message('2024年05月')
  await message('五月客户')
  await message('1,234,567 元')
  // The quotes in the address are dropped, and `2024-05` is sent as year "2024" and month "5". The
  // single entry also shows that opening the page sends one request only.
  expect(app.backend.sent('queryFinanceSecond')).toEqual([{ year: '2024', month: '5', industryCode: '1000' }])

  // Reloading the same month fails: the old data stays in sight.
  app.failOnce('queryFinanceSecond')
  await tapTab('时间')
  await message('服务繁忙')
  await message('五月客户')
  // The failed reload repeated the first request exactly, so the set of bodies keeps one entry.
  expect(new Set(app.backend.sent('queryFinanceSecond').map(body => JSON.stringify(body)))).toHaveProperty('size', 1)

  // April's answer is held until the page has moved on to March. March has failed by then, and the
  // late success must not take its place.
  const releaseApril = app.hold('queryFinanceSecond', '"month":"4"')
  await tap('上一月')
  await expectGone('五月客户')
  await message('加载中')
  await tap('上一月')
  await message('加载失败')
  releaseApril()
  // Gives the late answer time to appear. Without the pause the next check could pass before the
  // page had handled it.
  await pause()
  await expectGone('四月客户')
  months[3] = { financeReceiveList: [{ customName: '三月客户' }] }
  await tap('重试')
  await message('三月客户')
})

test('amounts can be ordered by due date, and open the details of their customer or supplier', async () => {
  // As sent, the amounts read 321. By due date, 3 May comes before 20 May and the row without a
  // date goes last, which gives 123.
  const rows = [{ amount: 3 }, { amount: 2, dueDate: '2024-05-20' }, { amount: 1, dueDate: '2024-05-03' }]
  // The amount becomes part of the name, so `supplierName2` identifies its row and
  // `displayedAmounts` can read the order from the digits.
  const withNames = (name: string) => rows.map(row => ({ ...row, [name]: `${name}${row.amount}` }))
  app.backend.reply('queryFinanceSecond', {
    financeReceiveList: withNames('customName'),
    financePaymentList: withNames('supplierName'),
  })
  await app.open(`${standard}financialAnalysis?industryCode=1000&pickDate=2024-05`)
  const displayedAmounts = () =>
    page
      .getByRole('button', { name: /^supplierName/ })
      .elements()
      .map(({ textContent }) => /Name(\d)/.exec(textContent)![1])
      .join('')
  await expect.poll(displayedAmounts).toBe('321')
  await tapTab('时间')
  await expect.poll(displayedAmounts).toBe('123')

  for (const [name, endpoint] of [
    ['supplierName', 'queryFinancePaymentDetail'],
    ['customName', 'queryFinanceReceiveDetail'],
  ]) {
    await tap(new RegExp(`^${name}1`))
    await expect.poll(() => lastRequest(endpoint)).toMatchObject({ year: '2024', month: '5', [name]: `${name}1` })
    // The request must name either the customer or the supplier, without an empty field for the
    // other.
    expect(Object.keys(lastRequest(endpoint) as object).filter(field => field.endsWith('Name'))).toEqual([name])
    await back()
    await expectHeading('财务分析')
  }
})

test('a chart shows data that arrived while another page covered it', async () => {
  const debtReply = (amount: number) => ({ financeReceiveList: [{ customName: '客户甲', amount }] })
  app.backend.reply('queryFinanceSecond', debtReply(110_000))
  await app.open(`${standard}financialAnalysis?industryCode=1000&pickDate=2024-05`)
  // The chart counts in units of 10,000: 110,000 is drawn as 11, and 990,000 below as 99.
  await expectChart('收付概况').toHaveTextContent(/应付11/)
  // The tab starts a reload, but its answer is released only when the details cover the page. The
  // chart thus gets its new data while it is hidden.
  const releaseReply = app.hold('queryFinanceSecond')
  app.backend.reply('queryFinanceSecond', debtReply(990_000))
  await tapTab('时间')
  await tap(/^客户甲/)
  await expectHeading('应收金额')
  releaseReply()
  await pause()
  await back()
  await message('990,000 元')
  await expectChart('收付概况').toHaveTextContent(/应付99/)
})

test('the sales of a month are drawn, on the map too', async () => {
  // The values differ, so each label reveals its field: 12,000 and 25,000 are drawn as 1.2 and
  // 2.5, the returned 36,000 as 3.6. The numbers 31 and 42 tell sales from deliveries.
  app.backend.reply('querySaleSecond', {
    saleDomain: {
      unSendNum: 7,
      saleAmountOrNumList: [
        { year: '2023', month: '12', saleAmount: 12_000, saleNum: 31, sendNum: 41 },
        { year: '2024', month: '1', saleAmount: 25_000, returnedAmount: '36000', saleNum: 32, sendNum: 42 },
      ],
    },
    saleAddressRateList: [
      { address: '', saleAmount: 99, saleRate: 90 },
      { address: '四川省', saleAmount: '1200.000000', saleRate: '33.333333333%' },
    ],
    saleCustomRateList: Array.from({ length: 300 }, (_, at) => ({ customName: `客户${at}`, saleAmount: 1, saleRate: 0.3 })),
  })
  await app.open(`${standard}salesAnalysis?industryCode=1000&pickDate=2024-01`)
  await expectChart('金额趋势（万元）').toHaveTextContent(/23-12.*24-01.*1\.2.*2\.5/)
  await tapTab('回款金额')
  await expectChart('金额趋势（万元）').toHaveTextContent('3.6')
  await expectChart('单数趋势').toHaveTextContent('31')
  await tapTab('发货单数')
  await expectChart('单数趋势').toHaveTextContent('42')

  // Counting starts at 0, so seven of the 300 customers are named, and 其他 stands for the other
  // 293.
  await expectChart('客户占比').toHaveTextContent(/客户6其他$/)

  const map = page.getByRole('img', { name: '各地区销售' })
  // The reply says 四川省, the map 四川: the amount must find its region although the names differ.
  // `force` skips the check that the label itself would receive the click.
  await map.getByText('四川').click({ force: true })
  await message('四川-销售数量：1,200')
  await message('占比 33.33%')

  await tap(/^未发货数量/)
  await expect.poll(() => lastRequest('queryUnSendNumList')).toMatchObject({ year: '2024', month: '1', industryCode: '1000' })

  // The phone is turned while another page covers the map. Afterwards the whole country is still visible.
  await page.viewport(640, 360)
  await back()
  const svg = () => map.element().querySelector('svg')!
  // The upright screen is only 360 wide, so a width above 500 proves that the map has adapted.
  // Measuring earlier would give the old size.
  await expect.poll(() => svg().clientWidth).toBeGreaterThan(500)
  const [{ top, bottom }, ...regions] = [svg(), ...svg().querySelectorAll('path')].map(part => part.getBoundingClientRect())
  // The outermost regions may exceed the drawing by less than 2 pixels, which leaves room for
  // borders and rounding.
  expect(Math.min(...regions.map(region => region.top))).toBeGreaterThan(top - 2)
  expect(Math.max(...regions.map(region => region.bottom))).toBeLessThan(bottom + 2)
  // Restores the upright screen for the tests that follow.
  await page.viewport(360, 640)
})

test('the quality leads to the defects of a product', async () => {
  // One product comes twice and one row has no name. The product must still lead to its defects.
  app.backend.reply('queryQualityProductDetailList', [{ itemName: '驱动轴' }, { itemName: '驱动轴' }, {}])
  await app.open(`${standard}qualityAnalysis?industryCode=1000&pickDate=2024-05`)
  await tap('驱动轴')
  await expectHeading('驱动轴')
  const productQuery = { year: '2024', month: '5', industryCode: '1000', itemName: '驱动轴' }
  await expect.poll(() => lastRequest('queryQualityProductDefectList')).toEqual(productQuery)
  await back()
  await tap('过程质量')
  await expect.poll(() => lastRequest('queryQualityProcessDetailList')).toMatchObject({ month: '5' })
})
