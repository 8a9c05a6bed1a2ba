import { useTicks } from '@/components/lists/useTicks'
import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import type { PageAsked } from '@/kit/pagedList'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import type { Id } from '../records'
import { useMouldList } from '../useMouldList'

/** The documents of the mould store, of which several can be deleted at once. */
export function useStoreList<Row extends { id: Id }>(
  fetch: (asked: { keyword: string } & PageAsked) => Promise<{ list?: Row[] | null; total?: number }>,
  remove: (asked: { ids: Id[] }) => Promise<ApiResponse>,
) {
  const { keyWord, list, scan } = useMouldList(() => ({}), fetch)
  const ticks = useTicks(() => list.rows, undefined, { keyOf: ({ id }) => String(id) })

  const { run: removeTicked, busy } = useSubmit(async () => {
    const ids = ticks.ticked.value.map(({ id }) => id)
    if (!ids.length) return refuse('请选择需要删除的数据')
    if (!(await askUser('此操作将删除该选中的数据，是否继续？'))) return
    const isThere = (row: Row) => ids.some(id => isSameId(id, row.id))
    const reply = await sendAndLook(
      () => remove({ ids }),
      async () => (await list.refresh()) && !list.rows.some(isThere),
    )
    toast(reply?.msg || '操作成功', { icon: 'success' })
    await list.refresh()
  })
  return { keyWord, list, scan, ticks, removeTicked, busy }
}
export type StoreList<Row extends { id: Id }> = ReturnType<typeof useStoreList<Row>>
