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
      (whole![plan] ?? []).filter(line => countOf(line) < Number(line.detailPage?.total ?? 0)).map(line => ({ plan, line })),
    )
    if (!short.length) break
    const next = await ask(page)
    isLast = true
    for (const { plan, line } of short) {
      const known = new Set(line.detailList?.map(({ id }) => id))
      const more = next?.[plan]?.find(({ productCode }) => productCode === line.productCode)?.detailList ?? []
      const added = more.filter(({ id }) => !known.has(id))
      line.detailList = [...(line.detailList ?? []), ...added]
      isLast &&= !added.length
    }
  }
  return whole
}
