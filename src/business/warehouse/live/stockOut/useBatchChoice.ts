import { Refused } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import type { StockOutLine } from '../service'
import { choiceFrom, type BatchChoice } from './batches'
import { batchesOf } from './entries'
import type { StockOutInHand } from './useStockOutWork'

/** The batches of a line's material in the warehouse, with those that are to leave. */
export function useBatchChoice({ service, workPlace, work, known, lineNow }: StockOutInHand, chosenFor: StockOutLine) {
  const choice = useReply<BatchChoice>(
    async () => {
      const { factoryCode, warehouseCode } = workPlace.place.value
      const at = { factoryCode, warehouseCode, materialNo: chosenFor.materialNo }
      // A colleague may have chosen some meanwhile: all batches of a line are kept at once.
      void work.again()
      const [{ data: stock }, isKnown] = await Promise.all([service.getAppBatchNos(at), known()])
      const line = lineNow(chosenFor)
      if (!isKnown || !line) throw new Refused('加载失败')
      const kept = batchesOf(line)
      if (kept.length) return choiceFrom(stock ?? [], kept, [])
      const { id: createRelationId, stockOutId, auxiliaryUnitMeasure, coefficient, batchControl } = line
      const asked = { ...at, stockOutId, createRelationId, auxiliaryUnitMeasure, coefficient, batchControl }
      return choiceFrom(stock ?? [], [], (await service.queryRecommendBatchNoInfo(asked)).data ?? [])
    },
    { rows: [], chosen: [] },
  )
  void choice.ask()
  return choice
}
