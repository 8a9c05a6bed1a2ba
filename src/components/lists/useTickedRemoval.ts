/*
 * Ties the ticks of a list to a deletion: the ids are collected, the user confirms, and one
 * request removes them all before the list reloads.
 */
import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import { deleteFromList } from './deleteEntries'
import type { Ticks } from './useTicks'

type Id = string | number

/** Submit function that deletes the ticked records of a list, once the user has confirmed. */
export const useTickedRemoval = <Row extends { id: Id }>(
  list: PagedList<Row>,
  ticks: Ticks<Row>,
  remove: (ids: Id[]) => Promise<ApiResponse>,
) =>
  useSubmit(async () => {
    // Collected before the dialog opens, so what is deleted is what was ticked when the user was
    // asked.
    const ids = ticks.ticked.value.map(({ id }) => id)
    if (!ids.length) return showError('请选择需要删除的数据')
    if (!(await askUser('此操作将删除该选中的数据，是否继续？'))) return
    const isThere = (row: Row) => ids.some(id => isSameId(id, row.id))
    await deleteFromList(list, isThere, () => remove(ids))
  })
