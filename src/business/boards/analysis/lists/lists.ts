/*
 * Describes as plain data what the list pages request and show. Each export holds the lists of one
 * page, keyed by the `type` of the opening query, or by '' where there is only one. `findList`
 * picks an entry, `firstQuery` takes the fields of its first choice, and the row description tells
 * which fields of the answer appear and how. The helpers at the top build values and choices, and
 * rows are spread from shared parts, so a later property replaces the one from the shared part.
 */
import type { RankedLists, RowLook, RowValue, SortChoice } from './rankedList'

/**
 * Takes the unit first and the caption and field later, so that one call fixes the format for many
 * values. An omitted unit stays undefined, which `valueText` treats differently from an empty one.
 */
const valueIn =
  (unit?: string, isAlert?: boolean) =>
  (caption: string, field: string): RowValue => ({ caption, field, unit, isAlert })
const money = valueIn('元')
const pieces = valueIn('件')
const days = valueIn('天', true)
/**
 * The empty unit still formats as a number: "1234567" reads "1,234,567", and a missing value reads
 * "0".
 */
const count = valueIn('')
/**
 * No unit at all: "12.5%" is shown as received, and a missing value reads "--".
 */
const plainText = valueIn()

/** Sort orders that all set the same query field, each to its own value. */
const sortBy = (field: string, values: Record<string, string>): SortChoice[] =>
  Object.keys(values).map(label => ({ label, sets: { [field]: values[label] } }))

/** Choices for a list of amounts: sort orders, and a filter for invoiced ones. */
const amountChoices = (field: string, overdueLabel?: string): SortChoice[] => [
  { label: '金额最高', sets: { [field]: '1', invoicing: '' } },
  ...(overdueLabel ? [{ label: overdueLabel, sets: { [field]: '2', invoicing: '' } }] : []),
  { label: '已开票', sets: { [field]: '', invoicing: '已开票' } },
]

/**
 * The shared parts lack `main` and `more`, so a list that spreads one has to add both.
 */
const salesOrder = { code: plainText('订单号', 'orderCode'), names: ['customName'], person: 'salePerson' }
const purchaseOrder = { code: plainText('采购订单', 'purchaseNo'), names: ['supplierInfo'] }
const item = { code: plainText('物料编码', 'itemCode'), names: ['itemName', 'itemUnit'] }

/**
 * With the key '' the list is found whatever `type` the query has. The label "逾期最长" adds a third
 * choice to the two of `amountChoices`. Each of them sets both `unReturnSort` and `invoicing`,
 * because a field left out would not be reset when the user switches between sorting and the
 * filter.
 */
export const uncollected: RankedLists = {
  '': {
    title: '未回款订单',
    endpoint: 'queryUnReturnAmountList',
    choices: amountChoices('unReturnSort', '逾期最长'),
    row: { ...salesOrder, main: money('金额', 'amount'), more: [{ ...count('逾期天数', 'overdueDays'), isAlert: true }] },
  },
}

export const undelivered: RankedLists = {
  '': {
    title: '未发货订单',
    endpoint: 'queryUnSendNumList',
    choices: sortBy('unSendSort', { 未发货数量最高: '1', 销量最大: '2' }),
    row: {
      ...salesOrder,
      main: pieces('未发货量', 'unSendNum'),
      more: [count('销售数量', 'saleNum'), count('发货数量', 'sendNum')],
    },
  },
}

/**
 * Both lists use the field `purchaseSort`, but the value '2' means another order in each, so a
 * value is only meaningful together with its endpoint. The keys have to match the `type` of the
 * openers; the purchase card on the home page sends `unReceiveNum`.
 */
export const purchases: RankedLists = {
  unPaymentAmount: {
    title: '未付款订单',
    endpoint: 'queryPurchaseUnPaymentList',
    choices: sortBy('purchaseSort', { 未付款金额最高: '1', 到货金额最高: '2' }),
    row: {
      ...purchaseOrder,
      main: money('未付款金额', 'unPaymentAmount'),
      more: [money('到货金额', 'purchaseAmount'), money('付款金额', 'paymentAmount'), plainText('到货日期', 'arriveDate')],
    },
  },
  unReceiveNum: {
    title: '未到货订单',
    endpoint: 'queryPurchaseUnArriveList',
    choices: sortBy('purchaseSort', { 未到货数量最高: '1', 采购数量最高: '2' }),
    row: {
      ...purchaseOrder,
      main: pieces('未到货数量', 'unArriveNum'),
      more: [pieces('采购数量', 'purchaseNum'), pieces('到货数量', 'arriveNum'), plainText('下单日期', 'orderDate')],
    },
  },
}

/**
 * The four lists share `stockSortType`, and '1' is the first choice in each. An opener that sends
 * its own `stockSortType` overrides that choice, since `firstQuery` spreads the opener's fields
 * last.
 */
export const stock: RankedLists = {
  stockNum: {
    title: '库存数量占比清单',
    endpoint: 'queryStockNumRate',
    choices: sortBy('stockSortType', { 数量最高: '1', 占比最低: '2' }),
    row: { ...item, main: pieces('数量', 'stockNum'), more: [plainText('占比', 'stockNumRate')] },
  },
  stockAmount: {
    title: '库存资金占比清单',
    endpoint: 'queryStockAmountRate',
    choices: sortBy('stockSortType', { 金额最高: '1', 占比最大: '2' }),
    row: { ...item, main: money('金额', 'stockAmount'), more: [plainText('占比', 'stockAmountRate')] },
  },
  dullStockNum: {
    title: '呆滞库存数量',
    endpoint: 'queryStockDullNumRate',
    choices: sortBy('stockSortType', { 数量最高: '1', 呆滞最长: '2' }),
    row: { ...item, main: pieces('数量', 'dullStockNum'), more: [days('呆滞时长', 'dullDuration')] },
  },
  dullStockAmount: {
    title: '呆滞库存金额',
    endpoint: 'queryStockDullAmountRate',
    choices: sortBy('stockSortType', { 金额最高: '1', 呆滞最长: '2' }),
    row: { ...item, main: money('金额', 'dullStockAmount'), more: [days('呆滞时长', 'dullDuration')] },
  },
}

// unconfirmed: the field names of all rows below
const receivable: RowLook = { ...salesOrder, main: money('应收金额', 'amount'), more: [plainText('到期日', 'dueDate')] }
/**
 * Same fields as `item`, but with another caption for the code and without the unit of measure
 * among the names.
 */
const product = { code: plainText('产品编码', 'itemCode'), names: ['itemName'] }
const plan = { code: plainText('生产计划', 'planCode'), names: ['itemName'] }
/**
 * Base for the three quality lists, which replace `names`, or `main` and `more`, after spreading
 * it.
 */
const quality: RowLook = {
  ...product,
  main: plainText('不合格率', 'unqualifiedRate'),
  more: [pieces('检验数量', 'inspectNum'), pieces('不合格数', 'unqualifiedNum')],
}

/**
 * The keys equal the `type` values in `financeLists`, so a new list there needs an entry here.
 * Without an overdue label `amountChoices` gives two choices, "金额最高" and "已开票"; with "逾期最大" it
 * gives three. The overdue list keeps the code and names of `receivable` but shows the days
 * overdue instead of the due date, and the payment list reads `supplierName` instead of
 * `supplierInfo`.
 */
export const amounts: RankedLists = {
  receiveAmount: {
    title: '应收金额',
    endpoint: 'queryFinanceReceiveDetail',
    choices: amountChoices('financeSort'),
    row: receivable,
  },
  overdueUnpaidAmount: {
    title: '超期未收金额',
    endpoint: 'queryFinanceOverdueUnpaidDetail',
    choices: amountChoices('financeSort', '逾期最大'),
    row: { ...receivable, main: money('超期金额', 'amount'), more: [days('逾期天数', 'overdueDays')] },
  },
  paymentAmount: {
    title: '应付金额',
    endpoint: 'queryFinancePaymentDetail',
    choices: amountChoices('financeSort'),
    row: { ...purchaseOrder, names: ['supplierName'], main: money('应付金额', 'amount'), more: [plainText('到期日', 'dueDate')] },
  },
}

/**
 * The only choice of `abnormalNum` sets no fields, so no sort order is sent. `choiceOf` still
 * finds it, because `every` is true for an empty list of fields.
 */
export const production: RankedLists = {
  produceOverdueNum: {
    title: '生产逾期率清单',
    endpoint: 'queryProducePlanOverdueList',
    choices: sortBy('produceSort', { 逾期最大: '1', 生产数量最大: '2' }),
    row: { ...plan, main: days('逾期天数', 'overdueDays'), more: [pieces('生产数量', 'produceNum')] },
  },
  abnormalNum: {
    title: '异常清单',
    endpoint: 'queryProduceAbnormalDetailList',
    choices: [{ label: '处理时间最新', sets: {} }],
    row: {
      ...plan,
      main: pieces('异常数量', 'abnormalNum'),
      more: [plainText('异常原因', 'abnormalReason'), plainText('处理时间', 'handleTime')],
    },
  },
  scrappedRate: {
    title: '生产情况统计',
    endpoint: 'queryProduceQualifiedDetailList',
    choices: sortBy('produceSort', { 报废率最高: '1', 不良数量最高: '2' }),
    row: {
      ...product,
      main: plainText('报废率', 'scrappedRate'),
      more: [pieces('生产数量', 'produceNum'), pieces('不良数量', 'defectNum')],
    },
  },
}

/**
 * The first choice is the order in which a list opens: `productNum_1` starts with '1', the other
 * two with '3'. Reordering the labels therefore changes the first query. `productNum_1` makes the
 * pass rate its main figure and moves the shared main figure, the failure rate, to the end of
 * `more`.
 */
export const qualities: RankedLists = {
  productNum_1: {
    title: '产品质量',
    endpoint: 'queryQualityProductDetailList',
    choices: sortBy('qualitySort', { 一次合格率: '1', 不合格数高: '2', 不合格率高: '3' }),
    row: { ...quality, main: plainText('一次合格率', 'passRate'), more: [...quality.more, quality.main] },
  },
  productNum_2: {
    title: '来料质量',
    endpoint: 'queryQualityIncomingDetailList',
    choices: sortBy('qualitySort', { 不合格率高: '3', 不合格数高: '2' }),
    row: { ...quality, names: ['itemName', 'supplierName'] },
  },
  productNum_3: {
    title: '过程质量',
    endpoint: 'queryQualityProcessDetailList',
    choices: sortBy('qualitySort', { 不合格率高: '3', 不合格数高: '2' }),
    row: { ...quality, names: ['itemName', 'processName'] },
  },
}
