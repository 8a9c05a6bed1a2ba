import { nextTick, watch } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'
import type { ScannedIssue } from '../service'
import type { StockOutInHand } from './useStockOutWork'

export interface ScannedBatch {
  batch: ScannedIssue
  /** The user wants to go on with the next one. */
  goOn(): void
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
  const waiting: ScannedBatch[] = []

  function openNext() {
    const next = scanned.show ? undefined : waiting.shift()
    if (next) scanned.open(next)
  }
  // Its panel has to be seen closed before it opens for something else.
  watch(
    () => scanned.show,
    () => nextTick(openNext),
  )

  async function take(code: string, goOn: () => void = () => {}) {
    const label = batchOn(code)
    if (!label) return refuse('无法识别', { duration: 3000 })
    await turns.add(
      async () => {
        if (!(await known()) || lacksPlace()) return undefined
        const { factoryCode, warehouseCode, warehouseName } = workPlace.place.value
        const asked = { factoryCode, warehouseCode, warehouseName, stockOutId: document.id, ...label }
        const { data } = await service.queryOutBatchInfo(asked)
        return data ? { ...data, batchNo: data.batchNo || label.batchNo } : void refuse('暂无数据')
      },
      async batch => {
        const { warehouseCode } = workPlace.place.value
        await arrived()
        // The user has gone on to another warehouse, where it does not lie.
        if (warehouseCode !== workPlace.place.value.warehouseCode) return
        waiting.push({ batch, goOn })
        openNext()
      },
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
