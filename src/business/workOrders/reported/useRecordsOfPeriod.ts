import { reactive } from 'vue'
import { readDay } from '@/components/dates/spans'
import { usePagedList, type PageAsked } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'

interface Answer<Row> {
  data: { list?: Row[] | null; total?: number } | null
}

/** What is picked: the only day, or the first or the last one. */
export type Edge = 'day' | 'first' | 'last'

/**
 * Records of one or several days, page by page. Each time the page shows, it begins with those of today. `alsoAsk`: for what else
 * depends on the days, such as totals.
 */
export function useRecordsOfPeriod<Row, Asked extends object>(
  asked: (first: string, last: string) => Asked,
  getPage: (asked: Asked & PageAsked) => Promise<Answer<Row>>,
  alsoAsk: (asked: Asked) => unknown = () => {},
) {
  const days = reactive({ first: readDay(), last: readDay() })
  const question = () => asked(days.first, days.last)
  const list = usePagedList<Row, Asked>(question, async page => (await getPage(page)).data, 20)
  list.end = '已加载全部'
  const load = () => Promise.all([list.reload(), alsoAsk(question())])

  /** No period ends before it starts: the other day moves along. */
  function choose(edge: Edge, day: string) {
    const first = edge === 'last' && days.first < day ? days.first : day
    const last = edge === 'first' && days.last > day ? days.last : day
    Object.assign(days, { first, last })
    return load()
  }
  usePage().onShow(() => choose('day', readDay()))

  return { days, list, load, choose }
}

export type RecordsOfPeriod<Row> = ReturnType<typeof useRecordsOfPeriod<Row, object>>
