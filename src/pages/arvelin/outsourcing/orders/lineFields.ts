/*
 * Describes which labelled values are shown for an order, its issues and its receipts. A value is
 * either the name of a field or a function that computes the text from the record. The counting of
 * the order decides which extra figures an issue or a receipt shows.
 */
import { weighsMaterials } from '@/api/industryItem'
import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import { placeOfRecord } from '../fields/place'
import { countingOf, type Counting } from '../outsourcingRules'
import type { IssueLine, OutsourcingOrderDetail, ReceiptLine } from '../records'
import { processTypeName } from './orderStatus'

export const orderFields: Fields<OutsourcingOrderDetail> = [
  ['委外工序：', 'operationName'],
  ['工序产出：', 'outsourceMaterialName'],
  ['加工类型：', order => processTypeName(order.processType)],
  ['委外数量：', 'outsourceNum'],
  ['按小包计数：', order => (Number(order.byPacket) === 1 ? '是' : '否')],
  ['委外商：', 'outsourceSupplier'],
  ['单据日期：', 'receiptDate'],
  ['交货日期：', 'outsourceDeliveryDate'],
  ['制单人：', 'preparedByUserName'],
  ['备注：', 'remark'],
]

const sendTypes: Record<string, string> = { 1: '按库存', 2: '按原材料' }

/**
 * The record covers each counting, so a new one does not compile until its fields are listed here.
 */
const countedFields: Record<Counting, Fields<IssueLine>> = {
  packets: [
    ['申请小包数：', 'unitNum'],
    ['克重：', 'grammage'],
  ],
  loss: [
    ['损耗率%：', 'lossRatio'],
    ['预计收料数量：', 'expectReceiveNum'],
  ],
  plain: [],
}

/**
 * A `sendType` of 1 reads 按库存发料; one that is missing or not in the table reads 按委外商发料.
 */
export const issueFields = (order: OutsourcingOrderDetail): Fields<IssueLine> => [
  ['发料模式：', ({ sendType }) => `${sendTypes[String(sendType)] ?? '按委外商'}发料`],
  ['申请发料数量：', 'sendNumApply'],
  ...countedFields[countingOf(order)],
  ['备注：', 'remark'],
]

/** Fields of a receipt. Only the output of a process enters the stock, so others have no place. */
export function receiptFields(order: OutsourcingOrderDetail): Fields<ReceiptLine> {
  const hasOutput = !!order.outsourceMaterialCode
  const inPackets = countingOf(order) === 'packets'
  // The first element tells whether the row is shown. An order without output that is not counted
  // in packets keeps three rows: 收料数量, 单价 and 备注.
  const fields: [boolean, ...Fields<ReceiptLine>[number]][] = [
    [hasOutput && weighsMaterials(), '批次号：', 'batchNo'],
    [inPackets, '克重：', 'grammage'],
    [true, '收料数量：', 'receiveNumApply'],
    [inPackets, '小包数：', 'unitNum'],
    [true, '单价：', 'receivePrice'],
    [hasOutput, '厂别：', 'factoryName'],
    [hasOutput, '仓库/库区/库位：', line => placeText(placeOfRecord(line))],
    [hasOutput, '入库检：', ({ needCheckout }) => (String(needCheckout) === '0' ? '不检验' : '检验')],
    [true, '备注：', 'remark'],
  ]
  // Filtering keeps the order of the table, and the condition is dropped to leave plain pairs of
  // label and value.
  return fields.filter(([isShown]) => isShown).map(([, label, value]) => [label, value])
}
