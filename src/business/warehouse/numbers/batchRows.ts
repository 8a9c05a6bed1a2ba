import { showError } from '@/kit/notices/toast'
import { mergeForm } from '@/kit/mergeForm'
import { isNull, isSameId } from '@/utils/tool'
import type { BatchNoStockEntry, StockInDetailLine } from '../service'

/** Batch on the card of a line. */
export interface BatchOfLine {
  batchNo?: string | null
  quantity?: unknown
  /** Serial numbers: stored ones, or those of a stock take. */
  serialNoStockVOList?: unknown[] | null
  serialList?: unknown[] | null
}

type BookedNumbers = Pick<StockInDetailLine, 'serialNoStockVOList' | 'batchNoStockVOList'>
/** Serial numbers of a line. The service returns them with the line or with its batches. */
export const bookedPieces = ({ serialNoStockVOList, batchNoStockVOList }: BookedNumbers) =>
  serialNoStockVOList?.length ? serialNoStockVOList : batchNoStockVOList?.flatMap(batch => batch.serialNoStockVOList ?? [])

/** Whether a batch has no quantity. If so, an error message is shown. */
export function lacksQuantity(batches: { batchNo?: string; quantity?: unknown }[]): boolean {
  const incompleteBatch = batches.find(({ quantity }) => isNull(quantity))
  if (incompleteBatch) showError(`批次号:${incompleteBatch.batchNo}未填写数量`)
  return !!incompleteBatch
}

/** Error message for a scanned batch of another material. */
export const otherMaterialText = (materialNo: string) => `该批次号非物料: ${materialNo} 的批次号`

const asLines = (entries: BatchNoStockEntry[]) =>
  entries.map(({ batchNoStockId, ...entry }, at) => ({ ...entry, id: batchNoStockId || undefined, row_id: `new-${at}` }))
/**
 * Merges the batches of a form with newly stored ones, which come from a colleague or from a request whose response was lost.
 * Input of the user is kept.
 */
export function mergeBatches(
  formBatches: BatchNoStockEntry[],
  formerBatches: BatchNoStockEntry[],
  storedBatches: BatchNoStockEntry[],
) {
  const form = { lines: asLines(formBatches) }
  mergeForm(form, { lines: asLines(formerBatches) }, { lines: asLines(storedBatches) })
  const isStored = (id?: string) => !id || storedBatches.some(({ batchNoStockId }) => isSameId(batchNoStockId, id))
  return form.lines
    .filter(({ id }) => isStored(id))
    .map((line): BatchNoStockEntry => {
      const { id, row_id: _, ...entry } = line
      return { ...entry, batchNoStockId: id ?? '' }
    })
}
