import { computed } from 'vue'
import { loadOrReload, useReply } from '@/kit/reply'
import { quality } from '../service'
import { taskTabs } from './taskLists'

/** Tabs of a task list, each with its number of tasks as soon as that is loaded. */
export function useTaskCounts(businessScenario: number) {
  const counts = useReply(async () => (await quality.getTaskCounts({ businessScenario })).data, [])
  return {
    count: () => loadOrReload(counts),
    tabs: computed(() =>
      taskTabs.map((tab, at) => {
        const counter = counts.data.find(({ id }) => Number(id) === at + 1)
        return { title: counter?.taskName || tab.title, count: counter?.taskNum }
      }),
    ),
  }
}
