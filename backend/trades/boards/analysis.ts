/*
 * Produces the figures of the analysis screens for a month. `figuresOfDomain` derives each value
 * from the month and the figure's name, and `domainIn` adds the comparison with the month before.
 * The detail queries take their totals from `domainIn` and split them with `partsOf`, so shares
 * and home screen rest on the same numbers.
 */
import type { Trade } from '../../factory'
import { answerOf, customers, figuresOf, monthsTo, suppliers, type Month } from './figures'

const products = ['减速机壳体', '驱动轴', '控制柜总成', '变频控制柜', '输送线支架', '密封圈']
const groups = ['华东销售部', '华南销售部', '海外销售部']
const people = ['张伟', '王芳', '李娜', '刘强', '陈静', '杨洋', '赵磊']
const regions = ['江苏省', '浙江省', '上海市', '广东省', '山东省', '湖北省', '四川省', '内蒙古自治区']

/** Largest possible value of each figure, by domain. */
const domains = {
  saleDomain: { saleAmount: 9e6, returnedAmount: 7e6, unReturnedAmount: 2e6, saleNum: 400, sendNum: 350, unSendNum: 5000 },
  stockDomain: { stockAmount: 2e7, stockWarningNum: 40 },
  purchaseDomain: { purchaseAmount: 5e6, unReceiveNum: 20_000 },
  produceDomain: { produceNum: 60_000, produceOverdueNum: 30 },
  qualityDomain: { passRate: 100, unqualifiedNum: 900 },
  financeDomain: { receiveAmount: 8e6, overdueUnpaidAmount: 1e6, paymentAmount: 3e6 },
}

/**
 * Normalizes the month, so that '07' and 7 lead to the same figures.
 */
const figuresIn = ({ year, month }: Month) => figuresOf({ year: String(year), month: String(Number(month)) })

function figuresOfDomain<Name extends keyof typeof domains>(query: Month, domain: Name) {
  const figure = figuresIn(query)
  // 60% of the maximum is fixed and the remaining 40% is the limit given to `figure`: `saleAmount`
  // starts at 5,400,000 and varies by up to 3,600,000.
  const figures = Object.entries(domains[domain]).map(([name, most]) => [name, Math.round(most * 0.6) + figure(name, most * 0.4)])
  return Object.fromEntries(figures) as (typeof domains)[Name]
}

/**
 * Figures of a domain for a month, the same on all screens. `monthCircleMonth` compares the first figure with the previous month.
 */
function domainIn<Name extends keyof typeof domains>(query: Month, domain: Name) {
  const [previousFigures, currentFigures] = monthsTo(query, 2).map(month => figuresOfDomain(month, domain))
  // The first key of a domain is its main figure, so reordering the keys in `domains` changes what
  // is compared.
  const [previousMain, main] = [previousFigures, currentFigures].map(figures => Object.values(figures)[0] as number)
  // Percentage with one decimal: from 6,000,000 to 6,300,000 gives 5.
  return { ...currentFigures, monthCircleMonth: Math.round((main / previousMain - 1) * 1000) / 10 }
}

/** Distributes a total among the names, largest share first. */
function partsOf(query: Month, whole: number, name: string, names: string[], value = 'saleAmount') {
  const figure = figuresIn(query)
  // The added 100 keeps a share from vanishing. The total is part of the label, so the same names
  // are weighted differently for another total.
  const weights = names.map(label => figure(`${label} ${whole}`, 900) + 100)
  const all = weights.reduce((sum, weight) => sum + weight, 0)
  // Weights 100 and 300 split 8000 into 2000 and 6000, with rates 25 and 75. Weights are read by
  // index and therefore before sorting. Each part is rounded by itself, so the sum can differ
  // slightly from the total.
  return names
    .map((label, at) => ({ name: label, part: weights[at] / all }))
    .sort((a, b) => b.part - a.part)
    .map(({ name: label, part }) => ({
      [name]: label,
      [value]: Math.round(whole * part),
      saleRate: Math.round(part * 1000) / 10,
    }))
}

function debtsOf(query: Month, whole: number, name: string, names: string[]) {
  // Stays within 1 to 28, which exists in every month. A total of 100 gives the days 17, 28 and 11
  // for the first three rows.
  const day = (at: number) => String(((at * 11 + whole) % 28) + 1).padStart(2, '0')
  return partsOf(query, whole, name, names, 'amount').map((row, at) => ({
    ...row,
    dueDate: `${query.year}-${String(query.month).padStart(2, '0')}-${day(at)}`,
  }))
}

/** Analysis of a month. */
export const analysis: Trade = () => ({
  queryHomeData(query: Month) {
    const names = Object.keys(domains) as (keyof typeof domains)[]
    return answerOf(query.year, Object.fromEntries(names.map(name => [name, domainIn(query, name)])))
  },
  querySaleSecond(query: Month) {
    // Kept in a variable because the lists below divide these same totals: `saleNum` for the
    // product counts, `saleAmount` for the rest.
    const sales = domainIn(query, 'saleDomain')
    return answerOf(query.year, {
      saleDomain: {
        ...sales,
        saleAmountOrNumList: monthsTo(query).map(month => ({ ...month, ...figuresOfDomain(month, 'saleDomain') })),
      },
      saleGroupList: partsOf(query, sales.saleAmount, 'saleGroup', groups),
      salePersonList: partsOf(query, sales.saleAmount, 'salePerson', people),
      saleCountList: partsOf(query, sales.saleNum, 'itemName', products, 'saleNum'),
      saleProductRateList: partsOf(query, sales.saleAmount, 'itemName', products),
      saleCustomRateList: partsOf(query, sales.saleAmount, 'customName', customers),
      saleAddressRateList: partsOf(query, sales.saleAmount, 'address', regions),
    })
  },
  queryFinanceSecond(query: Month) {
    const { receiveAmount, overdueUnpaidAmount, paymentAmount } = domainIn(query, 'financeDomain')
    return answerOf(query.year, {
      financeReceiveList: debtsOf(query, receiveAmount, 'customName', customers),
      financeOverdueUnpaidList: debtsOf(query, overdueUnpaidAmount, 'customName', customers.slice(1)),
      financePaymentList: debtsOf(query, paymentAmount, 'supplierName', suppliers),
    })
  },
})
