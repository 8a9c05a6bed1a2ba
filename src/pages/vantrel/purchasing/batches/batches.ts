import type { QuantitySettings } from '@/business/purchasing/deliveredQuantity'
import type { ArrivalBatch, ArrivalLine } from '@/business/purchasing/records'
import { decimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { deepClone } from '@/utils/tool'

export const newBatch = (batchNo = ''): ArrivalBatch => ({ batchNo, quantity: '', batchNoPropertyItemList: [] })
/** Editable copies of the batches of a line. The service may omit empty fields. */
export const batchesOf = ({ batchNoInfoList }: ArrivalLine): ArrivalBatch[] =>
  (batchNoInfoList ?? []).map(({ batchNo, quantity, batchNoPropertyItemList }) => ({
    batchNo: batchNo ?? '',
    quantity: quantity ?? '',
    batchNoPropertyItemList: deepClone(batchNoPropertyItemList ?? []),
  }))
/** Copy of a batch whose number is trimmed. */
export const trimmedBatch = (batch: ArrivalBatch): ArrivalBatch => ({ ...deepClone(batch), batchNo: batch.batchNo.trim() })
export const totalOf = (batches: ArrivalBatch[]) => sumOf(batches, ({ quantity }) => quantity)

const isNumbered = ({ batchNo }: ArrivalBatch) => !!batchNo
/** Whether a number occurs twice. Batches without a number are ignored. */
function hasDuplicates(batches: ArrivalBatch[]) {
  const numbers = batches.filter(isNumbered).map(({ batchNo }) => batchNo)
  return new Set(numbers).size < numbers.length
}

/** Rules for one batch, given the other batches of the line. */
export const batchRules: Rule<{ batch: ArrivalBatch; others: ArrivalBatch[] }>[] = [
  [({ batch }) => decimal(batch.quantity).lte(0), '数量需大于0'],
  [({ batch, others }) => isNumbered(batch) && hasDuplicates([...others, batch]), '批次号不可重复'],
]

/** Rules for all batches of a line together. Their total is checked against the order separately. */
export const batchesRules: Rule<ArrivalBatch[]>[] = [
  [batches => !batches.length, '请填写批次号相关信息'],
  [batches => batches.some(isNumbered) && !batches.every(isNumbered), '已填写部分批次号，其他批次号都不可为空'],
  [hasDuplicates, '批次号不可重复'],
]

/** Writes the batches to the line. With `quantitySettings`, their total also becomes the delivered quantity. */
export function setBatches(line: ArrivalLine, batches: ArrivalBatch[], quantitySettings?: QuantitySettings) {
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
  if (!quantitySettings) return
  line[quantitySettings.field] = totalOf(batches)
  quantitySettings.updateFigures?.(line)
}
