import type { Handler, Trade } from '../../factory'
import { answerOf, customers, figuresOf, monthsTo, suppliers } from './figures'

type Row = Record<string, unknown>
interface Question extends Row {
  year?: string
  month?: string
  customName?: string
  supplierName?: string
  invoicing?: string
}
type Figure = ReturnType<typeof figuresOf>

const items = ['减速机壳体', '六角螺栓 M12×60', '驱动轴', '控制柜总成', '密封圈']
const people = ['张伟', '王芳', '李娜']
const oneOf = (names: string[], at: number) => names[at % names.length]

const dayOf = ({ year = '2024', month = '1' }: Question, at: number) =>
  `${year}-${month.padStart(2, '0')}-${String((at % 28) + 1).padStart(2, '0')}`
const numberOf = (letters: string, { year = '2024', month = '1' }: Question, at: number) =>
  `${letters}${year}${month.padStart(2, '0')}${String(at + 1).padStart(4, '0')}`

/** Rows for the month of a question. `orders`: the field that comes first for each value of the sort field; "-": the smallest first. */
const ranked =
  (sortField: string, orders: string[], row: (figure: Figure, at: number, question: Question) => Row): Handler =>
  (question: Question) => {
    const { year, month } = question
    const rows = Array.from({ length: 36 }, (_, at) => row(figuresOf({ year, month, at }), at, question))
    const order = orders[Number(question[sortField]) - 1] ?? orders[0]
    const isUp = order?.startsWith('-')
    const valueOf = (one: Row) => parseFloat(String(one[isUp ? order.slice(1) : order]))
    if (order) rows.sort((a, b) => (isUp ? valueOf(a) - valueOf(b) : valueOf(b) - valueOf(a)))
    return answerOf(year, question.invoicing ? rows.filter(({ invoicing }) => invoicing === question.invoicing) : rows)
  }

/** In odd months nothing is invoiced yet. */
const invoicing = ({ month }: Question, at: number) => (Number(month) % 2 || at % 3 ? '' : '已开票')

const salesOrder = (question: Question, at: number) => ({
  orderCode: numberOf('XS', question, at),
  customName: question.customName || oneOf(customers, at),
  salePerson: oneOf(people, at),
})
const salesAmount = (figure: Figure, at: number, question: Question) => ({
  ...salesOrder(question, at),
  amount: figure('amount', 3_000_000, 2),
  overdueDays: figure('overdueDays', 120),
  dueDate: dayOf(question, at),
  invoicing: invoicing(question, at),
})

const purchaseOrder = (question: Question, at: number) => ({
  purchaseNo: numberOf('CG', question, at),
  supplierInfo: oneOf(suppliers, at),
})

const item = (at: number) => ({ itemCode: `M-${2001 + at}`, itemName: oneOf(items, at), itemUnit: '件' })
const percent = (figure: Figure, name: string, most = 20) => `${figure(name, most, 1)}%`
const stock = (...orders: string[]) =>
  ranked('stockSortType', orders, (figure, at) => ({
    ...item(at),
    stockNum: figure('stockNum', 90_000),
    stockNumRate: percent(figure, 'stockNumRate'),
    stockAmount: figure('stockAmount', 900_000, 2),
    stockAmountRate: percent(figure, 'stockAmountRate'),
    dullStockNum: figure('dullStockNum', 4000),
    dullStockAmount: figure('dullStockAmount', 80_000, 2),
    dullDuration: figure('dullDuration', 700),
  }))

const production = (...orders: string[]) =>
  ranked('produceSort', orders, (figure, at, question) => ({
    ...item(at),
    planCode: numberOf('SC', question, at),
    overdueDays: figure('overdueDays', 40),
    produceNum: figure('produceNum', 12_000),
    defectNum: figure('defectNum', 300),
    scrappedRate: percent(figure, 'scrappedRate'),
    abnormalNum: figure('abnormalNum', 60),
    abnormalReason: oneOf(['设备故障', '来料尺寸超差', '工装磨损'], at),
    handleTime: `${dayOf(question, 27 - Math.floor(at * 0.75))} 16:30`,
  }))

const quality = ranked('qualitySort', ['passRate', 'unqualifiedNum', 'unqualifiedRate'], (figure, at) => {
  const unqualified = figure('unqualified', 12, 1)
  return {
    ...item(at),
    supplierName: oneOf(suppliers, at),
    processName: oneOf(['车削', '热处理', '装配'], at),
    inspectNum: 5000,
    unqualifiedNum: Math.round(unqualified * 50),
    unqualifiedRate: `${unqualified}%`,
    passRate: `${(100 - unqualified).toFixed(1)}%`,
  }
})

const defectTypes = ['划痕', '尺寸超差', '气孔', '毛刺', '表面锈蚀']
const defectNum = ({ itemName }: Row, month: string, defect: string) => figuresOf({ itemName, month })(defect, 80) + 1

/** The six months up to that of the question, as "2024-05". */
const trendTo = ({ year = '2024', month = '1' }: Question) =>
  monthsTo({ year, month }).map(one => `${one.year}-${one.month.padStart(2, '0')}`)

function defectsOf(question: Question) {
  const [month] = trendTo(question).slice(-1)
  const rows = defectTypes.map(defectType => ({ defectType, defectNum: defectNum(question, month, defectType) }))
  const all = rows.reduce((sum, row) => sum + row.defectNum, 0)
  return answerOf(
    question.year,
    rows.map(row => ({ ...row, defectRate: Math.round((row.defectNum / all) * 1000) / 10 })),
  )
}

/** The lists behind the figures of an analysis. */
export const analysisLists: Trade = () => ({
  queryUnReturnAmountList: ranked('unReturnSort', ['amount', 'overdueDays'], salesAmount),
  queryUnSendNumList: ranked('unSendSort', ['unSendNum', 'saleNum'], (figure, at, question) => {
    const [saleNum, sendNum] = [figure('saleNum', 9000) + 1000, figure('sendNum', 1000)]
    return { ...salesOrder(question, at), saleNum, sendNum, unSendNum: saleNum - sendNum }
  }),

  queryPurchaseUnPaymentList: ranked('purchaseSort', ['unPaymentAmount', 'purchaseAmount'], (figure, at, question) => {
    const [purchaseAmount, paymentAmount] = [figure('purchase', 900_000) + 100_000, figure('payment', 100_000)]
    const unPaymentAmount = purchaseAmount - paymentAmount
    return { ...purchaseOrder(question, at), purchaseAmount, paymentAmount, unPaymentAmount, arriveDate: dayOf(question, at) }
  }),
  queryPurchaseUnArriveList: ranked('purchaseSort', ['unArriveNum', 'purchaseNum'], (figure, at, question) => {
    const [purchaseNum, arriveNum] = [figure('purchase', 9000) + 1000, figure('arrive', 1000)]
    return {
      ...purchaseOrder(question, at),
      purchaseNum,
      arriveNum,
      unArriveNum: purchaseNum - arriveNum,
      orderDate: dayOf(question, at),
    }
  }),

  queryFinanceReceiveDetail: ranked('financeSort', ['amount'], salesAmount),
  queryFinanceOverdueUnpaidDetail: ranked('financeSort', ['amount', 'overdueDays'], salesAmount),
  queryFinancePaymentDetail: ranked('financeSort', ['amount'], (figure, at, question) => ({
    ...purchaseOrder(question, at),
    supplierName: question.supplierName || oneOf(suppliers, at),
    amount: figure('amount', 2_000_000, 2),
    dueDate: dayOf(question, at),
    invoicing: invoicing(question, at),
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
  queryQualityProductBamboo(question: Question) {
    const dateList = trendTo(question)
    const countsOf = (defectType: string) => dateList.map(month => defectNum(question, month, defectType))
    return answerOf(question.year, {
      dateList,
      productDefectList: defectTypes.map(defectType => ({ defectType, defectNumList: countsOf(defectType) })),
    })
  },
})
