import { ref } from 'vue'
import { usePdaScan } from '@/kit/device'
import { usePagedList, type PageAsked } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'

/** A list that is searched by a typed or scanned text. It comes anew whenever it shows, since a page above may have changed a row. */
export function useMouldList<Row, Query extends object>(
  query: () => Query,
  fetch: (asked: Query & { keyword: string } & PageAsked) => Promise<{ list?: Row[] | null; total?: number }>,
) {
  const keyWord = ref('')
  const list = usePagedList(() => ({ ...query(), keyword: keyWord.value.trim() }), fetch, 20)
  usePage().onShow(list.refresh)

  function find(code: string) {
    keyWord.value = code
    void list.reload()
  }
  return { keyWord, list, scan: usePdaScan(find) }
}
