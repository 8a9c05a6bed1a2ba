/*
 * Checks return lines for a warehouse and a valid quantity, and joins all faults into one text
 * with lines counted from 1.
 */
import { decimal } from '@/utils/decimal'
import { failures, type Rule } from '@/utils/rules'
import type { ReturnLine } from './records'

/**
 * With 5 returnable, 0 fails here, 6 fails `hasTooMuch`, and 5 passes both.
 */
const hasNone: Rule<ReturnLine> = [({ applyQuantity }) => !decimal(applyQuantity).gt(0), '申请退料数量必须大于0']
const hasTooMuch: Rule<ReturnLine> = [
  ({ applyQuantity, ableApplyQuantity }) => decimal(applyQuantity).gt(decimal(ableApplyQuantity)),
  '申请退料数量不可大于可退料数量',
]

export const quantityRules = [hasNone, hasTooMuch]
const lineRules: Rule<ReturnLine>[] = [[({ warehouseCode }) => !warehouseCode, '仓库不可为空'], ...quantityRules]

/** All that is wrong with the lines, in their order. */
export const linesFault = (lines: ReturnLine[]) =>
  lines.flatMap((line, at) => failures(lineRules, line).map(fault => `行[${at + 1}]${fault}`)).join(',')
