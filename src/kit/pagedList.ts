import { ref, type Ref } from 'vue'
import { ignoreRefusal } from './refused'

export interface PagedList<Row> {
  list: Ref<Row[]>
  total: Ref<number>
  loadStatus: Ref<'loadmore' | 'loading' | 'nomore'>
  /** The last page did not come: the next try is the user's. */
  failed: Ref<boolean>
  reload(): Promise<void>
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
  let newest = 0

  async function load() {
    const mine = ++newest
    loadStatus.value = 'loading'
    failed.value = false
    try {
      const page = await fetch({ ...asked!, pageNo: pagesLoaded + 1, pageSize })
      if (mine !== newest) return
      const rows = page?.list ?? []
      list.value = pagesLoaded === 0 ? rows : list.value.concat(rows)
      total.value = Number(page?.total) || 0
      pagesLoaded += 1
      shownQuery = JSON.stringify(asked)
      loadStatus.value = rows.length && list.value.length < total.value ? 'loadmore' : 'nomore'
    } catch (error) {
      if (mine !== newest) return
      // Rows of another query must not pass for the answer to this one.
      if (pagesLoaded === 0 && shownQuery !== JSON.stringify(asked)) list.value = []
      loadStatus.value = 'loadmore'
      failed.value = true
      ignoreRefusal(error)
    }
  }

  function reload() {
    asked = { ...query() }
    pagesLoaded = 0
    return load()
  }

  async function more() {
    if (loadStatus.value === 'loadmore') await (asked ? load() : reload())
  }

  return { list, total, loadStatus, failed, reload, more }
}
