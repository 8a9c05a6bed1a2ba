import { subIndustryItemB } from '@/api/industryItem'
import type { Fault } from '@/business/sales/deliveries/checks'
import { lacksStock, priceOpen, stockUnknown } from '@/business/sales/deliveries/lines/rules'
import type { DeliveryLimits, DeliveryLine } from '@/business/sales/deliveries/records'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import { decimal } from '@/utils/decimal'
import { firstFaultyByRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'

interface Asked {
  /** Those that are to leave now. */
  lines: DeliveryLine[]
  head: { omDeliverdate: string; omIsinspection: boolean }
  limits: DeliveryLimits
}

const isOpen = ({ omDeliverstock }: DeliveryLine) => isNull(omDeliverstock)
const isNone = ({ omDeliverquantity }: DeliveryLine) => !decimal(omDeliverquantity).gt(0)
const exceeds = ({ omDeliverquantity }: DeliveryLine, limit: unknown) => decimal(omDeliverquantity).gt(decimal(limit))

/** Whoever sends waits for what is still looked up, and is asked again then. */
const isKnown = (stock: unknown) => stock !== undefined

function faultyLine(lines: DeliveryLine[], rules: Rule<DeliveryLine>[]): Fault | undefined {
  const found = firstFaultyByRule(rules, lines)
  return found && { text: found.fault, line: found.entry }
}

/** What is missing first. */
function missing({ lines, head, limits }: Asked): Fault | undefined {
  if (!head.omDeliverdate) return { text: '请选择要求发货日期' }
  if (!lines.length) return { text: '请选择需发货的产品' }
  return faultyLine(lines, [
    [line => head.omIsinspection && isOpen(line), '需要质量检测时发货仓库不能为空'],
    [line => limits.requiredStock && isOpen(line), '发货仓库不能为空'],
    [isNone, '本次发货数量不能为零'],
    [arvelinDeliveries.counting.lacksPrice, priceOpen],
  ])
}

/** More leaves than may. Whoever weighs his goods is only held to what was ordered. */
const tooMuch = ({ lines, limits }: Asked) =>
  faultyLine(
    lines,
    limits.checkAvailable && !subIndustryItemB()
      ? [
          [lacksStock, stockUnknown],
          [
            line => exceeds(line, line.waitDeliverQuantity) || (isKnown(line.stockNum) && exceeds(line, line.stockNum)),
            '本次发货数量不能超过可用库存和待发货数量中的最小值',
          ],
        ]
      : [[line => exceeds(line, line.waitDeliverQuantity), '本次发货数量不能超过待发货数量']],
  )

/** What is wrong with a delivery of ordered products: what is missing and what is too much are told together. */
export const faultsOf = (asked: Asked): Fault[] => [missing(asked), tooMuch(asked)].filter(fault => !!fault)
