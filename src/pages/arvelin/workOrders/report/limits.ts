import type { Quantity } from '@/business/workOrders/records'
import { decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

/** Largest quantity, and largest coefficient of a unit. */
export const maxFigure = 999999.999999
export const maxPrice = 9999.9999

/** Result of checking a typed figure: the formatted text, or an empty one with an error message. */
export interface CheckedFigure {
  text: string
  fault?: string
}

/** Checks the weight of a piece in grams. An empty field counts as 0. */
export function checkGrams(value: Quantity | undefined): CheckedFigure {
  const grams = decimal(value)
  const isValid = grams.gte(0) && grams.lte(999.99)
  return isValid ? { text: grams.toFixed(2) } : { text: '', fault: '克重范围0-999.99，最多2位小数！' }
}

export function checkWaste(value: Quantity | undefined): CheckedFigure {
  const waste = decimal(value)
  if (waste.lt(0)) return { text: '', fault: '废料值不可小于0' }
  if (waste.gt(999999.9999)) return { text: '', fault: '废料值最大输入限制为999999.9999' }
  return { text: validatenull(value) ? '' : waste.toFixed(4) }
}
