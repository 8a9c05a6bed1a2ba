import { refuse } from '@/kit/notices/toast'
import { decimal, sumOf } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import type { StockOutBatchEntry, StockOutWorkCommand, StockOutWorkLine } from '../service'
import { batchTotal, stilStockOutQuantity } from './work'

const openPlace: Rule<StockOutWorkLine>[] = [
  [line => !line.factoryCode, '请选择厂别'],
  [line => !line.warehouseCode, '请选择仓库'],
]

/** Whether the user was told that the place of a line is still open: its batches lie somewhere. */
export function lacksPlace(line: StockOutWorkLine): boolean {
  const fault = firstFailure(openPlace, line)
  if (fault) refuse(fault)
  return !!fault
}

const isMoreThanLeft: Rule<StockOutWorkCommand>[0] = line => decimal(line.currentQuantity).gt(stilStockOutQuantity(line))
const isNothing: Rule<StockOutWorkCommand>[0] = line => !decimal(line.currentQuantity).gt(0)

export const placeRules: Rule<StockOutWorkCommand>[] = [
  [line => !line.factoryCode, '厂别不能为空，请修改！'],
  [line => !line.warehouseCode, '仓库不能为空，请修改！'],
]

const sum: Rule<StockOutWorkCommand>[] = [
  [
    line => decimal(batchTotal(line.stockOutWorkBatchCommandList)).gt(decimal(line.currentQuantity)),
    '批次数量超过本次出库数量，请修改！',
  ],
]

export const batchRules: Rule<StockOutBatchEntry>[] = [
  [batch => !batch.batchNo, '个批次号不能为空，请修改！'],
  [batch => !decimal(batch.quantity).gt(0), '个批次数量应大于0，请修改！'],
  [
    batch => decimal(sumOf(batch.stockOutWorkSerialCommandList ?? [], ({ quantity }) => quantity)).gt(decimal(batch.quantity)),
    '个批次关联序列号数量大于批次数量，请修改！',
  ],
]

/** Where the oldest batch has to leave first, each label is scanned to make sure. */
export const confirmedRule: Rule<StockOutBatchEntry> = [
  batch => batch.checkoutResult !== '1',
  '个批次号没有扫码确认，请进行扫码确认！',
]

function faultyBatch({ stockOutWorkBatchCommandList: batches }: StockOutWorkCommand, rules: Rule<StockOutBatchEntry>[]) {
  const faults = batches.map(batch => firstFailure(rules, batch))
  const at = faults.findIndex(Boolean)
  return at < 0 ? undefined : `第${at + 1}${faults[at]}`
}

const lineRules: Rule<StockOutWorkCommand>[] = [
  ...placeRules,
  [isNothing, '出库数量应大于0，请修改！'],
  [isMoreThanLeft, '本次出库数量不可大于待出库数量，请修改！'],
]

/** What is wrong with a line of a document. */
export function workLineFault(line: StockOutWorkCommand, rules = batchRules): string | undefined {
  const fault = firstFailure(lineRules, line) ?? faultyBatch(line, rules) ?? firstFailure(sum, line)
  return fault && `物料编码${line.materialNo}${fault}`
}

const scannedQuantity: Rule<StockOutWorkCommand>[] = [
  [isNothing, '本次出库数量应大于0，请修改！'],
  // Without a document nothing is known to be left.
  [line => line.stockOutQuantity != null && isMoreThanLeft(line), '本次出库数量大于可用库存数，请修改！'],
]

/** kelvarn: one message for factory and warehouse together. */
export const placeAtOnce: Rule<StockOutWorkCommand>[] = [
  [line => !line.factoryCode || !line.warehouseCode, '厂别和仓库不能为空，请修改！'],
]

/** What is wrong with the one line that is issued from its material. */
export const scanOutLineFault = (line: StockOutWorkCommand, levels = placeRules): string | undefined =>
  firstFailure([...scannedQuantity, ...levels], line) ?? faultyBatch(line, batchRules) ?? firstFailure(sum, line)
