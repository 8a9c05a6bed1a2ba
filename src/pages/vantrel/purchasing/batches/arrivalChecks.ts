import { defaultArrivalChecks, type ArrivalChecks } from '@/business/purchasing/arrivals/useArrival'
import type { QuantitySettings } from '@/business/purchasing/deliveredQuantity'
import type { PurchasingEdition } from '@/business/purchasing/edition'
import type { ArrivalBatch, ArrivalLine } from '@/business/purchasing/records'
import { decimal, formatNum } from '@/utils/decimal'
import { batchesOf, setBatches, totalOf } from './batches'

const isSame = (one: unknown, other: unknown) => decimal(one).eq(decimal(other))
const batchTotal = (line: ArrivalLine) => totalOf(batchesOf(line))

/** Whether the batches have quantities of their own. A single batch that holds the whole line follows the counted quantity. */
export function isSplit({ batchNoInfoList: batches, convertShipQuantity }: ArrivalLine) {
  const isWhole = batches?.length === 1 && [0, convertShipQuantity].some(whole => isSame(batches[0].quantity, whole))
  return !!batches?.length && !isWhole
}

/** Corrects the batches of a line during counting. The arrived quantity becomes their total, unless the user has changed it. */
export function correctBatches(line: ArrivalLine, batches: ArrivalBatch[]) {
  const isUnedited = [0, line.convertShipQuantity, batchTotal(line)].some(quantity => isSame(line.arrivalQuantity, quantity))
  setBatches(line, batches)
  if (isUnedited) line.arrivalQuantity = batchTotal(line)
}

/** Checks for an arrival whose batches are counted too. */
export function batchArrivalChecks(edition: PurchasingEdition, quantitySettings: QuantitySettings): ArrivalChecks {
  const defaultChecks = defaultArrivalChecks(edition, quantitySettings)
  return {
    ...defaultChecks,
    lineFault(lines, status) {
      const fault = defaultChecks.lineFault(lines, status)
      if (fault || status !== 'confirmed') return fault
      // Batches without quantities are not compared.
      const line = lines.find(
        candidate => isSplit(candidate) && ![0, candidate.arrivalQuantity].some(total => isSame(batchTotal(candidate), total)),
      )
      if (!line) return undefined
      const [batchText, countedText] = [batchTotal(line), line.arrivalQuantity].map(formatNum)
      return { line, text: `物料代码：${line.itemCode}的批次数量共${batchText}，与到货数量${countedText}不一致！` }
    },
    countedLine(line) {
      const quantity = decimal(line.arrivalQuantity).toNumber()
      const batches = isSplit(line) ? line.batchNoInfoList : line.batchNoInfoList?.map(batch => ({ ...batch, quantity }))
      return defaultChecks.countedLine({ ...line, ...(batches && { batchNoInfoList: batches }) })
    },
  }
}
