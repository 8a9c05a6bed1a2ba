import { subIndustryItemB } from '@/api/industryItem'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import type { Places } from '@/business/sales/lines/currency'
import { toUnit } from '@/components/batches/packs'
import { decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { packetsOf } from '@/utils/packets'
import { isNull, isSameId } from '@/utils/tool'
import type { DeliveryBatch, SentLine } from '../records'

export const isByPackage = ({ saleMethod }: Pick<SentLine, 'saleMethod'>) => saleMethod === 'byLargePackage'

/** Without a record of its own, a batch is known by its number. */
export const isSameBatch = (one: DeliveryBatch, other: DeliveryBatch) =>
  isNull(one.shelfModelId) || isNull(other.shelfModelId)
    ? one.batchNo === other.batchNo
    : isSameId(one.shelfModelId, other.shelfModelId)

/** All there is of a batch. What is weighed is also counted in small packets, which the service mostly tells. */
export function wholeBatch(batch: DeliveryBatch): DeliveryBatch {
  const { availableQuantity, grammage, batchNoUnitNum } = batch
  const whole = { ...batch, quantity: availableQuantity ?? 0 }
  if (!subIndustryItemB()) return whole
  // The batch may also lie on other shelves, with more packets.
  const told = [batch.unitNum, batchNoUnitNum].find(packets => Number(packets))
  const unitNum = told ?? reserveDecimal(packetsOf(availableQuantity, grammage), 2)
  return { ...whole, batchNoUnitNum: batchNoUnitNum || unitNum, unitNum }
}

/** What the batches of a line come to, in what it is sold by: large packages of several small ones, or its unit. */
function sumOfBatches(line: SentLine, packets: 'unitNum' | 'multipleUnitNum', quantity: 'quantity' | 'multipleQuantity') {
  const batches = line.batchNoList ?? []
  const sum = isByPackage(line)
    ? decimal(sumOf(batches, batch => batch[packets])).div(decimal(line.packageAmount))
    : sumOf(batches, batch => batch[quantity])
  return toUnit(sum, line)
}
const quantityOfBatches = (line: SentLine) => sumOfBatches(line, 'unitNum', 'quantity')

/** How many kilograms are sold is said by the user. All else is as much as its batches. */
export const isSaid = (line: SentLine) => subIndustryItemB() && !isByPackage(line)

/** Whether the quantity of a line is that of its batches: also where nobody has said it, and it was taken from their labels. */
export const followsBatches = (line: SentLine) =>
  !!line.batchNoList?.length && (!isSaid(line) || decimal(line.omDeliverquantity).eq(quantityOfBatches(line)))

/**
 * What follows in a line once it has other batches, or other packages of them. Its quantity `follows` unless somebody has said it; what
 * the customer gets on top, only the batches say.
 */
export function fromBatches(line: SentLine, places: Places, follows = true): Partial<SentLine> {
  const omDeliverMultipleQuantity = sumOfBatches(line, 'multipleUnitNum', 'multipleQuantity')
  if (!follows) return { omDeliverMultipleQuantity }
  const unpacked: Partial<SentLine> = { omPackageSize: '', omPackageNum: '', omRemainder: '', omAllPackageNum: '' }
  const now: SentLine = { ...line, ...unpacked, omDeliverquantity: quantityOfBatches(line) }
  return {
    ...arvelinDeliveries.counting.count(now, 'omQuantity', places),
    ...unpacked,
    omDeliverquantity: now.omDeliverquantity,
    omDeliverMultipleQuantity,
  }
}
