import { ref, type Ref } from 'vue'
import { ignoreRefusal } from './refused'

export interface PagedList<Row> {
  list: Ref<Row[]>
  total: Ref<number>
  loadStatus: Ref<'loadmore' | 'loading' | 'nomore'>
  /** The last page did not come: the next try is the user's. */
  failed: Ref<boolean>
  /** Says whether the first page came and still counts: the query may have changed since. */
  reload(): Promise<boolean>
  /** Asks anew for all that was loaded, so that the user keeps the place: for a list in which a row has changed. */
  refresh(): Promise<boolean>
  more(): Promise<void>
}

/** A list that comes page by page. The first page fixes the query; a failed page is asked again, so that no row is missing. */
export function usePagedList<Row, Query extends object>(
  query: () => Query,
  fetch: (
    page: Query & { pageNo: number; pageSize: number },
  ) => Promise<{ list?: Row[] | null; total?: number | null } | null | undefined>,
  pageSize = 5,
): PagedList<Row> {
  const list = ref([]) as Ref<Row[]>
  const total = ref(0)
  const loadStatus: PagedList<Row>['loadStatus'] = ref('loadmore')
  const failed = ref(false)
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
    const again = isStale ? pagesLoaded : 0
    try {
      const part = again ? { pageNo: 1, pageSize: pageSize * again } : { pageNo: pagesLoaded + 1, pageSize }
      const page = await fetch({ ...asked!, ...part })
      if (mine !== newest) return false
      const rows = page?.list ?? []
      list.value = again || pagesLoaded === 0 ? rows : list.value.concat(rows)
      total.value = Number(page?.total) || 0
      // A service may give fewer rows at once than it was asked for.
      pagesLoaded = again ? Math.floor(rows.length / pageSize) : pagesLoaded + 1
      isStale = false
      shownQuery = JSON.stringify(asked)
      loadStatus.value = rows.length && list.value.length < total.value ? 'loadmore' : 'nomore'
      return true
    } catch (error) {
      if (mine !== newest) return false
      // Rows of another query must not pass for the answer to this one.
      if (pagesLoaded === 0 && shownQuery !== JSON.stringify(asked)) list.value = []
      loadStatus.value = 'loadmore'
      failed.value = true
      ignoreRefusal(error)
      return false
    }
  }

  function reload() {
    asked = { ...query() }
    pagesLoaded = 0
    isStale = false
    return load()
  }

  function refresh() {
    if (!pagesLoaded) return reload()
    isStale = true
    return load()
  }

  async function more() {
    if (loadStatus.value === 'loadmore') await (asked ? load() : reload())
  }

  return { list, total, loadStatus, failed, reload, refresh, more }
}
