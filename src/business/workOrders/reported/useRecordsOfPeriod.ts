import { reactive } from 'vue'
import { readDay } from '@/components/dates/spans'
import { usePagedList, type PageRequest } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'

interface Answer<Row> {
  data: { list?: Row[] | null; total?: number } | null
}

/** Which day of the period is selected: the only one, the first one or the last one. */
export type Edge = 'day' | 'first' | 'last'

/**
 * Paged list of the records of one or several days. Each time the page shows, it starts with today. `loadOthers`: loads other
 * data of the same period, such as totals.
 */
export function useRecordsOfPeriod<Row, Query extends object>(
  queryFor: (first: string, last: string) => Query,
  getPage: (query: Query & PageRequest) => Promise<Answer<Row>>,
  loadOthers: (query: Query) => unknown = () => {},
) {
  const days = reactive({ first: readDay(), last: readDay() })
  const periodQuery = () => queryFor(days.first, days.last)
  const list = usePagedList<Row, Query>(periodQuery, async page => (await getPage(page)).data, 20)
  list.endText = '已加载全部'
  const load = () => Promise.all([list.reload(), loadOthers(periodQuery())])

  /** Changes a day. If the period ended before it started, the other day is changed too. */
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
