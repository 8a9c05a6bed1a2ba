import type { Handler } from '../../factory'
import type { Person } from '../../people'
import { passAll, shownItem, type Item, type Sample } from '../../quality/items'
import type { Task } from '../../quality/tasks'
import { no, said } from './said'
import { itemStatistics } from './statistics'

interface Found {
  task: Task
  /** Where the item stands: in its task, or in a time slot. */
  list: Item[]
  item: Item
}

/** What inspectors do with the items of their tasks. */
export function itemWork(itemsOf: (user: Person) => Found[], isOpen: (task: Task) => boolean): Record<string, Handler> {
  const find = (user: Person, id: string) => itemsOf(user).find(({ item }) => item.id === id)

  const changeAll =
    (act: (found: Found[], user: Person) => void): Handler =>
    ({ idArr }: { idArr: string[] }, { user }) => {
      const found = itemsOf(user).filter(({ item }) => idArr.includes(item.id))
      return found.every(({ task }) => isOpen(task)) ? act(found, user) : no('检验项不能修改')
    }

  return {
    'taskItemResult/listApp': ({ taskItemId }: { taskItemId: string }, { user }) => {
      const found = find(user, taskItemId)
      return found ? shownItem(found.item) : no('检验项不存在')
    },
    'taskItemResult/updateBatch': ({ id, resultItemDTOList }: { id: string; resultItemDTOList: Sample[] }, { user }) => {
      const found = find(user, id)
      if (!found || !isOpen(found.task)) return no('检验项不能修改')
      const samples = new Map(found.item.taskItemResultList.map(sample => [sample.id, sample]))
      if (!resultItemDTOList.every(row => samples.has(row.id))) return no('样本不属于此检验项')
      for (const row of resultItemDTOList) Object.assign(samples.get(row.id)!, row)
      return said('保存成功')
    },
    'taskItemResult/allSucceed': changeAll((found, { id }) =>
      passAll(
        found.flatMap(({ item }) => item.taskItemResultList),
        id,
      ),
    ),
    'taskCheckoutItem/deleteBatch': changeAll(found => {
      for (const { list, item } of found) list.splice(list.indexOf(item), 1)
    }),
    ...itemStatistics(find),
    'taskApproveFile/getApproveFileList': ({ taskItemId }: { taskItemId: string }, { user }) =>
      find(user, taskItemId)?.item.files ?? [],
  }
}
