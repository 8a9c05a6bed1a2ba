import type { LeftItem } from '../edition'
import type { ItemPlace } from '../links'
import { itemGroups, type MeasuredItem } from '../records'
import { quality } from '../service'

/** The items that check the same kind of thing. */
export type Group = { code: string; name: string; items: MeasuredItem[] }

/** A task, or one time slot of a patrol, with all that has to be checked of it. */
export async function getGroups({ taskCheckoutId, taskSubId }: { taskCheckoutId: string; taskSubId?: string }) {
  const [{ data: task }, { data: types }] = await Promise.all([
    taskSubId === undefined ? quality.getTask({ taskCheckoutId }) : quality.getSlotResult({ taskCheckoutId, taskSubId }),
    quality.getDict({ dictCode: 'checkoutType' }),
  ])
  const itemsOf = (code: string) => task?.taskCheckoutItemJson?.[itemGroups[Number(code) as keyof typeof itemGroups]]
  const groups = types?.map(({ dictCode, dictName }) => ({ code: dictCode, name: dictName, items: itemsOf(dictCode) ?? [] }))
  return task && { task, groups: groups ?? [] }
}

/** The first item of the next group that has any, or the last one of the group before. */
export function placeBeyond(groups: Group[], checkType: string | undefined, step: 1 | -1): ItemPlace | undefined {
  const at = groups.findIndex(({ code }) => String(code) === String(checkType))
  const others = step > 0 ? groups.slice(at + 1) : groups.slice(0, Math.max(0, at)).reverse()
  const items = others.find(group => group.items.length)?.items
  if (!items) return
  const nowIndedx = step > 0 ? 0 : items.length - 1
  return { id: items[nowIndedx].id, nowIndedx, prIdList: items.map(({ id }) => ({ id })) }
}

/** For editions in which whoever is through with one group goes on with the next. */
export async function itemBeyond({ item, taskSubId, step }: LeftItem) {
  const found = await getGroups({ taskCheckoutId: item.taskCheckoutId ?? '', taskSubId })
  return found ? placeBeyond(found.groups, item.checkType, step) : undefined
}
