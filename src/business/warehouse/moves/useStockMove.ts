/*
 * Extends the stock move form with scanning of materials or batches. A code from the scan key or
 * the camera is reduced to a number, looked up in the source warehouse through the queue of the
 * form, and added as a line. That queue is the one `useMoveForm` empties when lines are cleared
 * after a change of the source factory.
 */
import { scanCode } from '@/kit/device'
import { actionQueueOf } from '@/kit/actionQueue'
import { scannedMaterialNo } from '../documents/scannedMaterialNo'
import { batchNoIn } from '../stockQuery/batchNoIn'
import type { StockMoveEdition } from './edition'
import { useMoveForm, type MoveStage } from './useMoveForm'

/** State and actions of a stock move form in which scanned codes add lines. */
export function useStockMove(edition: StockMoveEdition, stage: MoveStage) {
  const { service } = edition
  const move = useMoveForm(edition, stage)
  const { form, add, refuse } = move

  async function scanMaterial(scannedText?: string) {
    if (scannedText === undefined && !form.out.warehouseCode) return refuse('请先选择移出仓库！')
    const text = scannedText ?? (await scanCode())
    if (!text) return
    const code = edition.scannedField === 'batchNo' ? batchNoIn(text) : scannedMaterialNo(text)
    if (!code) return refuse('暂无数据')
    await actionQueueOf(form).addEntry(
      async () => {
        // Copies both places too, as the form may change during the request and the line must get
        // the place for which its stock was queried.
        const from = { ...form, out: { ...form.out }, in: { ...form.in } }
        const outWarehouseCode = from.out.warehouseCode
        if (!outWarehouseCode) return void refuse('请先选择移出仓库！')
        if (edition.repeatedText && form.lines.some(({ batchNo }) => batchNo === code)) return void refuse(edition.repeatedText)
        const { data } = await service.queryStockMoveItem({ [edition.scannedField]: code, outWarehouseCode })
        return data ? { data, from } : void refuse('暂无数据')
      },
      ({ data, from }) => add([data], from, edition.scannedKey),
    )
  }

  move.onScan(scanMaterial)

  return { ...move, scanMaterial }
}
