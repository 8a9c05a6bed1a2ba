import type { Delivered } from '@/business/purchasing/delivered'
import type { ArrivalBatch, ArrivalLine } from '@/business/purchasing/records'
import { decimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { deepClone } from '@/utils/tool'

export const newBatch = (batchNo = ''): ArrivalBatch => ({ batchNo, quantity: '', batchNoPropertyItemList: [] })
/** Those that a line has, as they are worked on. A service may leave out what is empty. */
export const batchesOf = ({ batchNoInfoList }: ArrivalLine): ArrivalBatch[] =>
  (batchNoInfoList ?? []).map(({ batchNo, quantity, batchNoPropertyItemList }) => ({
    batchNo: batchNo ?? '',
    quantity: quantity ?? '',
    batchNoPropertyItemList: deepClone(batchNoPropertyItemList ?? []),
  }))
/** As it was typed, without the blanks around its number. */
export const typedBatch = (batch: ArrivalBatch): ArrivalBatch => ({ ...deepClone(batch), batchNo: batch.batchNo.trim() })
export const totalOf = (batches: ArrivalBatch[]) => sumOf(batches, ({ quantity }) => quantity)

const isNumbered = ({ batchNo }: ArrivalBatch) => !!batchNo
/** Batches without a number are no repeats of one another. */
function isRepeated(batches: ArrivalBatch[]) {
  const numbers = batches.filter(isNumbered).map(({ batchNo }) => batchNo)
  return new Set(numbers).size < numbers.length
}

/** One batch beside the others. */
export const batchRules: Rule<{ batch: ArrivalBatch; others: ArrivalBatch[] }>[] = [
  [({ batch }) => decimal(batch.quantity).lte(0), '数量需大于0'],
  [({ batch, others }) => isNumbered(batch) && isRepeated([...others, batch]), '批次号不可重复'],
]

/** All batches of a line. How much they may be together, the order says. */
export const batchesRules: Rule<ArrivalBatch[]>[] = [
  [batches => !batches.length, '请填写批次号相关信息'],
  [batches => batches.some(isNumbered) && !batches.every(isNumbered), '已填写部分批次号，其他批次号都不可为空'],
  [isRepeated, '批次号不可重复'],
]

/** `delivered`: what is delivered of the line is then what its batches are together. Without it, what was is counted. */
export function takeBatches(line: ArrivalLine, batches: ArrivalBatch[], delivered?: Delivered) {
  const { itemCode } = line
  line.batchNoInfoList = batches.map(({ batchNo, quantity, batchNoPropertyItemList }) => ({
    batchNo,
    quantity: decimal(quantity).toNumber(),
    batchNoPropertyItemList: batchNoPropertyItemList.map((item, at) => ({ ...item, itemCode, batchNo, fSort: at + 1 })),
  }))
  line.batchNo = batches
    .filter(isNumbered)
    .map(({ batchNo }) => batchNo)
    .join(',')
  if (!delivered) return
  line[delivered.field] = totalOf(batches)
  delivered.follow?.(line)
}
