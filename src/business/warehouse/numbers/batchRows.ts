import { refuse } from '@/kit/notices/toast'
import { renewTyped } from '@/kit/typed'
import { isNull, isSameId } from '@/utils/tool'
import type { BatchNoStockEntry, StockInDetailLine } from '../service'

/** A batch below its line. */
export interface BatchOfLine {
  batchNo?: string | null
  quantity?: unknown
  /** Its pieces: stored, or counted. */
  serialNoStockVOList?: unknown[] | null
  serialList?: unknown[] | null
}

type Booked = Pick<StockInDetailLine, 'serialNoStockVOList' | 'batchNoStockVOList'>
/** The pieces of a material come with its line or with its batches. */
export const bookedPieces = ({ serialNoStockVOList, batchNoStockVOList }: Booked) =>
  serialNoStockVOList?.length ? serialNoStockVOList : batchNoStockVOList?.flatMap(batch => batch.serialNoStockVOList ?? [])

/** Whether the user was told that a batch has no quantity yet. */
export function lacksQuantity(batches: { batchNo?: string; quantity?: unknown }[]): boolean {
  const found = batches.find(({ quantity }) => isNull(quantity))
  if (found) refuse(`批次号:${found.batchNo}未填写数量`)
  return !!found
}

/** Said of a batch that was scanned for the material, but is one of another. */
export const otherMaterial = (materialNo: string) => `该批次号非物料: ${materialNo} 的批次号`

const asLines = (entries: BatchNoStockEntry[]) =>
  entries.map(({ batchNoStockId, ...entry }, at) => ({ ...entry, id: batchNoStockId || undefined, row_id: `new-${at}` }))
/** The batches of a line after they were stored anew, by a colleague or by a call whose answer was lost: what was entered here stays. */
export function renewedBatches(shown: BatchNoStockEntry[], before: BatchNoStockEntry[], now: BatchNoStockEntry[]) {
  const form = { lines: asLines(shown) }
  renewTyped(form, { lines: asLines(before) }, { lines: asLines(now) })
  const isThere = (id?: string) => !id || now.some(({ batchNoStockId }) => isSameId(batchNoStockId, id))
  return form.lines
    .filter(({ id }) => isThere(id))
    .map((line): BatchNoStockEntry => {
      const { id, row_id: _, ...entry } = line
      return { ...entry, batchNoStockId: id ?? '' }
    })
}
