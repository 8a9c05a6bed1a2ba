import type { FeedingLine } from '@/api/production'
import type { FeedingDetail } from '../records'

const plans = ['detailList', 'bomDetailList'] as const
const countOf = ({ detailList }: FeedingLine) => detailList?.length ?? 0

/** Some services give the batches of a material by pages. A task is shown with all that it got. */
export async function wholeFeeding(ask: (page: number) => Promise<FeedingDetail | null>): Promise<FeedingDetail | null> {
  const whole = await ask(1)
  let isLast = !whole
  for (let page = 2; !isLast; page += 1) {
    const short = plans.flatMap(plan =>
      (whole![plan] ?? [])
        .map((line, at) => ({ plan, line, at }))
        .filter(({ line }) => countOf(line) < Number(line.detailPage?.total ?? 0)),
    )
    if (!short.length) break
    const next = await ask(page)
    isLast = true
    for (const { plan, line, at } of short) {
      const known = new Set(line.detailList?.map(({ id }) => id))
      const lines = next?.[plan] ?? []
      // A material may stand on several lines.
      const same = [lines[at], ...lines].find(each => each?.productCode === line.productCode)
      const more = same?.detailList ?? []
      const added = more.filter(({ id }) => !known.has(id))
      line.detailList = [...(line.detailList ?? []), ...added]
      isLast &&= !added.length
    }
  }
  return whole
}
