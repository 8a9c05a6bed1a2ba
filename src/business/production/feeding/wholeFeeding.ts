import type { FeedingLine } from '@/api/production'
import type { FeedingDetail } from '../records'

const plans = ['detailList', 'bomDetailList'] as const
const isShort = ({ detailList, detailPage }: FeedingLine) => (detailList?.length ?? 0) < Number(detailPage?.total ?? 0)

/** Adds the batches that the next page has for a line. False: it has no more. */
function addBatches(line: FeedingLine, at: number, next: FeedingLine[]): boolean {
  // A material may stand on several lines.
  const same = [next[at], ...next].find(each => each?.productCode === line.productCode)
  const known = line.detailList ?? []
  const added = (same?.detailList ?? []).filter(({ id }) => !known.some(batch => batch.id === id))
  line.detailList = [...known, ...added]
  return added.length > 0
}

/** Some services give the batches of a material by pages. A task is shown with all that it got. */
export async function wholeFeeding(ask: (page: number) => Promise<FeedingDetail | null>): Promise<FeedingDetail | null> {
  const whole = await ask(1)
  const lines = plans.flatMap(plan => (whole?.[plan] ?? []).map((line, at) => ({ plan, line, at })))
  const short = () => lines.filter(({ line }) => isShort(line))
  let hasMore = true
  for (let page = 2; hasMore && short().length; page += 1) {
    const next = await ask(page)
    hasMore = short()
      .map(({ plan, line, at }) => addBatches(line, at, next?.[plan] ?? []))
      .some(Boolean)
  }
  return whole
}
