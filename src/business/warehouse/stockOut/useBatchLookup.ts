import { beginChoice, pickOne } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { decimal } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'
import { isSameId } from '@/utils/tool'
import { fitsPlace, placeOfStock } from '../places'
import type { BatchInStock, InventoryService, StockOutBatchEntry, StockOutWorkLine } from '../service'
import type { StockOutEdition } from './edition'
import { batchEntry, batchesToPost, remainingQuantity, withoutStockId } from './work'

/** Data on the label of a batch. */
type BatchLabel = Pick<StockOutBatchEntry, 'quantity' | 'shelfModelId'> & { batchNo: string }

/** Types of business codes that may lead to a batch. */
// unconfirmed: that documents of every type accept all of these codes
const batchCodes = ['MC', 'IM', 'SM']

/** Loads the batches that are in stock for a line, at its place. */
export async function batchesFor(service: InventoryService, line: StockOutWorkLine): Promise<BatchInStock[]> {
  const { factoryCode, materialNo, shelfAreaCode, shelfCode, warehouseCode, id } = line
  const place = { factoryCode, materialNo, shelfAreaCode, shelfCode, warehouseCode }
  return (await service.getbatchNos({ ...place, stockOutCreateRelationId: id })).data ?? []
}

/**
 * Finds the scanned batch among the stock with its number: "P1" may lie on two shelves, 5 pieces on one and 50 on the other. The
 * stock record on the label decides. Without one, it is the stock that the service describes in its `answer` for the batch
 * number: one place, and the quantity there.
 */
function scannedBatch(candidates: StockOutBatchEntry[], shelfModelId: BatchLabel['shelfModelId'], answer: Partial<BatchInStock>) {
  // Only the place and the quantity of the answer are used.
  const { availableQuantity, ...place } = answer
  const answeredStock = {
    ...(place.warehouseCode && placeOfStock(place)),
    ...(availableQuantity != null && { availableQuantity }),
  }
  const isAtPlace = (batch: StockOutBatchEntry) => fitsPlace(batch, answeredStock)
  const exactMatches = candidates.filter(
    batch => isAtPlace(batch) && decimal(batch.availableQuantity).eq(decimal(availableQuantity)),
  )
  const labelledBatch = candidates.find(batch => isSameId(batch.shelfModelId, shelfModelId))
  const scannedEntry = labelledBatch ?? exactMatches[0] ?? candidates.find(isAtPlace) ?? candidates[0]
  // The service knows only the batch number, so its answer may describe another shelf than the label. It is then used for the
  // batch that it matches, if there is only one.
  const isAnswerForScan = !labelledBatch || candidates.length === 1
  const answeredBatch = isAnswerForScan ? scannedEntry : exactMatches.length === 1 ? exactMatches[0] : undefined
  const withAnswer = (batch: StockOutBatchEntry) =>
    batch === answeredBatch && isAtPlace(batch)
      ? { ...batch, ...answeredStock, ...(batch.shelfCode && placeOfStock(batch)) }
      : batch
  return { batch: withAnswer(scannedEntry), others: candidates.filter(other => other !== scannedEntry).map(withAnswer) }
}

/** Finds batches by their labels, and by business codes if `canReadCodes` is set. Tells the user why nothing was found. */
export function useBatchLookup(
  { service, unreadable = '不能识别此二维码', notInStockText }: StockOutEdition,
  canReadCodes = false,
) {
  const { isShown } = usePage()

  /** Returns the data on a label, or the record behind a business code. */
  async function recordOf(code: string): Promise<(Partial<BatchLabel> & { materialNo?: unknown }) | undefined> {
    const label = readScan(code)
    if (label.kind === 'record') return label.record
    if (label.kind !== 'function' || !canReadCodes) return void showError(unreadable)
    if (!batchCodes.some(type => label.type.includes(type))) return void showError('不识别此功能二维码')
    const { itemCode, materialNo, batchNo, batchNum } = (await service.businessRecord(label)) ?? {}
    const number = batchNo || batchNum
    return number ? { batchNo: number, materialNo: itemCode || materialNo } : void showError('此物料暂无批次号')
  }

  /** Reads a scanned batch for a line. `otherMaterialText`: returns the message for a batch of another material. */
  async function readBatch(
    code: string,
    line: StockOutWorkLine,
    otherMaterialText = (_batchNo: string) => notInStockText,
  ): Promise<BatchLabel | undefined> {
    const record = await recordOf(code)
    if (!record) return undefined
    const { batchNo, materialNo, quantity, shelfModelId } = record
    // Two materials may have batches with the same number.
    if (materialNo && String(materialNo) !== line.materialNo)
      return void showError(otherMaterialText(String(batchNo ?? '')), { duration: 2500 })
    // An invalid quantity is ignored.
    return { batchNo: String(batchNo ?? ''), quantity: decimal(quantity).gt(0) ? quantity : undefined, shelfModelId }
  }

  /** Finds a batch in the stock for a line, and sets its full quantity. `others`: further stock with the same batch number. */
  async function findBatch(line: StockOutWorkLine, label: BatchLabel) {
    const batches = await batchesFor(service, line)
    if (!batches.length) return void showError('此仓库内无可出库批次!')
    const { batchNo, shelfModelId } = label
    const candidates = batches.filter(batch => batch.batchNo === batchNo).map(batch => batchEntry(line, withoutStockId(batch)))
    if (!candidates.length) return void showError(notInStockText, { duration: 2500 })
    const { data } = await service.queryAvailableQuantityByBatchNo({
      ...line,
      stockOutWorkDetailBatchVoList: batchesToPost(line),
      stilStockOutQuantity: remainingQuantity(line),
      currentStockOutQuantity: 0,
      batchNo,
    })
    const { batch, others } = scannedBatch(candidates, shelfModelId, data ?? {})
    return { batch: { ...batch, quantity: batch.availableQuantity, scan: true }, others }
  }

  /** Lets the user pick one of the batches in stock for the line. */
  async function pickInStock(line: StockOutWorkLine): Promise<BatchInStock | undefined> {
    const isAwaited = beginChoice()
    const batches = await batchesFor(service, line)
    if (!isAwaited() || !isShown.value) return undefined
    if (!batches.length) return void showError('暂无数据')
    const options = batches.map(({ batchNo, availableQuantity }, at) => ({
      value: String(at),
      label: `${batchNo}（可用库存：${availableQuantity ?? 0}）`,
    }))
    const option = await pickOne('批次号', options)
    return option && batches[Number(option.value)]
  }

  return { readBatch, findBatch, pickInStock }
}
