import { weighsMaterials } from '@/api/industryItem'
import { missingPriceText } from '@/business/sales/deliveries/lines/rules'
import type { Delivery, DeliveryLimits } from '@/business/sales/deliveries/records'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import { decimal, sumOf } from '@/utils/decimal'
import { firstFaultyByRule, type Rule } from '@/utils/rules'
import { isNull, isSameId } from '@/utils/tool'
import { isByPackage } from '../batches/batchQuantities'
import type { SentLine } from '../records'

/** Whether the user has to choose the way of sale: for weighed goods, unless the delivery was made from an order. */
export const needsSaleMethod = ({ orderSourceFlag }: Pick<Delivery, 'orderSourceFlag'>) =>
  weighsMaterials() && orderSourceFlag !== 'Y'

/**
 * Whether the quantity is limited by the stock. This does not apply to weighed goods, since large packages cannot be compared
 * with it.
 */
export const isLimitedByStock = ({ checkAvailable }: DeliveryLimits) => checkAvailable && !weighsMaterials()
/**
 * Lines of the stored delivery with the same product and warehouse as a line. Their quantities are booked, so the stock may not
 * include them. Those that belong to another one of the current `lines` are left out.
 */
export const bookedLinesOf = ({ id, omProductmodel, omDeliverstock }: SentLine, stored: SentLine[], lines: SentLine[]) =>
  stored
    .filter(
      storedLine => isSameId(storedLine.omProductmodel, omProductmodel) && isSameId(storedLine.omDeliverstock, omDeliverstock),
    )
    .filter(storedLine => isSameId(storedLine.id, id) || !lines.some(line => isSameId(line.id, storedLine.id)))
/** Whether a line needs more than the stock and its booked quantity. If the stock is unknown, only the service checks it. */
export function exceedsStock(line: SentLine, storedLines: SentLine[], lines: SentLine[]) {
  const bookedQuantity = sumOf(bookedLinesOf(line, storedLines, lines), ({ omDeliverquantity }) => omDeliverquantity)
  return !isNull(line.stockNum) && decimal(line.stockNum).plus(bookedQuantity).lt(decimal(line.omDeliverquantity))
}
export const shortageMessage = '所选仓库可用库存不足！'

const isZero = ({ omDeliverquantity: quantity }: SentLine) => quantity === '' || (!isNull(quantity) && decimal(quantity).eq(0))
const isMissing = ({ omDeliverquantity }: SentLine) => isNull(omDeliverquantity)

/** The first validation error in the lines of a delivery, with its line. */
export function lineFault(
  lines: SentLine[],
  limits: DeliveryLimits,
  head: Pick<Delivery, 'orderSourceFlag'>,
  storedLines: SentLine[] = [],
) {
  const rules: Rule<SentLine>[] = [
    [isZero, '存在发货数量为0，请确认！'],
    limits.requiredStock
      ? [line => isMissing(line) || isNull(line.omDeliverstock), '本次发货数量、、发货仓库需要全部填写！']
      : [isMissing, '本次发货数量需要填写！'],
    [arvelinDeliveries.counting.lacksPrice, missingPriceText],
    [line => isLimitedByStock(limits) && exceedsStock(line, storedLines, lines), shortageMessage],
    [({ saleMethod }) => needsSaleMethod(head) && isNull(saleMethod), '销售方式不能为空！'],
    [
      line => weighsMaterials() && isByPackage(line) && (isNull(line.packageAmount) || !line.batchNoList?.length),
      '按大包时，每大包、批次号不能为空!',
    ],
  ]
  return firstFaultyByRule(rules, lines)
}
