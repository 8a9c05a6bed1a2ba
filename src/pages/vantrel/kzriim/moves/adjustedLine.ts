import { fromAuxiliary, fromMain } from '@/business/warehouse/live/quantities'
import type { LyingQuantity, Quantity, StockBatch } from '@/business/warehouse/live/service'
import type { MoveLine, MoveQuantity } from '@/business/warehouse/moves/move'
import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'

/** A batch at a place: how much of it lay where, and how much of it lies where from now on. */
export interface AdjustedLine extends MoveLine, StockBatch {
  unitName?: string
  /** The new quantity was typed: it no longer follows the one before. */
  isAdjusted?: boolean
}

export const isNegative = (value: Quantity) => decimal(value).lt(0)

const names: Record<MoveQuantity, string> = {
  outMoveQuantity: '调前数量',
  outAuxiliaryMoveQuantity: '调前数量辅',
  moveQuantity: '调整数量',
  auxiliaryMoveQuantity: '调整数量辅',
}

/** As long as nothing else was typed, as much lies there from now on as before. */
function follow(line: AdjustedLine) {
  if (line.isAdjusted) return
  line.moveQuantity = line.outMoveQuantity
  line.auxiliaryMoveQuantity = line.outAuxiliaryMoveQuantity
}

/** A quantity was typed: gives what is wrong with it, or fills in what follows from it. */
export function typed(line: AdjustedLine, field: MoveQuantity): string | undefined {
  const isBefore = field.startsWith('out')
  const [main, auxiliary] = isBefore
    ? (['outMoveQuantity', 'outAuxiliaryMoveQuantity'] as const)
    : (['moveQuantity', 'auxiliaryMoveQuantity'] as const)
  if (isNegative(line[field])) {
    line[main] = line[auxiliary] = ''
    return `${names[field]}需大于等于0！`
  }
  if (field === main) {
    const { quantity, auxiliaryQuantity } = fromMain(line, line[main])
    line[main] = quantity ?? ''
    // Without a relation between the units nothing follows.
    if (!decimal(line.coefficient).eq(0)) line[auxiliary] = auxiliaryQuantity ?? ''
  } else if (!isNull(line[auxiliary])) line[main] = fromAuxiliary(line, { quantity: line[main] }, line[auxiliary]).quantity ?? ''
  if (isBefore) follow(line)
  else line.isAdjusted = true
  return undefined
}

/** The batch is said to have lain elsewhere: what was proposed for the place before no longer counts. */
export function liesElsewhere(line: AdjustedLine) {
  const isProposed = String(line.outMoveQuantity ?? '') === String(line.availableQuantity ?? '')
  line.availableQuantity = line.auxiliaryStockQuantity = undefined
  if (!isProposed) return
  line.outMoveQuantity = line.outAuxiliaryMoveQuantity = ''
  follow(line)
}

/** What lies there is proposed, unless a quantity was typed. */
export function foundThere(line: AdjustedLine, { stockQuantity, auxiliaryStockQuantity }: LyingQuantity) {
  line.availableQuantity = Number(stockQuantity ?? 0)
  line.auxiliaryStockQuantity = Number(auxiliaryStockQuantity ?? 0)
  if (!isNull(line.outMoveQuantity)) return
  line.outMoveQuantity = line.availableQuantity
  line.outAuxiliaryMoveQuantity = line.auxiliaryStockQuantity
  follow(line)
}
