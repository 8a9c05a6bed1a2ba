import type { FeedingLine } from '@/api/production'
import type { FeedingDetail } from '../records'

const plans = ['detailList', 'bomDetailList'] as const
const isIncomplete = ({ detailList, detailPage }: FeedingLine) => (detailList?.length ?? 0) < Number(detailPage?.total ?? 0)

/** Adds the batches of the next page to a line. Returns false if there are no more. */
function addBatches(line: FeedingLine, at: number, nextLines: FeedingLine[]): boolean {
  // Several lines may have the same material.
  const nextLine = [nextLines[at], ...nextLines].find(each => each?.productCode === line.productCode)
  const batches = line.detailList ?? []
  const newBatches = (nextLine?.detailList ?? []).filter(({ id }) => !batches.some(batch => batch.id === id))
  line.detailList = [...batches, ...newBatches]
  return newBatches.length > 0
}

/** Loads all batches of a task. Some services return the batches of a material page by page. */
export async function loadAllBatches(ask: (page: number) => Promise<FeedingDetail | null>): Promise<FeedingDetail | null> {
  const detail = await ask(1)
  const lines = plans.flatMap(plan => (detail?.[plan] ?? []).map((line, at) => ({ plan, line, at })))
  const incompleteLines = () => lines.filter(({ line }) => isIncomplete(line))
  let hasMore = true
  for (let page = 2; hasMore && incompleteLines().length; page += 1) {
    const nextPage = await ask(page)
    hasMore = incompleteLines()
      .map(({ plan, line, at }) => addBatches(line, at, nextPage?.[plan] ?? []))
      .some(Boolean)
  }
  return detail
}
