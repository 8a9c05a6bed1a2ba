import { ref, type Ref } from 'vue'
import { tellTogether } from './notices/toast'
import { ignoreRefusal } from './refused'

/** Which page a list is asked for. */
export type PageAsked = { pageNo: number; pageSize: number }

/** Not to be spread into another object: the copy would stay as the list is at that moment. */
export interface PagedList<Row> {
  rows: Row[]
  readonly total: number
  loadStatus: 'loadmore' | 'loading' | 'nomore'
  /** The last page did not come: the next try is the user's. */
  readonly failed: boolean
  /** The rows are those of before: they could not come anew. */
  readonly isOutdated: boolean
  /** The next page comes only once the end is in sight, not ahead of the user: it changes more than the rows. */
  loadsAtEnd?: boolean
  /** What stands below the last row, where a trade has words of its own for it. */
  end?: string
  /** Grows with each answer to a new question. Refreshed, the list still shows the same one. */
  readonly answers: number
  /** Says whether the first page came and still counts: the query may have changed since. */
  reload(): Promise<boolean>
  /** Asks anew for all that was loaded, so that the user keeps the place: for a list in which a row has changed. */
  refresh(): Promise<boolean>
  more(): Promise<void>
}

/** A list that comes page by page. The first page fixes the query; a failed page is asked again, so that no row is missing. */
export function usePagedList<Row, Query extends object>(
  query: () => Query,
  fetch: (page: Query & PageAsked) => Promise<{ list?: Row[] | null; total?: number | null } | null | undefined>,
  pageSize = 5,
): PagedList<Row> {
  const rows = ref([]) as Ref<Row[]>
  const total = ref(0)
  const loadStatus = ref<PagedList<Row>['loadStatus']>('loadmore')
  const failed = ref(false)
  const answers = ref(0)
  let asked: Query | undefined
  let shownQuery = ''
  let pagesLoaded = 0
  /** A row has changed or gone: until all came anew, the next page would leave one out. */
  let isStale = false
  let newest = 0

  async function load(): Promise<boolean> {
    const mine = ++newest
    loadStatus.value = 'loading'
    failed.value = false
    const again = isStale ? Math.max(pagesLoaded, 1) : 0
    try {
      const part = again ? { pageNo: 1, pageSize: pageSize * again } : { pageNo: pagesLoaded + 1, pageSize }
      const page = await fetch({ ...asked!, ...part })
      if (mine !== newest) return false
      const found = page?.list ?? []
      if (!again && pagesLoaded === 0) answers.value += 1
      rows.value = again || pagesLoaded === 0 ? found : rows.value.concat(found)
      total.value = Number(page?.total) || 0
      // A service may give fewer rows at once than it was asked for.
      pagesLoaded = again ? Math.floor(found.length / pageSize) : pagesLoaded + 1
      isStale = false
      shownQuery = JSON.stringify(asked)
      loadStatus.value = found.length && rows.value.length < total.value ? 'loadmore' : 'nomore'
      return true
    } catch (error) {
      // Another page is asked for because he scrolls.
      if (again || !pagesLoaded) tellTogether(error)
      if (mine !== newest) return false
      loadStatus.value = 'loadmore'
      failed.value = true
      ignoreRefusal(error)
      return false
    }
  }

  function reload() {
    asked = { ...query() }
    // Rows of another query must not pass for the answer to this one: a hasty tap would open the wrong record.
    if (shownQuery !== JSON.stringify(asked)) rows.value = []
    pagesLoaded = 0
    isStale = false
    return load()
  }

  function refresh() {
    // Nothing of what was asked for last has come yet.
    if (!asked || shownQuery !== JSON.stringify(asked)) return reload()
    isStale = true
    return load()
  }

  async function more() {
    if (loadStatus.value === 'loadmore') await (asked ? load() : reload())
  }

  return {
    get rows() {
      return rows.value
    },
    set rows(now) {
      rows.value = now
    },
    get total() {
      return total.value
    },
    get loadStatus() {
      return loadStatus.value
    },
    set loadStatus(now) {
      loadStatus.value = now
    },
    get failed() {
      return failed.value
    },
    get isOutdated() {
      return failed.value && rows.value.length > 0 && (isStale || !pagesLoaded)
    },
    get answers() {
      return answers.value
    },
    reload,
    refresh,
    more,
  }
}

/** For a list that the service sends whole: it is asked once, and drawn in pages, since it may be long. */
export function inPages<Row, Query>(ask: (query: Query) => Promise<Row[] | null | undefined>) {
  let whole: Promise<Row[]>
  return async ({ pageNo, pageSize, ...query }: Query & { pageNo: number; pageSize: number }) => {
    if (pageNo === 1) whole = ask(query as Query).then(found => found ?? [])
    const rows = await whole
    return { list: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: rows.length }
  }
}
