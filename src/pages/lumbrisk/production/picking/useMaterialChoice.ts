/*
 * Ties a keyword, filters and a paged list of materials to a set of ticks. The list builds its
 * query from the keyword and the filters, the filters get a callback that reloads it, and the
 * ticks work on its rows.
 */
import { ref } from 'vue'
import { codeList } from '@/business/warehouse/places'
import { useFilters } from '@/components/lists/useFilters'
import { useTicks } from '@/components/lists/useTicks'
import { usePagedList } from '@/kit/pagedList'
import { basics } from '../basics'
import type { PickType } from './records'
import { getVendorSelect, requests, type MaterialFilters } from './service'

/** Selection of materials that are requested independently of tasks. */
export function useMaterialChoice(pickType: PickType) {
  const keyWord = ref('')
  // The callback names `list` before its declaration, so it must not run until the setup below has
  // finished.
  const filters = useFilters<MaterialFilters>({}, (): void => void list.reload(), {
    rows: [
      { key: 'materialsType', label: '物料类型', options: () => codeList(basics, 'materialsType') },
      { key: 'vendorCode', label: '供应商', options: async () => (await getVendorSelect()).data },
    ],
  })
  const list = usePagedList(
    () => ({ pickType, ...filters.query, keyWord: keyWord.value.trim() || undefined }),
    async page => (await requests.getMaterialList({ ...page, currentPage: page.pageNo })).data,
    20,
  )
  // Only a null or undefined `id` falls back to `itemCode`.
  const ticks = useTicks(() => list.rows, undefined, { keyOf: ({ id, itemCode }) => id ?? itemCode, staysTicked: true })
  return { keyWord, filters, list, ticks }
}

export type MaterialChoice = ReturnType<typeof useMaterialChoice>
