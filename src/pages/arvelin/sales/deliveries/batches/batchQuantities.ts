import { weighsMaterials } from '@/api/industryItem'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import type { Places } from '@/business/sales/lines/currency'
import { roundToMeasure } from '@/components/batches/packs'
import { decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { packetsOf } from '@/utils/packets'
import { isNull, isSameId } from '@/utils/tool'
import type { DeliveryBatch, SentLine } from '../records'

export const isByPackage = ({ saleMethod }: Pick<SentLine, 'saleMethod'>) => saleMethod === 'byLargePackage'

/** Compares the stock records of two batches, or their batch numbers if one has no record. */
export const isSameBatch = (one: DeliveryBatch, other: DeliveryBatch) =>
  isNull(one.shelfModelId) || isNull(other.shelfModelId)
    ? one.batchNo === other.batchNo
    : isSameId(one.shelfModelId, other.shelfModelId)

/**
 * The batch with its whole stock as quantity. For weighed goods, the number of small packets is calculated if the service does
 * not send it.
 */
export function wholeBatch(batch: DeliveryBatch): DeliveryBatch {
  const { availableQuantity, grammage, batchNoUnitNum } = batch
  const batchInFull = { ...batch, quantity: availableQuantity ?? 0 }
  if (!weighsMaterials()) return batchInFull
  // `batchNoUnitNum` may include packets on other shelves, so `unitNum` is preferred.
  const storedPackets = [batch.unitNum, batchNoUnitNum].find(packets => Number(packets))
  const unitNum = storedPackets ?? reserveDecimal(packetsOf(availableQuantity, grammage), 2)
  return { ...batchInFull, batchNoUnitNum: batchNoUnitNum || unitNum, unitNum }
}

/** Sum of the batches of a line, in large packages or in its unit, depending on the way of sale. */
function sumOfBatches(line: SentLine, packets: 'unitNum' | 'multipleUnitNum', quantity: 'quantity' | 'multipleQuantity') {
  const batches = line.batchNoList ?? []
  const sum = isByPackage(line)
    ? decimal(sumOf(batches, batch => batch[packets])).div(decimal(line.packageAmount))
    : sumOf(batches, batch => batch[quantity])
  return roundToMeasure(sum, line)
}
const quantityOfBatches = (line: SentLine) => sumOfBatches(line, 'unitNum', 'quantity')

/**
 * Whether the user types the quantity of a line even if it has batches, as for weighed goods sold by the kilogram. All other
 * quantities are the sum of the batches.
 */
export const isTypedByUser = (line: SentLine) => weighsMaterials() && !isByPackage(line)

/** Whether the quantity of a line follows its batches: always if it cannot be typed, else as long as it equals their sum. */
export const followsBatches = (line: SentLine) =>
  !!line.batchNoList?.length && (!isTypedByUser(line) || decimal(line.omDeliverquantity).eq(quantityOfBatches(line)))

/**
 * Fields of a line to update after its batches or their packages have changed. The quantity is only recalculated if `isFollowing`
 * is true, the extra quantity always.
 */
export function fromBatches(line: SentLine, places: Places, isFollowing = true): Partial<SentLine> {
  const omDeliverMultipleQuantity = sumOfBatches(line, 'multipleUnitNum', 'multipleQuantity')
  if (!isFollowing) return { omDeliverMultipleQuantity }
  const unpacked: Partial<SentLine> = { omPackageSize: '', omPackageNum: '', omRemainder: '', omAllPackageNum: '' }
  const updatedLine: SentLine = { ...line, ...unpacked, omDeliverquantity: quantityOfBatches(line) }
  return {
    ...arvelinDeliveries.counting.count(updatedLine, 'omQuantity', places),
    ...unpacked,
    omDeliverquantity: updatedLine.omDeliverquantity,
    omDeliverMultipleQuantity,
  }
}
