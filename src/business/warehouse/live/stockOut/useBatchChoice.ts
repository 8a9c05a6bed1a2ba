import { ReportedError } from '@/kit/reportedError'
import { useReply } from '@/kit/reply'
import type { StockOutLine } from '../service'
import { choiceFrom, type BatchChoice } from './batches'
import { batchesOf } from './entries'
import type { LiveStockOutState } from './useStockOutWork'

/** Loads the batches of a line's material in the warehouse, with the initial selection. */
export function useBatchChoice(
  { service, workPlace, work, untilLoaded, lineNow }: LiveStockOutState,
  selectedLine: StockOutLine,
) {
  const choice = useReply<BatchChoice>(
    async () => {
      const { factoryCode, warehouseCode } = workPlace.place.value
      const place = { factoryCode, warehouseCode, materialNo: selectedLine.materialNo }
      // Reload the entries, since a colleague may have added some and storing replaces all batches of the line.
      void work.reload()
      const [{ data: stock }, isKnown] = await Promise.all([service.getAppBatchNos(place), untilLoaded()])
      const line = lineNow(selectedLine)
      if (!isKnown || !line) throw new ReportedError('加载失败')
      const storedEntries = batchesOf(line)
      if (storedEntries.length) return choiceFrom(stock ?? [], storedEntries, [])
      const { id: createRelationId, stockOutId, auxiliaryUnitMeasure, coefficient, batchControl } = line
      const lineQuery = { ...place, stockOutId, createRelationId, auxiliaryUnitMeasure, coefficient, batchControl }
      return choiceFrom(stock ?? [], [], (await service.queryRecommendBatchNoInfo(lineQuery)).data ?? [])
    },
    { rows: [], selectedRows: [] },
  )
  void choice.ask()
  return choice
}
