import type { PeriodQuery } from '@/business/boards/period'
import type { WageQuery } from '@/pages/_arvelin/kzrcrp/service'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { materials } from '../../warehouse/materials'
import type { Stock } from '../../warehouse/stock'
import { answerOf, figuresOf, lying } from './figures'

type Figure = ReturnType<typeof figuresOf>

const modules = [
  'inventory',
  'salesStatisticsTotal',
  'salesStatistics',
  'workOrderSchedule',
  'noOrderSaleOrderSchedule',
  'outsourceWork',
]
const products = materials.filter(({ category }) => !category.startsWith('RAW')).map(({ modelName }) => modelName)
const steps = ['冲压', '数控车削', '装配', '包装']

const inStock = (stock: Stock) => ({
  inventoryQuantity: lying(stock),
  rawMaterialInventoryQuantity: lying(stock, 'RAW'),
  semiFinishedProductInventoryQuantity: lying(stock, 'PART'),
  finishedProductInventoryQuantity: lying(stock, 'GOODS'),
})

/** What sold best stands first. */
const sold = (figure: Figure, field: 'num' | 'money', most: number) =>
  products
    .map(productName => ({ productName, [field]: 100 + figure(productName + field, most) }))
    .sort((a, b) => Number(b[field]) - Number(a[field]))

function schedule(figure: Figure, all: string, finished: string) {
  const count = 20 + figure(all, 300)
  const done = Math.round(count * (0.4 + figure(finished, 0.6, 2)))
  const made = products.slice(0, 4).map(productName => ({ productName, amount: 50 + figure(productName + all, 8000) }))
  made.sort((a, b) => b.amount - a.amount)
  return { finishRate: ((100 * done) / count).toFixed(1), [all]: count, [finished]: done, productReportAmountVos: made }
}

const figures: Record<string, (figure: Figure) => object> = {
  countSalesStatisticsTotalInfo: figure => ({
    num: 10_000 + figure('num', 90_000),
    numYearBasis: (figure('num basis', 60, 1) - 20).toFixed(1),
    money: 400_000 + figure('money', 5_000_000, 2),
    moneyYearBasis: (figure('money basis', 60, 1) - 20).toFixed(1),
  }),
  countSalesStatisticsNumInfo: figure => sold(figure, 'num', 20_000),
  countSalesStatisticsMoneyInfo: figure => sold(figure, 'money', 900_000),
  countWorkOrderSchedule: figure => schedule(figure, 'orderNum', 'finishOrderNum'),
  countNoOrderSaleOrderSchedule: figure => schedule(figure, 'productNum', 'finishNum'),
  appCountOutsourceWork: figure => {
    const [orderNum, outsourceNum] = [10 + figure('orders', 60), 1000 + figure('pieces', 20_000)]
    return {
      orderNum,
      finishOrderNum: figure('finished', orderNum),
      outsourceNum,
      receiveNum: figure('received', outsourceNum),
    }
  },
}

/** The boards of arvelin's managers. */
export const signage: Trade = ({ people, stock }) => ({
  'config/queryByConfigInfo': () => ({ appIntegratedSignageInfos: { showModules: modules } }),
  'appIntegratedSignage/appCountInventory': ({ fetchYear }: PeriodQuery) => answerOf(fetchYear, inStock(stock)),
  ...Object.fromEntries(
    Object.entries(figures).map(([path, answer]) => [
      `appIntegratedSignage/${path}`,
      (query: PeriodQuery) => answerOf(query.fetchYear, answer(figuresOf(query))),
    ]),
  ),
  'kzrWmWorkOrderOperateRecord/queryWageListByDate'({ dateStart, dateEnd, repWorkAccountList, ...page }: WageQuery) {
    const figure = figuresOf({ dateStart, dateEnd })
    const rows = people.flatMap(({ account, realName }) =>
      steps.map(processName => {
        const calculateNum = 20 + figure(account + processName, 2000)
        return { repWorkName: realName, repWorkAccount: account, processName, calculateNum, wage: calculateNum * 1.25 }
      }),
    )
    const wanted = rows.filter(({ repWorkAccount }) => !repWorkAccountList.length || repWorkAccountList.includes(repWorkAccount))
    const total = (field: 'calculateNum' | 'wage') => wanted.reduce((sum, row) => sum + row[field], 0)
    return answerOf(dateStart.slice(0, 4), {
      repWorkAccountTotal: new Set(wanted.map(({ repWorkAccount }) => repWorkAccount)).size,
      calculateNumTotal: total('calculateNum'),
      wageTotal: total('wage'),
      wageList: pageOf(wanted, page),
    })
  },
})
