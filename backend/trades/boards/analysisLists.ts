/*
 * Answers the list queries of the analysis with generated rows. `sortedRows` turns a row builder
 * into a handler: it seeds `figuresOf` with year, month and row position, builds the rows, sorts
 * them, filters them by invoice status and passes them to `answerOf`. The small builders above the
 * export supply the shared parts of a row, such as order numbers and items. The two defect
 * handlers bypass `sortedRows` and share `defectNum`, so the ranking and the trend agree for a
 * month. Nothing is stored, so equal queries give equal lists.
 */
import type { Handler, Trade } from '../../factory'
import { answerOf, customers, figuresOf, monthsTo, suppliers } from './figures'

type Row = Record<string, unknown>
/**
 * Extends `Row` so that `sortedRows` can read a sort field whose name is known only at run time.
 */
interface ListQuery extends Row {
  year?: string
  month?: string
  customName?: string
  supplierName?: string
  invoicing?: string
}
type Figure = ReturnType<typeof figuresOf>

const items = ['减速机壳体', '六角螺栓 M12×60', '驱动轴', '控制柜总成', '密封圈']
const people = ['张伟', '王芳', '李娜']
/**
 * Wraps around at the end of the list: with five items, rows 0 and 5 both get the first one.
 */
const oneOf = (names: string[], at: number) => names[at % names.length]

/**
 * The remainder by 28 keeps the day between 01 and 28, which exists in every month, February
 * included. Position 27 gives day 28, and position 28 starts again at 01.
 */
const dayOf = ({ year = '2024', month = '1' }: ListQuery, at: number) =>
  `${year}-${month.padStart(2, '0')}-${String((at % 28) + 1).padStart(2, '0')}`
/**
 * The position is padded to four digits: "XS" for March 2024 at position 0 gives "XS2024030001".
 * Within a month the position alone keeps the numbers distinct.
 */
const numberOf = (letters: string, { year = '2024', month = '1' }: ListQuery, at: number) =>
  `${letters}${year}${month.padStart(2, '0')}${String(at + 1).padStart(4, '0')}`

/**
 * Handler that returns the rows of a month. `orders` contains the field to sort by for each value of `sortField`: descending, or
 * ascending with a leading "-".
 */
const sortedRows =
  (sortField: string, orders: string[], row: (figure: Figure, at: number, query: ListQuery) => Row): Handler =>
  (query: ListQuery) => {
    // Only these two fields and the position go into the seed. Sorting or filtering differently
    // therefore shows the same rows again rather than new figures.
    const { year, month } = query
    const rows = Array.from({ length: 36 }, (_, at) => row(figuresOf({ year, month, at }), at, query))
    // Sort values count from 1, so "2" selects `orders[1]`. A missing or unknown value falls back
    // to the first order. With no orders at all the result is undefined, and the rows keep the
    // sequence in which they were built.
    const order = orders[Number(query[sortField]) - 1] ?? orders[0]
    const isAscending = order?.startsWith('-')
    // `parseFloat` stops at the percent sign, so "12.5%" is compared as 12.5 and rates sort by
    // number rather than as text.
    const valueOf = (one: Row) => parseFloat(String(one[isAscending ? order.slice(1) : order]))
    if (order) rows.sort((a, b) => (isAscending ? valueOf(a) - valueOf(b) : valueOf(b) - valueOf(a)))
    // Filtering keeps the sorted sequence. An empty value keeps all rows, while any other value
    // drops rows that have no equal `invoicing` field, so it suits only lists whose rows contain
    // one.
    return answerOf(year, query.invoicing ? rows.filter(({ invoicing }) => invoicing === query.invoicing) : rows)
  }

/** Invoice status. In odd months nothing is invoiced yet. */
const invoicing = ({ month }: ListQuery, at: number) => (Number(month) % 2 || at % 3 ? '' : '已开票')

/**
 * A customer name in the query is written into each row instead of selecting rows, so the number
 * of rows stays the same.
 */
const salesOrder = (query: ListQuery, at: number) => ({
  orderCode: numberOf('XS', query, at),
  customName: query.customName || oneOf(customers, at),
  salePerson: oneOf(people, at),
})
/**
 * The parameters are in the sequence that `sortedRows` uses for its row builder, so this can be
 * passed to it directly by several lists.
 */
const salesAmount = (figure: Figure, at: number, query: ListQuery) => ({
  ...salesOrder(query, at),
  amount: figure('amount', 3_000_000, 2),
  overdueDays: figure('overdueDays', 120),
  dueDate: dayOf(query, at),
  invoicing: invoicing(query, at),
})

const purchaseOrder = (query: ListQuery, at: number) => ({
  purchaseNo: numberOf('CG', query, at),
  supplierInfo: oneOf(suppliers, at),
})

/**
 * Codes start at M-2001 and differ for each row, whereas the names repeat after five rows.
 */
const item = (at: number) => ({ itemCode: `M-${2001 + at}`, itemName: oneOf(items, at), itemUnit: '件' })
const percent = (figure: Figure, name: string, most = 20) => `${figure(name, most, 1)}%`
/**
 * The lists made here have the same rows for a month, because the seed and the figure names are
 * the same. They differ only in the orders offered.
 */
const stock = (...orders: string[]) =>
  sortedRows('stockSortType', orders, (figure, at) => ({
    ...item(at),
    stockNum: figure('stockNum', 90_000),
    stockNumRate: percent(figure, 'stockNumRate'),
    stockAmount: figure('stockAmount', 900_000, 2),
    stockAmountRate: percent(figure, 'stockAmountRate'),
    dullStockNum: figure('dullStockNum', 4000),
    dullStockAmount: figure('dullStockAmount', 80_000, 2),
    dullDuration: figure('dullDuration', 700),
  }))

/**
 * Called without orders, it leaves the rows as built, which is latest `handleTime` first: position
 * 0 gives day 28 and position 35 gives 27 - 26 = 1, so day 02. The formula holds for up to 38
 * rows; position 38 would yield day 00.
 */
const production = (...orders: string[]) =>
  sortedRows('produceSort', orders, (figure, at, query) => ({
    ...item(at),
    planCode: numberOf('SC', query, at),
    overdueDays: figure('overdueDays', 40),
    produceNum: figure('produceNum', 12_000),
    defectNum: figure('defectNum', 300),
    scrappedRate: percent(figure, 'scrappedRate'),
    abnormalNum: figure('abnormalNum', 60),
    abnormalReason: oneOf(['设备故障', '来料尺寸超差', '工装磨损'], at),
    handleTime: `${dayOf(query, 27 - Math.floor(at * 0.75))} 16:30`,
  }))

/**
 * One handler serves three paths, so product, incoming and process inspections get equal rows for
 * equal queries.
 */
const quality = sortedRows('qualitySort', ['passRate', 'unqualifiedNum', 'unqualifiedRate'], (figure, at) => {
  // A single rate feeds three fields to keep them consistent. With 4.2, 4.2 × 50 = 210 of the 5000
  // inspected pieces are unqualified, the rate is "4.2%" and the pass rate is "95.8%". The factor
  // 50 is one percent of `inspectNum`, so both must change together.
  const defectRate = figure('unqualified', 12, 1)
  return {
    ...item(at),
    supplierName: oneOf(suppliers, at),
    processName: oneOf(['车削', '热处理', '装配'], at),
    inspectNum: 5000,
    unqualifiedNum: Math.round(defectRate * 50),
    unqualifiedRate: `${defectRate}%`,
    passRate: `${(100 - defectRate).toFixed(1)}%`,
  }
})

const defectTypes = ['划痕', '尺寸超差', '气孔', '毛刺', '表面锈蚀']
/**
 * Seeded with item and month only, so other query fields have no influence. Adding 1 keeps each
 * count above zero, which lets `defectsOf` divide by the sum.
 */
const defectNum = ({ itemName }: Row, month: string, defect: string) => figuresOf({ itemName, month })(defect, 80) + 1

/** The six months up to the queried one, such as "2024-05". */
const trendTo = ({ year = '2024', month = '1' }: ListQuery) =>
  monthsTo({ year, month }).map(one => `${one.year}-${one.month.padStart(2, '0')}`)

function defectsOf(query: ListQuery) {
  // The trend is oldest first, so its last entry is the queried month. Taking it from there gives
  // the same text, and so the same seed, as the last point of the trend.
  const [month] = trendTo(query).slice(-1)
  const rows = defectTypes.map(defectType => ({ defectType, defectNum: defectNum(query, month, defectType) }))
  const all = rows.reduce((sum, row) => sum + row.defectNum, 0)
  // Multiplying by 1000 before rounding and dividing by 10 afterwards leaves one decimal: 30 of
  // 120 gives 250 / 10 = 25, and 1 of 3 gives 33.3. Each rate is rounded on its own, so the sum
  // can miss 100 slightly.
  return answerOf(
    query.year,
    rows.map(row => ({ ...row, defectRate: Math.round((row.defectNum / all) * 1000) / 10 })),
  )
}

/** Detail lists for the figures of the analysis. */
export const analysisLists: Trade = () => ({
  queryUnReturnAmountList: sortedRows('unReturnSort', ['amount', 'overdueDays'], salesAmount),
  queryUnSendNumList: sortedRows('unSendSort', ['unSendNum', 'saleNum'], (figure, at, query) => {
    // At least 1000 pieces are sold and at most 1000 sent, so the difference cannot become
    // negative.
    const [saleNum, sendNum] = [figure('saleNum', 9000) + 1000, figure('sendNum', 1000)]
    return { ...salesOrder(query, at), saleNum, sendNum, unSendNum: saleNum - sendNum }
  }),

  queryPurchaseUnPaymentList: sortedRows('purchaseSort', ['unPaymentAmount', 'purchaseAmount'], (figure, at, query) => {
    // The same limits as for unsent goods: the purchase is worth at least 100,000 and the payment
    // is at most that.
    const [purchaseAmount, paymentAmount] = [figure('purchase', 900_000) + 100_000, figure('payment', 100_000)]
    const unPaymentAmount = purchaseAmount - paymentAmount
    return { ...purchaseOrder(query, at), purchaseAmount, paymentAmount, unPaymentAmount, arriveDate: dayOf(query, at) }
  }),
  queryPurchaseUnArriveList: sortedRows('purchaseSort', ['unArriveNum', 'purchaseNum'], (figure, at, query) => {
    // The 1000 added to the ordered number covers the highest possible arrival, so `unArriveNum`
    // stays at zero or above.
    const [purchaseNum, arriveNum] = [figure('purchase', 9000) + 1000, figure('arrive', 1000)]
    return {
      ...purchaseOrder(query, at),
      purchaseNum,
      arriveNum,
      unArriveNum: purchaseNum - arriveNum,
      orderDate: dayOf(query, at),
    }
  }),

  queryFinanceReceiveDetail: sortedRows('financeSort', ['amount'], salesAmount),
  queryFinanceOverdueUnpaidDetail: sortedRows('financeSort', ['amount', 'overdueDays'], salesAmount),
  queryFinancePaymentDetail: sortedRows('financeSort', ['amount'], (figure, at, query) => ({
    ...purchaseOrder(query, at),
    supplierName: query.supplierName || oneOf(suppliers, at),
    amount: figure('amount', 2_000_000, 2),
    dueDate: dayOf(query, at),
    invoicing: invoicing(query, at),
  })),

  queryStockNumRate: stock('stockNum', '-stockNumRate'),
  queryStockAmountRate: stock('stockAmount', 'stockAmountRate'),
  queryStockDullNumRate: stock('dullStockNum', 'dullDuration'),
  queryStockDullAmountRate: stock('dullStockAmount', 'dullDuration'),

  queryProducePlanOverdueList: production('overdueDays', 'produceNum'),
  queryProduceAbnormalDetailList: production(),
  queryProduceQualifiedDetailList: production('scrappedRate', 'defectNum'),

  queryQualityProductDetailList: quality,
  queryQualityIncomingDetailList: quality,
  queryQualityProcessDetailList: quality,
  queryQualityProductDefectList: defectsOf,
  // Returns one count per month and defect type, in the sequence of `dateList`, so a position in
  // `defectNumList` belongs to the same position there. For 2022 `answerOf` keeps only `dateList`,
  // the first of the two fields.
  queryQualityProductBamboo(query: ListQuery) {
    const dateList = trendTo(query)
    const countsOf = (defectType: string) => dateList.map(month => defectNum(query, month, defectType))
    return answerOf(query.year, {
      dateList,
      productDefectList: defectTypes.map(defectType => ({ defectType, defectNumList: countsOf(defectType) })),
    })
  },
})
