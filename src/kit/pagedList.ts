import { ref, type Ref } from 'vue'
import { showWithLastSuccess } from './notices/toast'
import { ignoreReportedError } from './reportedError'

/** The requested page of a list. */
export type PageRequest = { pageNo: number; pageSize: number }

/** Its fields are getters: spread into another object, they would keep their current values. */
export interface PagedList<Row> {
  rows: Row[]
  readonly total: number
  loadStatus: 'loadmore' | 'loading' | 'nomore'
  /** Whether the latest call has failed. Only the user can repeat it. */
  readonly hasFailed: boolean
  /** Whether the rows are outdated, since reloading them has failed. */
  readonly isOutdated: boolean
  /** Loads the next page only when the end is in sight, not ahead of the user: it changes more than the rows. */
  loadsOnlyAtEnd?: boolean
  /** Text below the last row, where a trade has its own. */
  endText?: string
  /** Counts how often the list was loaded from the start. A refresh does not count, since it shows the same list. */
  readonly loadCount: number
  /** Loads the first page. Returns false if that failed, or if a newer call has replaced it. */
  reload(): Promise<boolean>
  /** Reloads all loaded pages after a row has changed, so that the user keeps the scroll position. */
  refresh(): Promise<boolean>
  loadMore(): Promise<void>
}

/**
 * A list that is loaded page by page. All pages use the query of the first one. A failed page is loaded again, so that no row is
 * missing.
 */
export function usePagedList<Row, Query extends object>(
  query: () => Query,
  fetch: (page: Query & PageRequest) => Promise<{ list?: Row[] | null; total?: number | null } | null | undefined>,
  pageSize = 5,
): PagedList<Row> {
  const rows = ref([]) as Ref<Row[]>
  const total = ref(0)
  const loadStatus = ref<PagedList<Row>['loadStatus']>('loadmore')
  const hasFailed = ref(false)
  const loadCount = ref(0)
  let activeQuery: Query | undefined
  let shownQuery = ''
  let pagesLoaded = 0
  /** A row has changed or was removed: until all pages are reloaded, the next one would leave a row out. */
  let isStale = false
  let latestCall = 0

  async function load(): Promise<boolean> {
    const ownCall = ++latestCall
    loadStatus.value = 'loading'
    hasFailed.value = false
    // The last page may be incomplete, and is refreshed as well.
    const pagesToRefresh = isStale ? Math.max(pagesLoaded, Math.ceil(rows.value.length / pageSize), 1) : 0
    try {
      const range = pagesToRefresh ? { pageNo: 1, pageSize: pageSize * pagesToRefresh } : { pageNo: pagesLoaded + 1, pageSize }
      const page = await fetch({ ...activeQuery!, ...range })
      if (ownCall !== latestCall) return false
      const pageRows = page?.list ?? []
      if (!pagesToRefresh && pagesLoaded === 0) loadCount.value += 1
      rows.value = pagesToRefresh || pagesLoaded === 0 ? pageRows : rows.value.concat(pageRows)
      total.value = Number(page?.total) || 0
      // A service may return fewer rows than requested.
      pagesLoaded = pagesToRefresh ? Math.floor(pageRows.length / pageSize) : pagesLoaded + 1
      isStale = false
      shownQuery = JSON.stringify(activeQuery)
      loadStatus.value = pageRows.length && rows.value.length < total.value ? 'loadmore' : 'nomore'
      return true
    } catch (error) {
      // Further pages are loaded by scrolling, and have nothing to do with the last success message.
      if (pagesToRefresh || !pagesLoaded) showWithLastSuccess(error)
      if (ownCall !== latestCall) return false
      loadStatus.value = 'loadmore'
      hasFailed.value = true
      ignoreReportedError(error)
      return false
    }
  }

  function reload() {
    activeQuery = { ...query() }
    // The rows of another query are removed: a hasty tap would open the wrong record.
    if (shownQuery !== JSON.stringify(activeQuery)) rows.value = []
    pagesLoaded = 0
    isStale = false
    return load()
  }

  function refresh() {
    // No page of the current query has been loaded yet.
    if (!activeQuery || shownQuery !== JSON.stringify(activeQuery)) return reload()
    isStale = true
    return load()
  }

  async function loadMore() {
    if (loadStatus.value === 'loadmore') await (activeQuery ? load() : reload())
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
    get hasFailed() {
      return hasFailed.value
    },
    get isOutdated() {
      return hasFailed.value && rows.value.length > 0 && (isStale || !pagesLoaded)
    },
    get loadCount() {
      return loadCount.value
    },
    reload,
    refresh,
    loadMore,
  }
}

/**
 * Pages a list that the service sends as a whole, since it may be too long to be drawn at once. It is loaded with its first page.
 */
export function paginate<Row, Query>(load: (query: Query) => Promise<Row[] | null | undefined>) {
  let allRows: Promise<Row[]>
  return async ({ pageNo, pageSize, ...query }: Query & { pageNo: number; pageSize: number }) => {
    if (pageNo === 1) allRows = load(query as Query).then(answer => answer ?? [])
    const rows = await allRows
    return { list: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: rows.length }
  }
}
