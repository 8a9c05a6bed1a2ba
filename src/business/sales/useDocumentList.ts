import { ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import { useFilters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { rowsOf, type ListQuery, type Rows, type SalesService } from './service'

type Ask<Row> = (query: ListQuery) => Promise<ApiResponse<Rows<Row> | null>>

/**
 * A list of deliveries or returns, with a search and a filter by state. It is reloaded each time the page
 * shows. `code`: dictionary code of the states.
 */
export function useDocumentList<Row>(
  ask: Ask<Row>,
  { queryDictByCode }: Pick<SalesService, 'queryDictByCode'>,
  { label, code }: { label: string; code: string },
) {
  const keyWord = ref('')
  const states = async () =>
    (await queryDictByCode(code)).data?.map(({ enCode, fullName }) => ({ value: enCode, label: fullName }))
  const filters = useFilters({ omState: '' }, () => void list.reload(), { rows: [{ key: 'omState', label, options: states }] })
  const list = usePagedList(
    // unconfirmed: the field names of the query
    () => ({ ...filters.query, keyWord: keyWord.value.trim() }),
    async query => rowsOf((await ask(query)).data),
    20,
  )
  usePage().onShow(() => list.refresh())
  return { keyWord, filters, list }
}
