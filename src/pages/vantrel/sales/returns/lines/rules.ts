import { missingPriceText } from '@/business/sales/deliveries/lines/rules'
import { isNone } from '@/business/sales/lines/rules'
import { storedNumber } from '@/utils/decimal'
import { firstFaultyByRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { ReturnLine } from '../records'
import { returnCounting } from './units'

const rules: Rule<ReturnLine>[] = [
  [({ omReturnStock }) => isNull(omReturnStock), '退货仓库不能为空'],
  [line => isNone(line.returnUnitQuantity), line => `${line.omProductmodel}：本次退货数量不能为零`],
  // With a factor of 0, the quantity in main units would be 0 too.
  [line => isNone(line.meteringCoefficient), line => `${line.omProductmodel}：转换系数不能为零`],
  [line => storedNumber(line.omReturnQuantity) === 0, line => `${line.omProductmodel}：本次退货数量不能为零`],
  [returnCounting.lacksPrice, line => `${line.omProductmodel}：${missingPriceText}`],
]

/** First fault in the lines of a return, and the line that has it. */
export const returnFault = (lines: ReturnLine[]) => firstFaultyByRule(rules, lines)
