import { weighsMaterials } from '@/api/industryItem'
import type { Fault } from '@/business/sales/deliveries/checks'
import { lacksStock, missingPriceText, stockUnknown } from '@/business/sales/deliveries/lines/rules'
import type { DeliveryLimits, DeliveryLine } from '@/business/sales/deliveries/records'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import { decimal } from '@/utils/decimal'
import { firstFaultyByRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'

interface DeliveryInput {
  /** Lines to deliver now. */
  lines: DeliveryLine[]
  head: { omDeliverdate: string; omIsinspection: boolean }
  limits: DeliveryLimits
}

const lacksWarehouse = ({ omDeliverstock }: DeliveryLine) => isNull(omDeliverstock)
const lacksQuantity = ({ omDeliverquantity }: DeliveryLine) => !decimal(omDeliverquantity).gt(0)
const exceeds = ({ omDeliverquantity }: DeliveryLine, limit: unknown) => decimal(omDeliverquantity).gt(decimal(limit))

/** Whether the stock has loaded. Sending waits for it, and then checks the lines again. */
const isLoaded = (stock: unknown) => stock !== undefined

function faultyLine(lines: DeliveryLine[], rules: Rule<DeliveryLine>[]): Fault | undefined {
  const faultyEntry = firstFaultyByRule(rules, lines)
  return faultyEntry && { text: faultyEntry.fault, line: faultyEntry.entry }
}

/** The first required value that is missing. */
function missingValue({ lines, head, limits }: DeliveryInput): Fault | undefined {
  if (!head.omDeliverdate) return { text: '请选择要求发货日期' }
  if (!lines.length) return { text: '请选择需发货的产品' }
  return faultyLine(lines, [
    [line => head.omIsinspection && lacksWarehouse(line), '需要质量检测时发货仓库不能为空'],
    [line => limits.requiredStock && lacksWarehouse(line), '发货仓库不能为空'],
    [lacksQuantity, '本次发货数量不能为零'],
    [arvelinDeliveries.counting.lacksPrice, missingPriceText],
  ])
}

/** The first line with too large a quantity. Weighed goods are only limited by the open quantity of the order. */
const excessQuantity = ({ lines, limits }: DeliveryInput) =>
  faultyLine(
    lines,
    limits.checkAvailable && !weighsMaterials()
      ? [
          [lacksStock, stockUnknown],
          [
            line => exceeds(line, line.waitDeliverQuantity) || (isLoaded(line.stockNum) && exceeds(line, line.stockNum)),
            '本次发货数量不能超过可用库存和待发货数量中的最小值',
          ],
        ]
      : [[line => exceeds(line, line.waitDeliverQuantity), '本次发货数量不能超过待发货数量']],
  )

/**
 * Validation errors of a delivery of ordered products. At most one missing value and one excess quantity are reported together.
 */
export const faultsOf = (delivery: DeliveryInput): Fault[] =>
  [missingValue(delivery), excessQuantity(delivery)].filter(fault => !!fault)
