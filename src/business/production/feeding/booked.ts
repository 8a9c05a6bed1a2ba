import type { FedBatch, FeedingLine } from '@/api/production'
import { decimal } from '@/utils/decimal'
import type { FeedingDetail } from '../records'
import { numberOf } from './entries'

/** Single feedings of a batch, if the service has added up those that came with the same document. */
export const partsOf = ({ noDtailList }: FeedingLine, { pickTaskNo }: FedBatch) =>
  (noDtailList ?? []).filter(part => pickTaskNo && part.pickTaskNo === pickTaskNo)

/** Single feedings of a material line. */
function feedingsOf(line: FeedingLine): FedBatch[] {
  const { productCode, detailList } = line
  return [line, ...(detailList ?? [])].flatMap(batch => {
    const parts = partsOf(line, batch)
    return (parts.length ? parts : [batch]).map(part => ({ ...part, productCode, productBatchNo: numberOf(batch) }))
  })
}

/** Single feedings of a task. */
const allFeedings = ({ recordDetailList, detailList, bomDetailList }: FeedingDetail) =>
  [recordDetailList, detailList, bomDetailList].flatMap(lines => (lines ?? []).flatMap(feedingsOf)).filter(({ id }) => id)

export const feedingIds = (detail: FeedingDetail | null) => new Set(detail && allFeedings(detail).map(({ id }) => String(id)))

/**
 * Returns the batches of `requested` that have been fed to the task. `before`: ids of the feedings before the request. Feedings by
 * others do not count.
 */
export function findFedBatches(requested: FedBatch[], before: Set<string>, detail: FeedingDetail | null): FedBatch[] {
  const newFeedings = detail ? allFeedings(detail).filter(({ id }) => !before.has(String(id))) : []
  return requested.filter(({ productCode, productBatchNo, feedingQuantity }) => {
    const at = newFeedings.findIndex(
      feeding =>
        feeding.productCode === productCode &&
        feeding.productBatchNo === productBatchNo &&
        decimal(feeding.feedingQuantity).eq(decimal(feedingQuantity)),
    )
    return at >= 0 && newFeedings.splice(at, 1).length > 0
  })
}
