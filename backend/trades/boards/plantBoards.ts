/*
 * Answers the stock, quality, production and sales boards of a plant with figures derived from the
 * query. `partsOf` creates named values with their sum, and `ranking`, `stockShares` and
 * `salesShares` shape them into charts. Handlers that show a total call the same helpers as the
 * matching chart, so both agree for equal queries. The replies for quality and sales go through
 * `answerOf` with the year in which the range starts; those for stock do not depend on it.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { answerOf, figuresOf } from './figures'

type StockQuery = { storageType: string; dateType?: string }
type DayRange = { startDate: string; endDate: string }
type WorkshopQuery = DayRange & { workshopCode: string }

/**
 * Expects text that begins with a four-digit year. A range across New Year counts towards the year
 * of its first day.
 */
const yearOf = ({ startDate }: DayRange) => startDate.slice(0, 4)

/**
 * The keys are the values of `storageType`. Handlers look them up without a fallback, so a query
 * must contain one of them.
 */
const stockParts: Record<string, string[]> = {
  1: ['钢材', '铝材', '电子元器件', '包装材料和辅助材料', '化工原料'],
  2: ['机加工件', '焊接组件', '电路板组件'],
  3: ['伺服电机', '控制柜', '减速机', '传感器'],
}
const products = ['伺服电机 750W 带制动器 IP65 防护等级出口型', '控制柜', '减速机', '传感器']
const steps = ['数控车削', '焊接', '表面喷涂', '总装']
const defects = ['尺寸超差', '表面划伤', '漏焊', '色差']
const customers = ['华东精密机械有限公司', '宁波港通', '苏州长风电子', '天津北方重工', '成都西部仪器']
/**
 * Keyed by `dateType`, which the turnover query must therefore contain.
 */
const periodNames: Record<string, string[]> = {
  month: Array.from({ length: 12 }, (_, at) => `${at + 1}月`),
  season: ['1季度', '2季度', '3季度', '4季度'],
  year: ['2023年', '2024年', '2025年', '2026年'],
}

/** Returns a function that generates percentages for a query. */
function ratesOf(query: object) {
  const figure = figuresOf(query)
  // The figure covers the width of the range and is then moved by `least`: -15 to 25 asks for 0 to
  // 40 and subtracts 15. Rounding again after the addition removes floating-point remainders.
  return (name: string, least: number, most = 100) => Number((least + figure(name, most - least, 1)).toFixed(1))
}

/** A figure for each name, and the sum of all figures. */
function partsOf(query: object, names: string[], most: number) {
  const figure = figuresOf(query)
  // The values are whole numbers, so the sum is exact. The name is part of the hash, which gives
  // each entry a value of its own.
  const listValue = names.map(name => ({ name, value: figure(`${name}占比`, most) }))
  return { sum: listValue.reduce((sum, { value }) => sum + value, 0), listValue }
}

/** Defects by name, most frequent first. */
function ranking(query: object, names: string[], field: string) {
  const { sum, listValue } = partsOf(query, names, 60)
  // Shares are taken of the sum over all names: 30, 10 and 60 become 60.0%, 30.0% and 10.0%. If
  // each value is zero, the divisor 1 yields "0.0%" instead of NaN.
  const shares = [...listValue].sort((a, b) => b.value - a.value)
  return shares.map(({ name, value }) => ({
    [field]: name,
    amount: value,
    amountRate: `${((100 * value) / (sum || 1)).toFixed(1)}%`,
  }))
}

const stockShares = (most: number) => (query: StockQuery) => {
  // `most` goes into the seed because the names are the same for money and quantity. Without it
  // both charts would show the same proportions.
  const { sum, listValue } = partsOf({ ...query, most }, stockParts[query.storageType], most)
  return { storageSumMoney: sum, listValue }
}
const amounts = stockShares(2_000_000)
/**
 * The total of the quantities is also called `storageSumMoney`, which is why `storageInfo` reads
 * its `storageSumNum` from that field.
 */
const quantities = stockShares(9000)

const salesShares = (names: string[], most: number) => (query: DayRange) => {
  const { sum, listValue } = partsOf(query, names, most)
  // Sorting in place is harmless here, since `partsOf` builds a new array on each call.
  listValue.sort((one, other) => other.value - one.value)
  return answerOf(yearOf(query), { saleMoney: sum, listValue })
}

/** The boards of a plant: stock, quality, production, sales. */
export const plantBoards: Trade = ({ newId }) => {
  // Created once per factory, outside the handlers, so that the ids from the workshop list are
  // still known when a quality query sends one back.
  const workshops = ['机加工车间', '装配车间', '表面处理车间'].map(name => ({ id: newId('workshop'), name }))

  return {
    'storageApp/storageInfo': (query: StockQuery) => {
      const figure = figuresOf(query)
      return {
        storageSumMoney: amounts(query).storageSumMoney,
        putDayMoney: figure('in', 90_000, 2),
        outDayMoney: figure('out', 90_000, 2),
        storageSumNum: quantities(query).storageSumMoney,
        putDayNum: figure('received', 900),
        outDayNum: figure('issued', 900),
      }
    },
    'storageApp/storageMoneyRate': amounts,
    'storageApp/getStorageNumRate': quantities,
    'storageApp/turnoverRate': (query: StockQuery) => {
      const figure = figuresOf(query)
      // Turnover runs from "0.20" to "3.20", as text with two decimals.
      return periodNames[query.dateType!].map(name => ({ name, value: (0.2 + figure(`${name}周转`, 3, 2)).toFixed(2) }))
    },

    'product/workshop/list': () => workshops,
    'qualityApp/produce': (query: WorkshopQuery) => {
      // An empty code means no particular workshop and passes. An unknown one is refused before
      // any figures are generated.
      if (query.workshopCode && !workshops.some(({ id }) => id === query.workshopCode)) return refuse(400, '车间不存在')
      const figure = figuresOf(query)
      const rate = ratesOf(query)
      return answerOf(yearOf(query), {
        passRate: rate('passed', 90),
        checkCompletionRate: rate('done', 80),
        unqualifiedNumTotal: figure('rejected', 300),
        badProductVOList: ranking(query, products, 'itemName'),
        badProcessVOList: ranking(query, steps, 'processName'),
        defectVOList: ranking(query, defects, 'defectsName'),
      })
    },
    'qualityApp/purchase': (query: DayRange) => {
      const figure = figuresOf(query)
      const rate = ratesOf(query)
      return answerOf(yearOf(query), {
        passRate: rate('passed', 90),
        purchaseCompletionRate: rate('done', 80),
        unQualifiedTotal: figure('rejected', 300),
        badItemVOList: ranking(query, stockParts[1], 'itemName'),
      })
    },

    'saleApp/saleCondition': (query: DayRange) => {
      // `saleMoney` below uses the same names and limit as `saleMoneyTop5`, so the card and the
      // chart show the same total for a range. Changing one requires changing the other.
      const figure = figuresOf(query)
      const rate = ratesOf(query)
      return answerOf(yearOf(query), {
        saleMoney: partsOf(query, customers, 900_000).sum,
        monthOnMonth: rate('year', -15, 25),
        monthCircleMonth: rate('last', -15, 15),
        saleOrderDelayRate: rate('done', 70),
        orderDelayTotal: figure('delayed', 40),
      })
    },
    'saleApp/saleMoneyTop5': salesShares(customers, 900_000),
    'saleApp/saleNumTop5': salesShares(products, 3000),
    'saleApp/saleChannel': salesShares(['直销', '经销商', '电商平台', '外贸'], 600),
  }
}
