import { decimal, storedNumber } from '@/utils/decimal'
import { failures, firstFaultyByRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { isNone } from '../../lines/rules'
import type { DeliveryEdition } from '../edition'
import type { LineOrigin, DeliveryLimits, DeliveryLine } from '../records'
import { deliveryUnitCounting } from './units'

interface CheckContext {
  limits: DeliveryLimits
  /** Whether the goods are inspected before delivery. */
  isInspected: boolean
}
type Rules = Rule<CheckContext & { line: DeliveryLine }>[]
/** Returns the error in the lines, with the first line that has one. */
export type FindFault = (lines: DeliveryLine[], context: CheckContext) => { text: string; line: DeliveryLine } | undefined

const isLess = (one: unknown, other: unknown) => decimal(one).lt(decimal(other))
const lacksWarehouse = (line: DeliveryLine) => isNull(line.omDeliverstock)
export const missingPriceText = '单价不能为空'
/** Whether the stock of the chosen warehouse could not be loaded. Choosing the warehouse again repeats the request. */
export const lacksStock = (line: DeliveryLine) => !lacksWarehouse(line) && line.stockNum === null
export const stockUnknown = '未查到可用库存，请重新选择发货仓库'
/** Whether the stock is too low. A stock that is still loading does not count, since submitting waits for it. */
const isShort = (line: DeliveryLine) =>
  line.stockNum !== undefined && !lacksStock(line) && isLess(line.stockNum, line.omDeliverquantity)

/** Applies one rule after the other to all lines. The message names the product of the first line that breaks one. */
const byProduct =
  (rules: Rules): FindFault =>
  (lines, context) => {
    const faulty = firstFaultyByRule(
      rules,
      lines.map(line => ({ ...context, line })),
    )
    if (!faulty) return undefined
    const { line } = faulty.entry
    return { text: `${line.omProductmodel}${faulty.fault}`, line }
  }

const warehouseRules: Rules = [
  [({ line, isInspected }) => isInspected && lacksWarehouse(line), '：需要质量检测时发货仓库不能为空！'],
  [({ line, limits }) => limits.requiredStock && lacksWarehouse(line), ': 发货仓库不能为空'],
]
const unitRules: Rules = [
  ...warehouseRules,
  [({ line }) => isNone(line.deliverUnitQuantity), '：本次发货数量不能为零'],
  // Without this factor, the quantity in main units that the warehouse issues is unknown.
  [({ line }) => isNone(line.omDeliverquantity) && isNone(line.meteringCoefficient), '：转换系数不能为零'],
  [({ line }) => storedNumber(line.omDeliverquantity) === 0, '：本次发货数量不能为零'],
  [({ line }) => deliveryUnitCounting.lacksPrice(line), `：${missingPriceText}`],
]

/** For products without an order in vantrel. */
export const withoutLimit = byProduct(unitRules)

/** For vantrel and lumbrisk: no more than was ordered. */
export const withinOrder = byProduct([
  ...unitRules,
  [
    ({ line, limits }) =>
      limits.checkAvailable &&
      isLess(line.salesUnitQuantity, decimal(line.deliverUnitQuantity).plus(decimal(line.hasDeliverQuantity))),
    '：本次发货数量与已发货数量的合计不能超过销售数量!',
  ],
  [
    ({ line, limits }) => !limits.checkAvailable && isLess(line.waitDeliverQuantity, line.deliverUnitQuantity),
    '：本次发货数量不能超过待发货数量',
  ],
])

/** For quondel and bremoth: no more than the remaining quantity, nor than is in stock. */
export const withinStock = byProduct([
  ...warehouseRules,
  [({ line }) => isNone(line.omDeliverquantity), '：本次发货数量不能为零'],
  [({ line, limits }) => limits.checkAvailable && lacksStock(line), `：${stockUnknown}`],
  [
    ({ line, limits }) => limits.checkAvailable && (isLess(line.waitDeliverQuantity, line.omDeliverquantity) || isShort(line)),
    '：本次发货数量不能超过可用库存和待发货数量中的最小值',
  ],
  [
    ({ line, limits }) => !limits.checkAvailable && isLess(line.waitDeliverQuantity, line.omDeliverquantity),
    '：本次发货数量不能超过待发货数量',
  ],
])

const numberedRules: Rules = [
  [({ line }) => isNone(line.omDeliverquantity), '本次发货数量不能为零'],
  [({ line }) => isNone(line.meteringCoefficient), '转换系数不能为零'],
  [({ line, limits }) => limits.requiredStock && lacksWarehouse(line), '发货仓库不能为空'],
  [
    ({ line }) => (['deliverUnitQuantity', 'omTaxrate', 'deliverUnitPrice'] as const).some(name => isNull(line[name])),
    '产品信息填写完整',
  ],
  [({ line }) => deliveryUnitCounting.lacksPrice(line), missingPriceText],
  [({ line, limits }) => limits.checkAvailable && lacksStock(line), stockUnknown],
  [({ line, limits }) => limits.checkAvailable && isShort(line), '所选仓库可用库存不足'],
]
/** For products without an order in lumbrisk: lists the errors of all lines, with their line numbers. */
export const allFaults: FindFault = (lines, context) => {
  const faults = lines.flatMap((line, at) =>
    failures(numberedRules, { ...context, line }).map(fault => ({ line, text: `行[${at + 1}]${fault}` })),
  )
  return faults.length ? { line: faults[0].line, text: faults.map(({ text }) => text).join() } : undefined
}

/** The error in the lines of a delivery that is being sent, with the first line that has one. */
export const lineFault = (
  lines: DeliveryLine[],
  { edition, origin, ...context }: CheckContext & { edition: Pick<DeliveryEdition, 'lineFaults'>; origin: LineOrigin },
) => edition.lineFaults[origin]?.(lines, context)
