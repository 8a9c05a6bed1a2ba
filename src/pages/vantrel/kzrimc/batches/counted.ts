import { classicWays, type ArrivalWays } from '@/business/purchasing/arrivals/useArrival'
import type { Delivered } from '@/business/purchasing/delivered'
import type { PurchasingEdition } from '@/business/purchasing/edition'
import type { ArrivalLine } from '@/business/purchasing/records'
import { decimal, formatNum } from '@/utils/decimal'
import { batchesOf, totalOf } from './batches'

/** Of a single batch, as much has come as was counted. Of several, only the user knows how much of each. */
export function isSplit({ batchNoInfoList: batches, convertShipQuantity }: ArrivalLine) {
  const isWhole = batches?.length === 1 && decimal(batches[0].quantity).eq(decimal(convertShipQuantity))
  return !!batches?.length && !isWhole
}

/** Where goods come in batches, these are counted too. */
export function countedWays(edition: PurchasingEdition, delivered: Delivered): ArrivalWays {
  const ways = classicWays(edition, delivered)
  const inBatches = (line: ArrivalLine) => totalOf(batchesOf(line))
  return {
    ...ways,
    lineFault(lines, status) {
      const fault = ways.lineFault(lines, status)
      if (fault || status !== 'confirmed') return fault
      const line = lines.find(found => isSplit(found) && !decimal(found.arrivalQuantity).eq(inBatches(found)))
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
