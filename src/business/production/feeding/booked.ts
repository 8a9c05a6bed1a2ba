import type { FedBatch, FeedingLine } from '@/api/production'
import { decimal } from '@/utils/decimal'
import type { FeedingDetail } from '../records'
import { numberOf } from './entries'

/** What was fed each time, where an entry puts together all that came with one document. */
export const partsOf = ({ noDtailList }: FeedingLine, { pickTaskNo }: FedBatch) =>
  (noDtailList ?? []).filter(part => pickTaskNo && part.pickTaskNo === pickTaskNo)

/** What a line got each time. */
function feedingsOf(line: FeedingLine): FedBatch[] {
  const { productCode, detailList } = line
  return [line, ...(detailList ?? [])].flatMap(batch => {
    const parts = partsOf(line, batch)
    return (parts.length ? parts : [batch]).map(part => ({ ...part, productCode, productBatchNo: numberOf(batch) }))
  })
}

/** Each time something was fed to a task. */
const allFeedings = ({ recordDetailList, detailList, bomDetailList }: FeedingDetail) =>
  [recordDetailList, detailList, bomDetailList].flatMap(lines => (lines ?? []).flatMap(feedingsOf)).filter(({ id }) => id)

export const feedingIds = (detail: FeedingDetail | null) => new Set(detail && allFeedings(detail).map(({ id }) => String(id)))

/** Those of the sent batches that the task has got since it had what `before` names. Others may have fed it meanwhile. */
export function bookedOf(sent: FedBatch[], before: Set<string>, detail: FeedingDetail | null): FedBatch[] {
  const added = detail ? allFeedings(detail).filter(({ id }) => !before.has(String(id))) : []
  return sent.filter(({ productCode, productBatchNo, feedingQuantity }) => {
    const at = added.findIndex(
      fed =>
        fed.productCode === productCode &&
        fed.productBatchNo === productBatchNo &&
        decimal(fed.feedingQuantity).eq(decimal(feedingQuantity)),
    )
    return at >= 0 && added.splice(at, 1).length > 0
  })
}
