import { ref } from 'vue'
import { usePdaScan } from '@/kit/device'
import { usePagedList, type PageRequest } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'

/** List with a search for a typed or scanned text. It is reloaded whenever it shows, since another page may have changed a row. */
export function useMouldList<Row, Query extends object>(
  query: () => Query,
  fetch: (pageQuery: Query & { keyword: string } & PageRequest) => Promise<{ list?: Row[] | null; total?: number }>,
) {
  const keyWord = ref('')
  const list = usePagedList(() => ({ ...query(), keyword: keyWord.value.trim() }), fetch, 20)
  usePage().onShow(list.refresh)

  function search(code: string) {
    keyWord.value = code
    void list.reload()
  }
  return { keyWord, list, scan: usePdaScan(search) }
}
