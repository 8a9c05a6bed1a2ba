/*
 * Keeps a search text, a supplier filter and a paged list together, so that the list's requests
 * carry both. A new choice in the filter reloads the list; a changed text is read at the next
 * request.
 */
import { ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import { useFilters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import { optionOf } from '../names'
import { outsourcing, type ListAsked } from '../service'

/** Something that suppliers do: it is searched by a text, and narrowed to one of them. */
export function useSupplierList<Row>(
  ask: (asked: ListAsked) => Promise<ApiResponse<{ list?: Row[] | null; total?: number } | null>>,
) {
  const keyWord = ref('')
  const listSuppliers = async () =>
    (await outsourcing.getSuppliers({ status: 'Y' })).data?.map(supplier => ({ ...optionOf(supplier), name: supplier.label }))
  // `list` is declared further down, so this callback may run only once the set-up is done.
  const filters = useFilters({ supplierCode: '' }, () => void list.reload(), {
    rows: [{ key: 'supplierCode', label: '委外供应商', options: listSuppliers }],
  })
  const list = usePagedList(
    () => ({ keyword: keyWord.value.trim() || undefined, supplierCode: filters.query.supplierCode || undefined }),
    async asked => (await ask(asked)).data,
  )
  return { keyWord, filters, list }
}
