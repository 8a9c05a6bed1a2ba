import { nextTick, watch } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { refuse, toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'
import type { ScannedIssue } from '../service'
import type { StockOutInHand } from './useStockOutWork'

export interface ScannedBatch {
  batch: ScannedIssue
  /** The user wants to go on with the next one. */
  goOn(): void
  /** Takes the label of another one, which has its turn after this one. */
  scanNext(code: string): void
}

/** The batch on a label, which may be nothing but its number. */
export function batchOn(code: string): { batchNo: string; materialNo?: string } | undefined {
  const label = readScan(code)
  if (label.kind !== 'record') return label.text.includes('{') ? undefined : { batchNo: label.text }
  const { batchNo, materialNo } = label.record
  return batchNo ? { batchNo: String(batchNo), materialNo: materialNo ? String(materialNo) : undefined } : undefined
}

/** Batches that are scanned one after the other: each opens its panel once the one before is done with. */
export function useBatchScan({
  service,
  document,
  turns,
  known,
  lacksPlace,
  workPlace,
  arrived,
  takeWarehouse,
  scanned,
  busy,
}: StockOutInHand) {
  /** `from`: the warehouse in which it lies. */
  const waiting: { from: string; next: ScannedBatch }[] = []

  /** Those that he has left behind since the last scan. */
  let left: string[] = []
  function leave(batchNo = '') {
    left.push(batchNo)
    refuse(`已切换仓库，批次${left.join('、')}未录入`, { duration: 3000 })
  }

  function openNext() {
    const first = scanned.show ? undefined : waiting.shift()
    if (!first) return
    if (first.from === workPlace.place.value.warehouseCode) return scanned.open(first.next)
    leave(first.next.batch.batchNo)
    openNext()
  }
  // Its panel has to be seen closed before it opens for something else.
  watch(
    () => scanned.show,
    () => nextTick(openNext),
  )

  async function take(code: string, goOn: () => void = () => {}) {
    const label = batchOn(code)
    if (!label) return refuse('无法识别', { duration: 3000 })
    left = []
    await turns.add(
      async () => {
        if (!(await known()) || lacksPlace()) return undefined
        const { factoryCode, warehouseCode, warehouseName } = workPlace.place.value
        const asked = { factoryCode, warehouseCode, warehouseName, stockOutId: document.id, ...label }
        const { data } = await service.queryOutBatchInfo(asked)
        return data ? { ...data, batchNo: data.batchNo || label.batchNo } : void refuse('暂无数据')
      },
      async batch => {
        const from = workPlace.place.value.warehouseCode
        // The user may have gone on to another warehouse, where it does not lie.
        await arrived()
        if (scanned.show) toast(`完成当前批次后，将录入批次${batch.batchNo}`)
        waiting.push({ from, next: { batch, goOn, scanNext: next => void take(next) } })
        openNext()
      },
      () => leave(label.batchNo),
    )
  }

  async function scanBatch() {
    if (!(await known()) || lacksPlace()) return
    const code = await scanCode(['qr_code'])
    if (code !== undefined) await take(code, () => void scanBatch())
  }

  usePdaScan(
    code => {
      const label = readScan(code)
      if (label.kind !== 'parts' || !label.place) void take(code)
      else if (label.place.level === '1') void takeWarehouse(label.place)
      else refuse('无法识别', { duration: 3000 })
    },
    undefined,
    () => busy.value,
  )

  return { scanBatch }
}
