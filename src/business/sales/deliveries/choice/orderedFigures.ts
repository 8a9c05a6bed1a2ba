import { decimal, formatNum } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { OrderedLine } from '../records'

/**
 * The ordered, delivered and remaining quantity of an order line. With `returns`, the returned one instead of the remaining one.
 */
export function orderedFigures(line: OrderedLine, returns = false) {
  // Editions that sell only in main units have no quantity in sales units.
  const isInMain = isNull(line.salesUnitQuantity)
  const [orderedQuantity, deliveredQuantity] = isInMain
    ? [line.omQuantity, line.omStockout]
    : [line.salesUnitQuantity, line.salesStockOut]
  const unit = (isInMain ? line.unitName : line.salesUnitName) ?? ''
  const figure = (caption: string, quantity: unknown) => ({ caption, value: `${formatNum(quantity)} ${unit}`.trim() })
  const remainingQuantity = decimal(orderedQuantity).minus(decimal(deliveredQuantity))
  return [
    figure('订单数量', orderedQuantity),
    figure('已出库', deliveredQuantity),
    returns ? figure('已退货', line.salesStockReturnNum) : figure('未出库', remainingQuantity.lt(0) ? 0 : remainingQuantity),
  ]
}
