import { decimal, formatNum } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { OrderedLine } from '../records'

/** How much of an order's line was ordered and has left, and what still waits, or has come back. All in one unit. */
export function orderedFigures(line: OrderedLine, returns = false) {
  // Some editions only sell in main units.
  const isInMain = isNull(line.salesUnitQuantity)
  const [ordered, left] = isInMain ? [line.omQuantity, line.omStockout] : [line.salesUnitQuantity, line.salesStockOut]
  const unit = (isInMain ? line.unitName : line.salesUnitName) ?? ''
  const figure = (caption: string, quantity: unknown) => ({ caption, value: `${formatNum(quantity)} ${unit}`.trim() })
  const waiting = decimal(ordered).minus(decimal(left))
  return [
    figure('订单数量', ordered),
    figure('已出库', left),
    returns ? figure('已退货', line.salesStockReturnNum) : figure('未出库', waiting.lt(0) ? 0 : waiting),
  ]
}
