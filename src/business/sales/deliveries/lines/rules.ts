import { decimal, storedNumber } from '@/utils/decimal'
import { failures, firstFaultyByRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { isNone } from '../../lines/rules'
import type { DeliveryEdition } from '../edition'
import type { DeliveredFrom, DeliveryLimits, DeliveryLine } from '../records'
import { inDeliveryUnits } from './units'

interface Asked {
  limits: DeliveryLimits
  /** The goods are inspected before they leave. */
  isInspected: boolean
}
type Rules = Rule<Asked & { line: DeliveryLine }>[]
/** What is wrong first with lines, and with which of them. */
export type FindFault = (lines: DeliveryLine[], asked: Asked) => { text: string; line: DeliveryLine } | undefined

const isLess = (one: unknown, other: unknown) => decimal(one).lt(decimal(other))
const isOpen = (line: DeliveryLine) => isNull(line.omDeliverstock)
export const priceOpen = '单价不能为空'
/** The stock of its warehouse could not be looked up. Chosen once more, the warehouse is asked again. */
export const lacksStock = (line: DeliveryLine) => !isOpen(line) && line.stockNum === null
export const stockUnknown = '未查到可用库存，请重新选择发货仓库'
/** Nobody knows it before the service has said so, for which the sender waits. */
const isShort = (line: DeliveryLine) =>
  line.stockNum !== undefined && !lacksStock(line) && isLess(line.stockNum, line.omDeliverquantity)

/** One after the other for all lines: the first that breaks a rule is named by its product. */
const byProduct =
  (rules: Rules): FindFault =>
  (lines, asked) => {
    const found = firstFaultyByRule(
      rules,
      lines.map(line => ({ ...asked, line })),
    )
    if (!found) return undefined
    const { line } = found.entry
    return { text: `${line.omProductmodel}${found.fault}`, line }
  }

const placed: Rules = [
  [({ line, isInspected }) => isInspected && isOpen(line), '：需要质量检测时发货仓库不能为空！'],
  [({ line, limits }) => limits.requiredStock && isOpen(line), ': 发货仓库不能为空'],
]
const inUnits: Rules = [
  ...placed,
  [({ line }) => isNone(line.deliverUnitQuantity), '：本次发货数量不能为零'],
  // The warehouse issues main units, and would be asked for none.
  [({ line }) => isNone(line.omDeliverquantity) && isNone(line.meteringCoefficient), '：转换系数不能为零'],
  [({ line }) => storedNumber(line.omDeliverquantity) === 0, '：本次发货数量不能为零'],
  [({ line }) => inDeliveryUnits.lacksPrice(line), `：${priceOpen}`],
]

/** Products that nobody has ordered. Vantrel. */
export const withoutLimit = byProduct(inUnits)

/** No more than was ordered. Vantrel and lumbrisk. */
export const withinOrder = byProduct([
  ...inUnits,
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

/** No more than still waits, nor than is in stock. Quondel and bremoth. */
export const withinStock = byProduct([
  ...placed,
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

const numbered: Rules = [
  [({ line }) => isNone(line.omDeliverquantity), '本次发货数量不能为零'],
  [({ line }) => isNone(line.meteringCoefficient), '转换系数不能为零'],
  [({ line, limits }) => limits.requiredStock && isOpen(line), '发货仓库不能为空'],
  [
    ({ line }) => (['deliverUnitQuantity', 'omTaxrate', 'deliverUnitPrice'] as const).some(name => isNull(line[name])),
    '产品信息填写完整',
  ],
  [({ line }) => inDeliveryUnits.lacksPrice(line), priceOpen],
  [({ line, limits }) => limits.checkAvailable && lacksStock(line), stockUnknown],
  [({ line, limits }) => limits.checkAvailable && isShort(line), '所选仓库可用库存不足'],
]
/** All that is wrong with all lines, which are named by their numbers. Lumbrisk, for products that nobody has ordered. */
export const allFaults: FindFault = (lines, asked) => {
  const found = lines.flatMap((line, at) =>
    failures(numbered, { ...asked, line }).map(fault => ({ line, text: `行[${at + 1}]${fault}` })),
  )
  return found.length ? { line: found[0].line, text: found.map(({ text }) => text).join() } : undefined
}

/** What is wrong with the lines of a delivery before it is sent, and with which of them first. */
export const lineFault = (
  lines: DeliveryLine[],
  { edition, from, ...asked }: Asked & { edition: Pick<DeliveryEdition, 'lineFaults'>; from: DeliveredFrom },
) => edition.lineFaults[from]?.(lines, asked)
