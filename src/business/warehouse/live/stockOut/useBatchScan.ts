import { nextTick, watch } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { showError, toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'
import type { ScannedIssue } from '../service'
import type { LiveStockOutState } from './useStockOutWork'

export interface ScannedBatch {
  batch: ScannedIssue
  /** Called when the user continues with the next batch. */
  continueScan(): void
  /** Queues the label of another batch, which is entered after this one. */
  scanNext(code: string): void
}

/** Reads the batch on a label, which may consist of the batch number alone. */
export function batchOn(code: string): { batchNo: string; materialNo?: string } | undefined {
  const label = readScan(code)
  if (label.kind !== 'record') return label.text.includes('{') ? undefined : { batchNo: label.text }
  const { batchNo, materialNo } = label.record
  return batchNo ? { batchNo: String(batchNo), materialNo: materialNo ? String(materialNo) : undefined } : undefined
}

/** Scanned batches that wait for their panel. Each batch opens its panel after the panel of the previous one has closed. */
export function useBatchScan({
  service,
  document,
  queue,
  untilLoaded,
  lacksPlace,
  workPlace,
  untilWarehouseSwitched,
  switchWarehouse,
  scanSheet,
  busy,
}: LiveStockOutState) {
  /** `from`: code of the warehouse in which the batch was scanned. */
  const waitingBatches: { from: string; next: ScannedBatch }[] = []

  /** Batches dropped since the last scan because the user has changed the warehouse. */
  let droppedBatches: string[] = []
  function dropBatch(batchNo = '') {
    droppedBatches.push(batchNo)
    showError(`已切换仓库，批次${droppedBatches.join('、')}未录入`, { duration: 3000 })
  }

  function openNext() {
    const nextEntry = scanSheet.show ? undefined : waitingBatches.shift()
    if (!nextEntry) return
    if (nextEntry.from === workPlace.place.value.warehouseCode) return scanSheet.open(nextEntry.next)
    dropBatch(nextEntry.next.batch.batchNo)
    openNext()
  }
  // The closed panel has to be rendered before it opens again.
  watch(
    () => scanSheet.show,
    () => nextTick(openNext),
  )

  async function addBatch(code: string, continueScan: () => void = () => {}) {
    const label = batchOn(code)
    if (!label) return showError('无法识别', { duration: 3000 })
    droppedBatches = []
    await queue.addEntry(
      async () => {
        if (!(await untilLoaded()) || lacksPlace()) return undefined
        const { factoryCode, warehouseCode, warehouseName } = workPlace.place.value
        const batchQuery = { factoryCode, warehouseCode, warehouseName, stockOutId: document.id, ...label }
        const { data } = await service.queryOutBatchInfo(batchQuery)
        return data ? { ...data, batchNo: data.batchNo || label.batchNo } : void showError('暂无数据')
      },
      async batch => {
        const from = workPlace.place.value.warehouseCode
        // The user may have changed to another warehouse, which does not contain the batch.
        await untilWarehouseSwitched()
        if (scanSheet.show) toast(`完成当前批次后，将录入批次${batch.batchNo}`)
        waitingBatches.push({ from, next: { batch, continueScan, scanNext: next => void addBatch(next) } })
        openNext()
      },
      () => dropBatch(label.batchNo),
    )
  }

  async function scanBatch() {
    if (!(await untilLoaded()) || lacksPlace()) return
    const code = await scanCode(['qr_code'])
    if (code !== undefined) await addBatch(code, () => void scanBatch())
  }

  usePdaScan(
    code => {
      const label = readScan(code)
      if (label.kind !== 'parts' || !label.place) void addBatch(code)
      else if (label.place.level === '1') void switchWarehouse(label.place)
      else showError('无法识别', { duration: 3000 })
    },
    undefined,
    () => busy.value,
  )

  return { scanBatch }
}
