/*
 * Answers the queries of the management report. Each entry of `reports` computes one reply from a
 * figure generator, and the export turns the entries into handlers under "comprehensive/", seeding
 * the generator with the whole query and passing the result through `answerOf`. The material
 * quantities take another path: they are summed from the stock of the factory.
 */
import type { PeriodQuery } from '@/business/boards/period'
import type { Trade } from '../../factory'
import type { Stock } from '../../warehouse/stock'
import { answerOf, figuresOf, stockedQuantity } from './figures'

type Figure = ReturnType<typeof figuresOf>

/**
 * Gives text from "-20.0" to "40.0". Called with the name of an amount, it uses the same hash, so
 * both move together: a fraction of about 0.5 makes 4,000,000 of 8,000,000 and "10.0" here.
 */
const change = (figure: Figure, name: string) => (figure(name, 60, 1) - 20).toFixed(1)

const stockFigures = (stock: Stock) => ({
  stockQuantity: stockedQuantity(stock),
  rawMaterialQuantity: stockedQuantity(stock, 'RAW'),
  semiMaterialQuantity: stockedQuantity(stock, 'PART'),
  finishedMaterialQuantity: stockedQuantity(stock, 'GOODS'),
})

/** Figures of the management report of kelvarn, by path. */
const reports: Record<string, (figure: Figure, query: PeriodQuery) => object> = {
  // The sequence of the fields matters: for 2022 `answerOf` keeps the first four, up to
  // `salesReachRateIncrement`.
  postSalesMoney: figure => ({
    salesAmount: figure('sales', 8_000_000, 2),
    salesIncrement: change(figure, 'sales'),
    salesReachRate: figure('reach', 130, 1),
    salesReachRateIncrement: change(figure, 'reach'),
    deliverAmount: figure('deliver', 6_000_000, 2),
    deliverIncrement: change(figure, 'deliver'),
    collectionAmount: figure('collection', 5_000_000, 2),
    collectionIncrement: change(figure, 'collection'),
  }),
  postSalesNum: figure => ({
    salesNum: 1000 + figure('sold', 40_000),
    salesNumIncrement: change(figure, 'sold'),
    deliverNum: 1000 + figure('delivered', 36_000),
    deliverNumIncrement: change(figure, 'delivered'),
  }),
  // The upper limit shrinks with the position, from 16,000 to 8,000, about 5,333 and 4,000, so the
  // first channels tend to be the largest.
  postChannelSalesRate: figure =>
    ['内销', '外贸渠道', '电商OEM', '其它'].map((productTypeName, at) => ({
      productTypeName,
      saleNum: String(100 + figure(productTypeName, 16_000 / (at + 1))),
    })),
  queryPaymentStatistics: figure => {
    const [paidAmount, unPaidAmount] = [figure('paid', 3_000_000, 2), figure('unpaid', 1_000_000, 2)]
    // Share of the paid amount in paid plus unpaid: 1,500,000 and 500,000 give "75.0".
    const paymentRate = ((100 * paidAmount) / (paidAmount + unPaidAmount)).toFixed(1)
    return { paymentRate, compared: change(figure, 'paid'), paidAmount, unPaidAmount }
  },
  postProductRate: figure => {
    // The minimum of 20 orders keeps the division for `completedRate` away from zero.
    const orderNoNum = 20 + figure('orders', 300)
    // The factor lies between 0.5 and 1, so no more orders are completed than exist: 100 × 0.8 =
    // 80 gives "80.0".
    const completedNum = Math.round(orderNoNum * (0.5 + figure('completed', 0.5, 2)))
    return { orderNoNum, completedNum, completedRate: ((100 * completedNum) / orderNoNum).toFixed(1) }
  },
  getProductTrend: (figure, { fetchYear }) => {
    const now = new Date()
    // The current year ends with the current month, and `getMonth` counts from zero, hence the
    // added 1. Any other year gets twelve months.
    const months = Number(fetchYear) === now.getFullYear() ? now.getMonth() + 1 : 12
    const name = Array.from({ length: months }, (_, at) => `${at + 1}月`)
    return { name, valueMoney: name.map(month => 800_000 + figure(`${month}的产值合计`, 2_400_000)) }
  },
}

export const comprehensive: Trade = ({ stock }) => ({
  'comprehensive/queryMaterialQuantity': ({ fetchYear }: PeriodQuery) => answerOf(fetchYear, stockFigures(stock)),
  ...Object.fromEntries(
    Object.entries(reports).map(([path, report]) => [
      `comprehensive/${path}`,
      (query: PeriodQuery) => answerOf(query.fetchYear, report(figuresOf(query), query)),
    ]),
  ),
})
