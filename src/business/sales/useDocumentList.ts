import { ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import { useFilters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { rowsOf, type Asked, type Rows, type SalesService } from './service'

type Ask<Row> = (asked: Asked) => Promise<ApiResponse<Rows<Row> | null>>

/**
 * What was delivered or returned, searched and narrowed by its states. It comes anew each time the page shows. `code`: that of the
 * list of states.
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
    // unconfirmed
    () => ({ ...filters.query, keyWord: keyWord.value.trim() }),
    async asked => rowsOf((await ask(asked)).data),
    20,
  )
  usePage().onShow(() => list.refresh())
  return { keyWord, filters, list }
}
