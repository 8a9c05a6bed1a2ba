import { fromAuxiliary, fromMain } from '@/business/warehouse/live/quantities'
import type { StockAtPlace, Quantity, StockBatch } from '@/business/warehouse/live/service'
import type { MoveLine, MoveQuantity } from '@/business/warehouse/moves/move'
import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'

/** A batch whose stock is adjusted: place and quantity before and after. */
export interface AdjustedLine extends MoveLine, StockBatch {
  unitName?: string
  /** Whether the user has entered the new quantity, so that it no longer follows the old one. */
  isAdjusted?: boolean
}

export const isNegative = (value: Quantity) => decimal(value).lt(0)

const fieldLabels: Record<MoveQuantity, string> = {
  outMoveQuantity: '调前数量',
  outAuxiliaryMoveQuantity: '调前数量辅',
  moveQuantity: '调整数量',
  auxiliaryMoveQuantity: '调整数量辅',
}

/** Copies the old quantity to the new one, unless the user has entered a new quantity. */
function copyOldQuantity(line: AdjustedLine) {
  if (line.isAdjusted) return
  line.moveQuantity = line.outMoveQuantity
  line.auxiliaryMoveQuantity = line.outAuxiliaryMoveQuantity
}

/** Checks a quantity that the user has entered and calculates the others from it. Returns a text if it is invalid. */
export function applyQuantity(line: AdjustedLine, field: MoveQuantity): string | undefined {
  const isOldQuantity = field.startsWith('out')
  const [main, auxiliary] = isOldQuantity
    ? (['outMoveQuantity', 'outAuxiliaryMoveQuantity'] as const)
    : (['moveQuantity', 'auxiliaryMoveQuantity'] as const)
  if (isNegative(line[field])) {
    line[main] = line[auxiliary] = ''
    return `${fieldLabels[field]}需大于等于0！`
  }
  if (field === main) {
    const { quantity, auxiliaryQuantity } = fromMain(line, line[main])
    line[main] = quantity ?? ''
    // Without a relation between the units nothing follows.
    if (!decimal(line.coefficient).eq(0)) line[auxiliary] = auxiliaryQuantity ?? ''
  } else if (!isNull(line[auxiliary])) line[main] = fromAuxiliary(line, { quantity: line[main] }, line[auxiliary]).quantity ?? ''
  if (isOldQuantity) copyOldQuantity(line)
  else line.isAdjusted = true
  return undefined
}

/** Called when the old place changes: removes the quantities that were proposed for the previous one. */
export function resetProposal(line: AdjustedLine) {
  const isProposed = String(line.outMoveQuantity ?? '') === String(line.availableQuantity ?? '')
  line.availableQuantity = line.auxiliaryStockQuantity = undefined
  if (!isProposed) return
  line.outMoveQuantity = line.outAuxiliaryMoveQuantity = ''
  copyOldQuantity(line)
}

/** Proposes the stock of the old place as the old quantity, unless the user has entered one. */
export function proposeStock(line: AdjustedLine, { stockQuantity, auxiliaryStockQuantity }: StockAtPlace) {
  line.availableQuantity = Number(stockQuantity ?? 0)
  line.auxiliaryStockQuantity = Number(auxiliaryStockQuantity ?? 0)
  if (!isNull(line.outMoveQuantity)) return
  line.outMoveQuantity = line.availableQuantity
  line.outAuxiliaryMoveQuantity = line.auxiliaryStockQuantity
  copyOldQuantity(line)
}
