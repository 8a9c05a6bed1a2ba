/*
 * Combines a text search, a supplier filter and a paged list for whatever rows `loadRows` returns.
 * The conditions are read anew for a request, and empty ones become `undefined` so that they are
 * not sent.
 */
import { ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import { useFilters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import { optionOf } from '../names'
import { outsourcing, type ListQuery } from '../service'

/** List of tasks or orders, with a text search and a filter for the supplier. */
export function useSupplierList<Row>(
  loadRows: (listQuery: ListQuery) => Promise<ApiResponse<{ list?: Row[] | null; total?: number } | null>>,
) {
  const keyWord = ref('')
  // The picker shows code and name, as in "V-002-江南热处理厂", while `name` keeps the plain name beside
  // it.
  const listSuppliers = async () =>
    (await outsourcing.getSuppliers({ status: 'Y' })).data?.map(supplier => ({ ...optionOf(supplier), name: supplier.label }))
  const filters = useFilters({ supplierCode: '' }, () => void list.reload(), {
    rows: [{ key: 'supplierCode', label: '委外供应商', options: listSuppliers }],
  })
  const list = usePagedList(
    () => ({ keyword: keyWord.value.trim() || undefined, supplierCode: filters.query.supplierCode || undefined }),
    async listQuery => (await loadRows(listQuery)).data,
  )
  return { keyWord, filters, list }
}
