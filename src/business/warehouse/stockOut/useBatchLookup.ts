import { beginChoice, pickOne } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { decimal } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'
import { isSameId } from '@/utils/tool'
import { fitsPlace, placeOfStock } from '../places'
import type { BatchInStock, InventoryService, StockOutBatchEntry, StockOutWorkLine } from '../service'
import type { StockOutEdition } from './edition'
import { batchEntry, batchesToPost, batchOf, stilStockOutQuantity } from './work'

/** What a label says of a batch. */
type BatchLabel = Pick<StockOutBatchEntry, 'quantity' | 'shelfModelId'> & { batchNo: string }

/** The kinds of business codes behind which a batch may stand. */
// unconfirmed: that documents of every type take them all
const batchCodes = ['MC', 'IM', 'SM']

/** The batches of a line's material at its place. */
export async function batchesFor(service: InventoryService, line: StockOutWorkLine): Promise<BatchInStock[]> {
  const { factoryCode, materialNo, shelfAreaCode, shelfCode, warehouseCode, id } = line
  const place = { factoryCode, materialNo, shelfAreaCode, shelfCode, warehouseCode }
  return (await service.getbatchNos({ ...place, stockOutCreateRelationId: id })).data ?? []
}

/**
 * Which batch was scanned, of all those in stock with its number: "P1" may lie on two shelves, 5 pieces on one and 50 on the other. The
 * stock record on the label decides. Without one it is that of which the service tells when it is asked for the number: its `answer` is
 * one place, and how much lies there.
 */
function scannedBatch(named: StockOutBatchEntry[], shelfModelId: BatchLabel['shelfModelId'], answer: Partial<BatchInStock>) {
  // Nothing but the place and the quantity is asked for, whatever else is answered.
  const { availableQuantity, ...place } = answer
  const told = { ...(place.warehouseCode && placeOfStock(place)), ...(availableQuantity != null && { availableQuantity }) }
  const isThere = (batch: StockOutBatchEntry) => fitsPlace(batch, told)
  const fitting = named.filter(batch => isThere(batch) && decimal(batch.availableQuantity).eq(decimal(availableQuantity)))
  const labelled = named.find(batch => isSameId(batch.shelfModelId, shelfModelId))
  const scanned = labelled ?? fitting[0] ?? named.find(isThere) ?? named[0]
  // The service was asked for the number alone, and may tell of another shelf than the label does. Where its answer fits only one batch,
  // it is about that.
  const isSure = !labelled || named.length === 1
  const toldOf = isSure ? scanned : fitting.length === 1 ? fitting[0] : undefined
  const completed = (batch: StockOutBatchEntry) =>
    batch === toldOf && isThere(batch) ? { ...batch, ...told, ...(batch.shelfCode && placeOfStock(batch)) } : batch
  return { batch: completed(scanned), others: named.filter(other => other !== scanned).map(completed) }
}

/** Batches by their labels and, where the page `takesCodes`, by business codes. What a scan does not lead to, the user is told. */
export function useBatchLookup({ service, unreadable = '不能识别此二维码', elsewhere }: StockOutEdition, takesCodes = false) {
  const { shown } = usePage()

  /** What stands on the label, or behind the code. */
  async function recordOf(code: string): Promise<(Partial<BatchLabel> & { materialNo?: unknown }) | undefined> {
    const label = readScan(code)
    if (label.kind === 'record') return label.record
    if (label.kind !== 'function' || !takesCodes) return void refuse(unreadable)
    if (!batchCodes.some(known => label.type.includes(known))) return void refuse('不识别此功能二维码')
    const { itemCode, materialNo, batchNo, batchNum } = (await service.businessRecord(label)) ?? {}
    const number = batchNo || batchNum
    return number ? { batchNo: number, materialNo: itemCode || materialNo } : void refuse('此物料暂无批次号')
  }

  /** The batch that a code names for a line; `foreign` is said of a batch of another material. */
  async function readBatch(
    code: string,
    line: StockOutWorkLine,
    foreign = (_batchNo: string) => elsewhere,
  ): Promise<BatchLabel | undefined> {
    const record = await recordOf(code)
    if (!record) return undefined
    const { batchNo, materialNo, quantity, shelfModelId } = record
    // Two materials may have batches with the same number.
    if (materialNo && String(materialNo) !== line.materialNo)
      return void refuse(foreign(String(batchNo ?? '')), { duration: 2500 })
    // What is no quantity says nothing of it.
    return { batchNo: String(batchNo ?? ''), quantity: decimal(quantity).gt(0) ? quantity : undefined, shelfModelId }
  }

  /** The batch as it lies in stock for the line, with all there is of it, and `others` that lie there under its number. */
  async function findBatch(line: StockOutWorkLine, label: BatchLabel) {
    const batches = await batchesFor(service, line)
    if (!batches.length) return void refuse('此仓库内无可出库批次!')
    const { batchNo, shelfModelId } = label
    const named = batches.filter(batch => batch.batchNo === batchNo).map(batch => batchEntry(line, batchOf(batch)))
    if (!named.length) return void refuse(elsewhere, { duration: 2500 })
    const { data } = await service.queryAvailableQuantityByBatchNo({
      ...line,
      stockOutWorkDetailBatchVoList: batchesToPost(line),
      stilStockOutQuantity: stilStockOutQuantity(line),
      currentStockOutQuantity: 0,
      batchNo,
    })
    const { batch, others } = scannedBatch(named, shelfModelId, data ?? {})
    return { batch: { ...batch, quantity: batch.availableQuantity, scan: true }, others }
  }

  /** Lets the user pick one of the batches in stock for the line. */
  async function pickInStock(line: StockOutWorkLine): Promise<BatchInStock | undefined> {
    const isAwaited = beginChoice()
    const found = await batchesFor(service, line)
    if (!isAwaited() || !shown.value) return undefined
    if (!found.length) return void refuse('暂无数据')
    const options = found.map(({ batchNo, availableQuantity }, at) => ({
      value: String(at),
      label: `${batchNo}（可用库存：${availableQuantity ?? 0}）`,
    }))
    const chosen = await pickOne('批次号', options)
    return chosen && found[Number(chosen.value)]
  }

  return { readBatch, findBatch, pickInStock }
}
