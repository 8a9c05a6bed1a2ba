/*
 * Answers the signage boards and the wage list. The entries of `figures` become handlers under
 * "appIntegratedSignage/", each with a generator seeded by the whole query, while the inventory is
 * summed from the stock of the factory. The wage list combines the people of the factory with
 * fixed work steps, filters by account, and adds up totals before cutting out a page. All of these
 * replies pass through `answerOf`; the list of modules to show is returned directly.
 */
import type { PeriodQuery } from '@/business/boards/period'
import type { WageQuery } from '@/pages/arvelin/boards/service'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { materials } from '../../warehouse/materials'
import type { Stock } from '../../warehouse/stock'
import { answerOf, figuresOf, stockedQuantity } from './figures'

type Figure = ReturnType<typeof figuresOf>

const modules = [
  'inventory',
  'salesStatisticsTotal',
  'salesStatistics',
  'workOrderSchedule',
  'noOrderSaleOrderSchedule',
  'outsourceWork',
]
/**
 * Anything that is not raw material counts as a product. The list is built once when the module
 * loads and keeps the sequence of `materials`.
 */
const products = materials.filter(({ category }) => !category.startsWith('RAW')).map(({ modelName }) => modelName)
const steps = ['冲压', '数控车削', '装配', '包装']

const stockFigures = (stock: Stock) => ({
  inventoryQuantity: stockedQuantity(stock),
  rawMaterialInventoryQuantity: stockedQuantity(stock, 'RAW'),
  semiFinishedProductInventoryQuantity: stockedQuantity(stock, 'PART'),
  finishedProductInventoryQuantity: stockedQuantity(stock, 'GOODS'),
})

/** Sales by product, best-selling first. */
const salesByProduct = (figure: Figure, field: 'num' | 'money', most: number) =>
  products
    .map(productName => ({ productName, [field]: 100 + figure(productName + field, most) }))
    .sort((a, b) => Number(b[field]) - Number(a[field]))

function schedule(figure: Figure, totalField: string, finishedField: string) {
  // At least 20, so the finish rate can be divided by it.
  const count = 20 + figure(totalField, 300)
  // The factor lies between 0.4 and 1, which keeps the finished count within the total: 200 × 0.75
  // = 150 gives "75.0".
  const finishedCount = Math.round(count * (0.4 + figure(finishedField, 0.6, 2)))
  // Takes the first four products before amounts exist, so the selection is fixed and only their
  // sequence depends on the figures. They are not the four largest of all products.
  const reportedProducts = products
    .slice(0, 4)
    .map(productName => ({ productName, amount: 50 + figure(productName + totalField, 8000) }))
  reportedProducts.sort((a, b) => b.amount - a.amount)
  return {
    finishRate: ((100 * finishedCount) / count).toFixed(1),
    [totalField]: count,
    [finishedField]: finishedCount,
    productReportAmountVos: reportedProducts,
  }
}

const figures: Record<string, (figure: Figure) => object> = {
  countSalesStatisticsTotalInfo: figure => ({
    num: 10_000 + figure('num', 90_000),
    numYearBasis: (figure('num basis', 60, 1) - 20).toFixed(1),
    money: 400_000 + figure('money', 5_000_000, 2),
    moneyYearBasis: (figure('money basis', 60, 1) - 20).toFixed(1),
  }),
  // The field name is part of the hash, so the ranking by number and the ranking by money can
  // differ.
  countSalesStatisticsNumInfo: figure => salesByProduct(figure, 'num', 20_000),
  countSalesStatisticsMoneyInfo: figure => salesByProduct(figure, 'money', 900_000),
  countWorkOrderSchedule: figure => schedule(figure, 'orderNum', 'finishOrderNum'),
  countNoOrderSaleOrderSchedule: figure => schedule(figure, 'productNum', 'finishNum'),
  appCountOutsourceWork: figure => {
    // Both totals are needed first because they serve as upper limits below: with 40 orders,
    // `finishOrderNum` is at most 40, and no more pieces are received than were outsourced.
    const [orderNum, outsourceNum] = [10 + figure('orders', 60), 1000 + figure('pieces', 20_000)]
    return {
      orderNum,
      finishOrderNum: figure('finished', orderNum),
      outsourceNum,
      receiveNum: figure('received', outsourceNum),
    }
  },
}

/** Management boards of arvelin. */
export const signage: Trade = ({ people, stock }) => ({
  'config/queryByConfigInfo': () => ({ appIntegratedSignageInfos: { showModules: modules } }),
  'appIntegratedSignage/appCountInventory': ({ fetchYear }: PeriodQuery) => answerOf(fetchYear, stockFigures(stock)),
  ...Object.fromEntries(
    Object.entries(figures).map(([path, answer]) => [
      `appIntegratedSignage/${path}`,
      (query: PeriodQuery) => answerOf(query.fetchYear, answer(figuresOf(query))),
    ]),
  ),
  'kzrWmWorkOrderOperateRecord/queryWageListByDate'({ dateStart, dateEnd, repWorkAccountList, ...page }: WageQuery) {
    // Only the dates form the seed. Selecting other accounts or turning the page leaves the
    // figures of a person unchanged.
    const figure = figuresOf({ dateStart, dateEnd })
    const rows = people.flatMap(({ account, realName }) =>
      steps.map(processName => {
        // Account and step together name the figure, so each pair gets its own count. The wage is
        // 1.25 per piece: 400 pieces earn 500.
        const calculateNum = 20 + figure(account + processName, 2000)
        return { repWorkName: realName, repWorkAccount: account, processName, calculateNum, wage: calculateNum * 1.25 }
      }),
    )
    // An empty list of accounts selects everybody.
    const matchingRows = rows.filter(
      ({ repWorkAccount }) => !repWorkAccountList.length || repWorkAccountList.includes(repWorkAccount),
    )
    // Adds up all matching rows rather than the page, so the totals stay the same while paging.
    const total = (field: 'calculateNum' | 'wage') => matchingRows.reduce((sum, row) => sum + row[field], 0)
    // The set counts people instead of rows: two selected accounts have eight rows but a total of
    // 2.
    return answerOf(dateStart.slice(0, 4), {
      repWorkAccountTotal: new Set(matchingRows.map(({ repWorkAccount }) => repWorkAccount)).size,
      calculateNumTotal: total('calculateNum'),
      wageTotal: total('wage'),
      wageList: pageOf(matchingRows, page),
    })
  },
})
