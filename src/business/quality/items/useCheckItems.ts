import { computed, ref, watch } from 'vue'
import { dropTicks } from '@/components/lists/useListTicks'
import { useTicks } from '@/components/lists/useTicks'
import type { LinkFields } from '@/kit/pages/link'
import { usePage } from '@/kit/pages/usePage'
import { loadOrReload, useReply } from '@/kit/reply'
import type { InspectionKind } from '../kinds'
import { itemSamples, type checkItems, type slotItems } from '../links'
import type { CheckItem, InspectionTask } from '../records'
import { isHandedIn } from '../taskEntry'
import { getGroups, type Group } from './groups'

type ItemsQuery = Partial<LinkFields<typeof checkItems> & LinkFields<typeof slotItems>>

/** Items of a task, or of one time slot of a patrol, grouped by check type. */
export function useCheckItems(kind: InspectionKind) {
  const { query, openPage, onShow, onPullDown } = usePage<ItemsQuery>()
  const { isEdit, taskSubId = '' } = query
  const isSlot = kind === 'ipqc'
  const taskCheckoutId = (isSlot ? query.taskId : query.taskCheckoutId) ?? ''
  const subject = isSlot ? { taskCheckoutId, taskSubId } : { taskCheckoutId }

  const tab = ref(-1)
  const list = useReply<{ task: InspectionTask; groups: Group[] } | null>(
    () => getGroups(subject),
    null,
    ({ groups }) => {
      const firstFilledGroup = groups.findIndex(({ items }) => items.length)
      if (tab.value < 0) tab.value = Math.max(0, firstFilledGroup)
    },
  )
  const load = () => loadOrReload(list)
  // The samples may have changed while the page was covered.
  onShow(load)
  onPullDown(load)

  const group = computed(() => list.data?.groups[tab.value])
  const items = computed(() => group.value?.items ?? [])
  // A colleague may submit the task in the meantime.
  const isEditable = computed(() => isEdit === (isSlot ? 'Y' : 'true') && !(list.data && isHandedIn(list.data.task)))
  const ticks = useTicks(() => items.value, undefined, { keyOf: ({ id }) => id })
  watch(tab, () => dropTicks(ticks))

  const open = (item: CheckItem) =>
    openPage(itemSamples, {
      param: { id: item.id, nowIndedx: items.value.indexOf(item), prIdList: items.value.map(({ id }) => ({ id })) },
      isEdit: String(isEditable.value),
      // unconfirmed: whether `range` is the batch quantity, by which a sampling plan is chosen
      ...(isSlot ? { taskSubId } : { range: String(list.data!.task.batchNum ?? '') }),
    })

  return { subject, list, tab, group, items, isEditable, ticks, open }
}
