/*
 * Shows, fills in and deletes single inspection items, wherever they are stored. The caller
 * supplies itemsOf, which pairs each item with its task and its list, and isOpen, which decides
 * whether the task may still change. Handlers look the position up anew for each request and then
 * alter the item or list in place.
 */
import type { Handler } from '../../factory'
import type { Person } from '../../people'
import { passAll, itemView, type Item, type Sample } from '../../quality/items'
import type { Task } from '../../quality/tasks'
import { refusal, messageReply } from './replies'
import { itemStatistics } from './statistics'

interface ItemPosition {
  task: Task
  /** List that contains the item: that of the task, or of a time slot. */
  list: Item[]
  item: Item
}

/** Handlers for the items of inspection tasks. */
export function itemWork(itemsOf: (user: Person) => ItemPosition[], isOpen: (task: Task) => boolean): Record<string, Handler> {
  const findItem = (user: Person, id: string) => itemsOf(user).find(({ item }) => item.id === id)

  const changeAll =
    (act: (positions: ItemPosition[], user: Person) => void): Handler =>
    ({ idArr }: { idArr: string[] }, { user }) => {
      // Ids that are not found are passed over.
      const positions = itemsOf(user).filter(({ item }) => idArr.includes(item.id))
      // One item of a closed task blocks the whole selection, so no part of it is changed.
      return positions.every(({ task }) => isOpen(task)) ? act(positions, user) : refusal('检验项不能修改')
    }

  return {
    'taskItemResult/listApp': ({ taskItemId }: { taskItemId: string }, { user }) => {
      const position = findItem(user, taskItemId)
      return position ? itemView(position.item) : refusal('检验项不存在')
    },
    'taskItemResult/updateBatch': ({ id, resultItemDTOList }: { id: string; resultItemDTOList: Sample[] }, { user }) => {
      const position = findItem(user, id)
      if (!position || !isOpen(position.task)) return refusal('检验项不能修改')
      const samples = new Map(position.item.taskItemResultList.map(sample => [sample.id, sample]))
      // Checked for all rows before the first is written, so a foreign sample leaves the item
      // untouched. The lookup in the next step relies on it.
      if (!resultItemDTOList.every(row => samples.has(row.id))) return refusal('样本不属于此检验项')
      // Merges into the stored sample, so fields that a row does not send keep their values.
      for (const row of resultItemDTOList) Object.assign(samples.get(row.id)!, row)
      return messageReply('保存成功')
    },
    'taskItemResult/allSucceed': changeAll((positions, { id }) =>
      passAll(
        positions.flatMap(({ item }) => item.taskItemResultList),
        id,
      ),
    ),
    'taskCheckoutItem/deleteBatch': changeAll(positions => {
      // The index is searched again for each item, because every removal moves the items behind
      // it.
      for (const { list, item } of positions) list.splice(list.indexOf(item), 1)
    }),
    ...itemStatistics(findItem),
    'taskApproveFile/getApproveFileList': ({ taskItemId }: { taskItemId: string }, { user }) =>
      findItem(user, taskItemId)?.item.files ?? [],
  }
}
