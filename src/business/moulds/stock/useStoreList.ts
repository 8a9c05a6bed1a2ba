/*
 * Combines a searchable list with ticks on its rows and a removal of the ticked ones. Ticks and
 * removal share the same `list`, so it is created first.
 */
import { useTickedRemoval } from '@/components/lists/useTickedRemoval'
import { useListTicks } from '@/components/lists/useListTicks'
import type { ApiResponse } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type { Id } from '../records'
import { useMouldList } from '../useMouldList'

/** List of documents of the mould store. Several can be deleted at once. */
export function useStoreList<Row extends { id: Id }>(
  fetch: (query: { keyword: string } & PageRequest) => Promise<{ list?: Row[] | null; total?: number }>,
  remove: (query: { ids: Id[] }) => Promise<ApiResponse>,
) {
  const { keyWord, list, scan } = useMouldList(() => ({}), fetch)
  // Ticks go by the id as text, not by the row object.
  const ticks = useListTicks(list, undefined, { keyOf: ({ id }) => String(id) })

  const { run: removeTicked, busy } = useTickedRemoval(list, ticks, ids => remove({ ids }))
  return { keyWord, list, scan, ticks, removeTicked, busy }
}
/**
 * `useStoreList<Row>` fixes the type parameter, so the result keeps its row type.
 */
export type StoreList<Row extends { id: Id }> = ReturnType<typeof useStoreList<Row>>
