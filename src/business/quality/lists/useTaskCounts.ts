import { computed } from 'vue'
import { renew, useReply } from '@/kit/reply'
import { quality } from '../service'
import { taskTabs } from './taskLists'

/** The tabs above the tasks, each with how many it has, once that is known. */
export function useTaskCounts(businessScenario: number) {
  const counts = useReply(async () => (await quality.getTaskCounts({ businessScenario })).data, [])
  return {
    count: () => renew(counts),
    tabs: computed(() =>
      taskTabs.map((known, at) => {
        const counted = counts.data.find(({ id }) => Number(id) === at + 1)
        return { title: counted?.taskName || known.title, count: counted?.taskNum }
      }),
    ),
  }
}
