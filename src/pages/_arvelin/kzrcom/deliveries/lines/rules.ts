import { subIndustryItemB } from '@/api/industryItem'
import { priceOpen } from '@/business/sales/deliveries/lines/rules'
import type { Delivery, DeliveryLimits } from '@/business/sales/deliveries/records'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import { decimal, sumOf } from '@/utils/decimal'
import { firstFaultyByRule, type Rule } from '@/utils/rules'
import { isNull, isSameId } from '@/utils/tool'
import { isByPackage } from '../batches/reckoned'
import type { SentLine } from '../records'

/** Whoever weighs goods says in which way they are sold, unless an order has said it. */
export const needsWay = ({ orderSourceFlag }: Pick<Delivery, 'orderSourceFlag'>) => subIndustryItemB() && orderSourceFlag !== 'Y'

/** Large packages say nothing of what is in stock. */
export const limitsStock = ({ checkAvailable }: DeliveryLimits) => checkAvailable && !subIndustryItemB()
/**
 * Of the `stored` lines of a delivery those with the same product in the same warehouse. The stock may count without them. What is booked
 * for another one of its `lines` leaves with that one.
 */
export const bookedOf = ({ id, omProductmodel, omDeliverstock }: SentLine, stored: SentLine[], lines: SentLine[]) =>
  stored
    .filter(own => isSameId(own.omProductmodel, omProductmodel) && isSameId(own.omDeliverstock, omDeliverstock))
    .filter(own => isSameId(own.id, id) || !lines.some(line => isSameId(line.id, own.id)))
/** Where nobody knows how much there is, the service finds out. */
export function exceedsStock(line: SentLine, stored: SentLine[], lines: SentLine[]) {
  const booked = sumOf(bookedOf(line, stored, lines), ({ omDeliverquantity }) => omDeliverquantity)
  return !isNull(line.stockNum) && decimal(line.stockNum).plus(booked).lt(decimal(line.omDeliverquantity))
}
export const shortOfStock = '所选仓库可用库存不足！'

const isNothing = ({ omDeliverquantity: quantity }: SentLine) => quantity === '' || (!isNull(quantity) && decimal(quantity).eq(0))
const isUnsaid = ({ omDeliverquantity }: SentLine) => isNull(omDeliverquantity)

/** What is wrong first with the lines of a delivery, and with which of them. */
export function lineFault(
  lines: SentLine[],
  limits: DeliveryLimits,
  head: Pick<Delivery, 'orderSourceFlag'>,
  stored: SentLine[] = [],
) {
  const rules: Rule<SentLine>[] = [
    [isNothing, '存在发货数量为0，请确认！'],
    limits.requiredStock
      ? [line => isUnsaid(line) || isNull(line.omDeliverstock), '本次发货数量、、发货仓库需要全部填写！']
      : [isUnsaid, '本次发货数量需要填写！'],
    [arvelinDeliveries.counting.lacksPrice, priceOpen],
    [line => limitsStock(limits) && exceedsStock(line, stored, lines), shortOfStock],
    [({ saleMethod }) => needsWay(head) && isNull(saleMethod), '销售方式不能为空！'],
    [
      line => subIndustryItemB() && isByPackage(line) && (isNull(line.packageAmount) || !line.batchNoList?.length),
      '按大包时，每大包、批次号不能为空!',
    ],
  ]
  return firstFaultyByRule(rules, lines)
}
