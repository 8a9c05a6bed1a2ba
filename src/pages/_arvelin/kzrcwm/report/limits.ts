import type { Quantity } from '@/business/workOrders/records'
import { decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

/** The largest quantity, and the largest coefficient of a unit. */
export const largest = 999999.999999
export const largestPrice = 9999.9999

/** What is kept of a typed figure, and why nothing is. */
export interface Kept {
  kept: string
  fault?: string
}

/** The grams of a piece. A field that was emptied says that it weighs nothing. */
export function keptGrams(typed: Quantity | undefined): Kept {
  const grams = decimal(typed)
  const isKept = grams.gte(0) && grams.lte(999.99)
  return isKept ? { kept: grams.toFixed(2) } : { kept: '', fault: '克重范围0-999.99，最多2位小数！' }
}

export function keptWaste(typed: Quantity | undefined): Kept {
  const waste = decimal(typed)
  if (waste.lt(0)) return { kept: '', fault: '废料值不可小于0' }
  if (waste.gt(999999.9999)) return { kept: '', fault: '废料值最大输入限制为999999.9999' }
  return { kept: validatenull(typed) ? '' : waste.toFixed(4) }
}
