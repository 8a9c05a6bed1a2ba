import { refuse } from '@/kit/notices/toast'
import { isNull } from '@/utils/tool'

/** A batch below its line. */
export interface BatchOfLine {
  batchNo?: string | null
  quantity?: unknown
  /** Its pieces: stored, or counted. */
  serialNoStockVOList?: unknown[] | null
  serialList?: unknown[] | null
}

/** Whether the user was told that a batch has no quantity yet. */
export function lacksQuantity(batches: { batchNo?: string; quantity?: unknown }[]): boolean {
  const found = batches.find(({ quantity }) => isNull(quantity))
  if (found) refuse(`批次号:${found.batchNo}未填写数量`)
  return !!found
}

/** Said of a batch that was scanned for the material, but is one of another. */
export const otherMaterial = (materialNo: string) => `该批次号非物料: ${materialNo} 的批次号`
