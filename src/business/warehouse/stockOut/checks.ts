import { showError } from '@/kit/notices/toast'
import { decimal, sumOf } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import type { StockOutBatchEntry, StockOutWorkCommand, StockOutWorkLine } from '../service'
import { batchTotal, remainingQuantity } from './work'

const missingPlaceRules: Rule<StockOutWorkLine>[] = [
  [line => !line.factoryCode, '请选择厂别'],
  [line => !line.warehouseCode, '请选择仓库'],
]

/** Whether a line has no factory or warehouse yet, without which its batches cannot be found. Tells the user if so. */
export function lacksPlace(line: StockOutWorkLine): boolean {
  const fault = firstFailure(missingPlaceRules, line)
  if (fault) showError(fault)
  return !!fault
}

const isMoreThanRemaining: Rule<StockOutWorkCommand>[0] = line => decimal(line.currentQuantity).gt(remainingQuantity(line))
const isNotPositive: Rule<StockOutWorkCommand>[0] = line => !decimal(line.currentQuantity).gt(0)

export const placeRules: Rule<StockOutWorkCommand>[] = [
  [line => !line.factoryCode, '厂别不能为空，请修改！'],
  [line => !line.warehouseCode, '仓库不能为空，请修改！'],
]

const batchTotalRules: Rule<StockOutWorkCommand>[] = [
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

/** Applies where the oldest batch has to be issued first: each batch is confirmed by scanning its label. */
export const confirmedRule: Rule<StockOutBatchEntry> = [
  batch => batch.checkoutResult !== '1',
  '个批次号没有扫码确认，请进行扫码确认！',
]

function batchFault({ stockOutWorkBatchCommandList: batches }: StockOutWorkCommand, rules: Rule<StockOutBatchEntry>[]) {
  const faults = batches.map(batch => firstFailure(rules, batch))
  const index = faults.findIndex(Boolean)
  return index < 0 ? undefined : `第${index + 1}${faults[index]}`
}

const lineRules: Rule<StockOutWorkCommand>[] = [
  ...placeRules,
  [isNotPositive, '出库数量应大于0，请修改！'],
  [isMoreThanRemaining, '本次出库数量不可大于待出库数量，请修改！'],
]

/** Returns the first fault of a document line. */
export function workLineFault(line: StockOutWorkCommand, rules = batchRules): string | undefined {
  const fault = firstFailure(lineRules, line) ?? batchFault(line, rules) ?? firstFailure(batchTotalRules, line)
  return fault && `物料编码${line.materialNo}${fault}`
}

const scannedQuantityRules: Rule<StockOutWorkCommand>[] = [
  [isNotPositive, '本次出库数量应大于0，请修改！'],
  // Without a document the remaining quantity is unknown.
  [line => line.stockOutQuantity != null && isMoreThanRemaining(line), '本次出库数量大于可用库存数，请修改！'],
]

/** kelvarn: one message for factory and warehouse together. */
export const combinedPlaceRules: Rule<StockOutWorkCommand>[] = [
  [line => !line.factoryCode || !line.warehouseCode, '厂别和仓库不能为空，请修改！'],
]

/** Returns the first fault of the line of a scanned material. */
export const scanOutLineFault = (line: StockOutWorkCommand, rulesForPlace = placeRules): string | undefined =>
  firstFailure([...scannedQuantityRules, ...rulesForPlace], line) ??
  batchFault(line, batchRules) ??
  firstFailure(batchTotalRules, line)
