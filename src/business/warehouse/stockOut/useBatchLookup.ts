import { beginChoice, pickOne } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { decimal, storedNumber } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'
import { isSameId } from '@/utils/tool'
import { isSamePlace, placeOfStock } from '../places'
import type { BatchInStock, InventoryService, StockOutBatchEntry, StockOutWorkLine } from '../service'
import type { StockOutEdition } from './edition'
import { batchesToPost, batchOf, isSameStock, stilStockOutQuantity } from './work'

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

/** The stock that a batch of a line is taken from. Its number may stand for stock on several shelves. */
export function stockOf(stock: readonly BatchInStock[], batch: StockOutBatchEntry): BatchInStock | undefined {
  const possible = stock.filter(entry => isSameStock(entry, batch))
  const record = batch.shelfModelId || batch.shelfModelIdOfLine
  const exact = possible.find(({ shelfModelId }) => isSameId(shelfModelId, record))
  return exact ?? possible.find(entry => isSamePlace(entry, batch)) ?? possible[0]
}

/**
 * The same for all batches of a line. Two with one number lie on two shelves, though what was kept may not say on which: it is taken
 * from what the others leave.
 */
export function stockOfEach(stock: readonly BatchInStock[], batches: readonly StockOutBatchEntry[]) {
  let open = stock
  const isNamed = ({ shelfModelId }: StockOutBatchEntry) => !!shelfModelId
  const inTurn = [...batches.filter(isNamed), ...batches.filter(batch => !isNamed(batch))]
  return inTurn.map(batch => {
    const found = stockOf(open, batch)
    open = open.filter(other => other !== found)
    return { batch, found }
  })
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

  /** The batch as it lies in stock for the line, with all there is of it. */
  async function findBatch(line: StockOutWorkLine, label: BatchLabel): Promise<Partial<StockOutBatchEntry> | undefined> {
    const batches = await batchesFor(service, line)
    if (!batches.length) return void refuse('此仓库内无可出库批次!')
    const { batchNo, shelfModelId } = label
    const named = batches.filter(batch => batch.batchNo === batchNo)
    if (!named.length) return void refuse(elsewhere, { duration: 2500 })
    const { data } = await service.queryAvailableQuantityByBatchNo({
      ...line,
      stockOutWorkDetailBatchVoList: batchesToPost(line),
      stilStockOutQuantity: stilStockOutQuantity(line),
      currentStockOutQuantity: 0,
      batchNo,
    })
    // A label that names its stock knows better than the service, which is only asked for the number.
    const labelled = named.find(batch => isSameId(batch.shelfModelId, shelfModelId))
    const stock =
      labelled ??
      named.find(batch => isSamePlace(batch, data ?? {})) ??
      // The list may not say the places. Then the quantity tells about which of them the service has answered.
      named.find(batch => storedNumber(batch.availableQuantity) === storedNumber(data?.availableQuantity)) ??
      named[0]
    // Nothing but the place and the quantity is asked for, whatever else is answered.
    const availableQuantity = data?.availableQuantity ?? stock.availableQuantity
    const answered = { ...(data?.warehouseCode ? placeOfStock(data) : {}), availableQuantity }
    const found = labelled?.warehouseCode ? { ...answered, ...labelled } : { ...stock, ...answered }
    return { ...batchOf(found), quantity: found.availableQuantity }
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
