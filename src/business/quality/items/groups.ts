import type { StepFromItem } from '../edition'
import type { ItemPlace } from '../links'
import { itemGroups, type MeasuredItem } from '../records'
import { quality } from '../service'

/** Check items of the same type. */
export type Group = { code: string; name: string; items: MeasuredItem[] }

/** Loads a task, or one time slot of a patrol, with its items grouped by check type. */
export async function getGroups({ taskCheckoutId, taskSubId }: { taskCheckoutId: string; taskSubId?: string }) {
  const [{ data: task }, { data: types }] = await Promise.all([
    taskSubId === undefined ? quality.getTask({ taskCheckoutId }) : quality.getSlotResult({ taskCheckoutId, taskSubId }),
    quality.getDict({ dictCode: 'checkoutType' }),
  ])
  const itemsOf = (code: string) => task?.taskCheckoutItemJson?.[itemGroups[Number(code) as keyof typeof itemGroups]]
  const groups = types?.map(({ dictCode, dictName }) => ({ code: dictCode, name: dictName, items: itemsOf(dictCode) ?? [] }))
  return task && { task, groups: groups ?? [] }
}

/** First item of the next group that is not empty, or last item of the previous one. */
export function placeInNextGroup(groups: Group[], checkType: string | undefined, step: 1 | -1): ItemPlace | undefined {
  const at = groups.findIndex(({ code }) => String(code) === String(checkType))
  const remainingGroups = step > 0 ? groups.slice(at + 1) : groups.slice(0, Math.max(0, at)).reverse()
  const items = remainingGroups.find(group => group.items.length)?.items
  if (!items) return
  const nowIndedx = step > 0 ? 0 : items.length - 1
  return { id: items[nowIndedx].id, nowIndedx, prIdList: items.map(({ id }) => ({ id })) }
}

/** For editions in which the inspector continues with the next group after the last item of a group. */
export async function findItemInNextGroup({ item, taskSubId, step }: StepFromItem) {
  const taskWithGroups = await getGroups({ taskCheckoutId: item.taskCheckoutId ?? '', taskSubId })
  return taskWithGroups ? placeInNextGroup(taskWithGroups.groups, item.checkType, step) : undefined
}
