/*
 * Checks quantities and warehouses of return lines, comparing decimals so that 0.3 does not exceed
 * a stored `0.300000`.
 */
import { decimal } from '@/utils/decimal'
import { failures, type Rule } from '@/utils/rules'
import type { ReturnLine } from './records'

/**
 * An empty quantity fails here just like 0.
 */
const hasNone: Rule<ReturnLine> = [({ applyQuantity }) => !decimal(applyQuantity).gt(0), '申请退料数量必须大于0']
const hasTooMuch: Rule<ReturnLine> = [
  ({ applyQuantity, ableApplyQuantity }) => decimal(applyQuantity).gt(decimal(ableApplyQuantity)),
  '申请退料数量不可大于可退料数量',
]

export const quantityRules = [hasNone, hasTooMuch]
/**
 * The warehouse comes first, so its fault precedes those of the quantity.
 */
const lineRules: Rule<ReturnLine>[] = [[({ warehouseCode }) => !warehouseCode, '仓库不可为空'], ...quantityRules]

/** Returns all faults of the lines in one message. */
export const linesFault = (lines: ReturnLine[]) =>
  lines.flatMap((line, index) => failures(lineRules, line).map(fault => `行[${index + 1}]${fault}`)).join(',')
