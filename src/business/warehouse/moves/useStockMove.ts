import { scanCode } from '@/kit/device'
import { turnsOf } from '@/kit/turns'
import { materialOn } from '../documents/materialOn'
import { batchNoIn } from '../stockQuery/batchNoIn'
import type { StockMoveEdition } from './edition'
import { useMoveForm, type MoveStage } from './useMoveForm'

/** A stock move that is being written. What is scanned for it becomes a line at once. */
export function useStockMove(edition: StockMoveEdition, stage: MoveStage) {
  const { service } = edition
  const move = useMoveForm(edition, stage)
  const { form, add, refuse } = move

  async function scanWl(scanned?: string) {
    if (scanned === undefined && !form.out.warehouseCode) return refuse('请先选择移出仓库！')
    const text = scanned ?? (await scanCode())
    if (!text) return
    const code = edition.scanned === 'batchNo' ? batchNoIn(text) : materialOn(text)
    if (!code) return refuse('暂无数据')
    await turnsOf(form).add(
      async () => {
        const from = { ...form, out: { ...form.out }, in: { ...form.in } }
        const outWarehouseCode = from.out.warehouseCode
        if (!outWarehouseCode) return void refuse('请先选择移出仓库！')
        if (edition.repeated && form.lines.some(({ batchNo }) => batchNo === code)) return void refuse(edition.repeated)
        const { data } = await service.queryStockMoveItem({ [edition.scanned]: code, outWarehouseCode })
        return data ? { data, from } : void refuse('暂无数据')
      },
      ({ data, from }) => add([data], from, edition.scannedKey),
    )
  }

  move.onScan(scanWl)

  return { ...move, scanWl }
}
