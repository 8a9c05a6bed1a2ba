/*
 * Checks the lines chosen for inspection as a whole; a condition that holds means a fault,
 * reported with the text beside it.
 */
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { InspectionLine } from '../records'

type InspectionQuantities = Pick<InspectionLine, 'arrivalQuantity' | 'currentQuantity'>

/**
 * 30 lines still pass, 31 do not.
 */
const maxLines = 30

/**
 * Quantities are compared as decimals: 12 of 12 passes.
 */
export const inspectionRules: Rule<InspectionQuantities[]>[] = [
  [lines => !lines.length, '没有选中任何记录！'],
  [lines => lines.length > maxLines, `最多不能选择超过${maxLines}条记录！`],
  [lines => lines.some(({ currentQuantity }) => decimal(currentQuantity).lte(0)), '存在本次送检数量小于等于0的情况！'],
  [
    lines => lines.some(({ currentQuantity, arrivalQuantity }) => decimal(currentQuantity).gt(decimal(arrivalQuantity))),
    '存在本次送检数量大于到货数量的情况',
  ],
]
