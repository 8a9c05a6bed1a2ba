import { classicWays, type ArrivalWays } from '@/business/purchasing/arrivals/useArrival'
import type { Delivered } from '@/business/purchasing/delivered'
import type { PurchasingEdition } from '@/business/purchasing/edition'
import type { ArrivalBatch, ArrivalLine } from '@/business/purchasing/records'
import { decimal, formatNum } from '@/utils/decimal'
import { batchesOf, takeBatches, totalOf } from './batches'

const isSame = (one: unknown, other: unknown) => decimal(one).eq(decimal(other))
const inBatches = (line: ArrivalLine) => totalOf(batchesOf(line))

/** Of a single batch, as much has come as was counted. Of several, only the user knows how much of each. */
export function isSplit({ batchNoInfoList: batches, convertShipQuantity }: ArrivalLine) {
  const isWhole = batches?.length === 1 && [0, convertShipQuantity].some(whole => isSame(batches[0].quantity, whole))
  return !!batches?.length && !isWhole
}

/** The batches of a line are corrected while it is counted. What has come follows them, unless the user has counted otherwise. */
export function countBatches(line: ArrivalLine, batches: ArrivalBatch[]) {
  const isOpen = [0, line.convertShipQuantity, inBatches(line)].some(known => isSame(line.arrivalQuantity, known))
  takeBatches(line, batches)
  if (isOpen) line.arrivalQuantity = inBatches(line)
}

/** Where goods come in batches, these are counted too. */
export function countedWays(edition: PurchasingEdition, delivered: Delivered): ArrivalWays {
  const ways = classicWays(edition, delivered)
  return {
    ...ways,
    lineFault(lines, status) {
      const fault = ways.lineFault(lines, status)
      if (fault || status !== 'confirmed') return fault
      // Batches of which nobody has said how much there is say nothing.
      const line = lines.find(found => isSplit(found) && ![0, found.arrivalQuantity].some(sum => isSame(inBatches(found), sum)))
      if (!line) return undefined
      const [batches, counted] = [inBatches(line), line.arrivalQuantity].map(formatNum)
      return { line, text: `物料代码：${line.itemCode}的批次数量共${batches}，与到货数量${counted}不一致！` }
    },
    counted(line) {
      const quantity = decimal(line.arrivalQuantity).toNumber()
      const batches = isSplit(line) ? line.batchNoInfoList : line.batchNoInfoList?.map(batch => ({ ...batch, quantity }))
      return ways.counted({ ...line, ...(batches && { batchNoInfoList: batches }) })
    },
  }
}
