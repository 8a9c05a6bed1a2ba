import { reactive, ref } from 'vue'
import { useTicks } from '@/components/lists/useTicks'
import { scannedSince } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { usePagedList } from '@/kit/pagedList'
import { useUnsaved } from '@/kit/pages/unsaved'
import { decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'
import type { Quantity, TaskToPick } from './records'
import { requests, type TaskQuestion } from './service'

const keyOf = ({ productionOrderCode }: TaskToPick) => productionOrderCode

/** The tasks that still need material. */
export function useTasks(asked: TaskQuestion) {
  const keyWord = ref('')
  const list = usePagedList(
    () => ({ ...asked, keyWord: keyWord.value.trim() || undefined }),
    async page => (await requests.getTaskPage({ ...page, currentPage: page.pageNo })).data,
    20,
  )
  return { keyWord, list }
}

/** What the label of a task, or of its order, says of it. */
export const taskFields = ['productionOrderCode', 'taskId', 'orderCode']

/** Production tasks to pick material for, each with the number of products that it is picked for. */
export function useTaskChoice(asked: TaskQuestion) {
  const { keyWord, list } = useTasks(asked)
  const ticks = useTicks(() => list.rows, undefined, { keyOf, staysTicked: true })
  /** What was typed, by task: the list may come anew. Without it, all that is open counts. */
  const typed = reactive(new Map<string, Quantity>())
  useUnsaved(() => typed.size > 0)

  const productsOf = (task: TaskToPick) => typed.get(keyOf(task)) ?? task.pickNumber ?? ''
  /** The task that was ticked last because somebody typed, and when. */
  let ticked: { task: TaskToPick; at: number } | undefined
  return {
    keyWord,
    list,
    ticks,
    productsOf,
    type: (task: TaskToPick, products: Quantity) => typed.set(keyOf(task), products),
    /**
     * For whom somebody types a number, he wants material, also if it is the one that stood there. A scan that lands in the field is taken
     * out of it again, and the tick that it has brought goes with it.
     */
    tickTyped(task: TaskToPick, event: UIEvent) {
      const products = productsOf(task)
      typed.set(keyOf(task), products)
      const scannedAt = scannedSince(event)
      const isTyped = scannedAt === undefined
      const isOfScan = !isTyped && ticked?.task === task && ticked.at >= scannedAt
      if (isTyped ? ticks.isTicked(task) || validatenull(products) : !isOfScan) return
      ticks.toggle(task)
      ticked = isTyped ? { task, at: performance.now() } : undefined
    },
    /** Without a number, nobody wants it, and it is again for all that is open. */
    hasTyped(task: TaskToPick) {
      if (!validatenull(typed.get(keyOf(task)))) return
      typed.delete(keyOf(task))
      if (ticks.isTicked(task)) ticks.toggle(task)
    },
    /** The ticked ones; nothing where one is still without a number. */
    chosen(): TaskToPick[] | undefined {
      const tasks = ticks.ticked.value.map(task => ({ ...task, pickNumber: decimal(productsOf(task)).toNumber() }))
      const open = tasks.find(({ pickNumber }) => !(pickNumber > 0))
      return open ? void refuse(`${open.productionOrderCode}：请填写领料套数`) : tasks
    },
  }
}

export type TaskChoice = ReturnType<typeof useTaskChoice>
