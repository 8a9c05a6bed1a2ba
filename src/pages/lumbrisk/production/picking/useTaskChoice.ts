import { reactive, ref } from 'vue'
import { useTicks } from '@/components/lists/useTicks'
import { scannedSince } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import { usePagedList } from '@/kit/pagedList'
import { useUnsaved } from '@/kit/pages/unsaved'
import { decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'
import type { Quantity, TaskToPick } from './records'
import { requests, type TaskQuery } from './service'

const keyOf = ({ productionOrderCode }: TaskToPick) => productionOrderCode

/** List of tasks that still need material. */
export function useTasks(query: TaskQuery) {
  const keyWord = ref('')
  const list = usePagedList(
    () => ({ ...query, keyWord: keyWord.value.trim() || undefined }),
    async page => (await requests.getTaskPage({ ...page, currentPage: page.pageNo })).data,
    20,
  )
  return { keyWord, list }
}

/** Label fields that identify a task or its order. */
export const taskFields = ['productionOrderCode', 'taskId', 'orderCode']

/** Selection of production tasks, each with the number of products to pick material for. */
export function useTaskChoice(query: TaskQuery) {
  const { keyWord, list } = useTasks(query)
  const ticks = useTicks(() => list.rows, undefined, { keyOf, staysTicked: true })
  /** Typed numbers of products by task, which survive a reload of the list. Without one, the open number applies. */
  const typedProducts = reactive(new Map<string, Quantity>())
  useUnsaved(() => typedProducts.size > 0)

  const productsOf = (task: TaskToPick) => typedProducts.get(keyOf(task)) ?? task.pickNumber ?? ''
  /** Task that was last selected by typing, and the time. */
  let lastTick: { task: TaskToPick; at: number } | undefined
  return {
    keyWord,
    list,
    ticks,
    productsOf,
    setProducts: (task: TaskToPick, products: Quantity) => typedProducts.set(keyOf(task), products),
    /**
     * Selects a task when a number is typed for it, even if the number stays the same. Digits of a scan are removed from the
     * field again, and so is the selection that they have caused.
     */
    updateTick(task: TaskToPick, event: UIEvent) {
      const products = productsOf(task)
      typedProducts.set(keyOf(task), products)
      const scannedAt = scannedSince(event)
      const isTyped = scannedAt === undefined
      const isOfScan = !isTyped && lastTick?.task === task && lastTick.at >= scannedAt
      if (isTyped ? ticks.isTicked(task) || validatenull(products) : !isOfScan) return
      ticks.toggle(task)
      lastTick = isTyped ? { task, at: performance.now() } : undefined
    },
    /** Deselects a task whose number was cleared, and restores its open number. */
    clearIfEmpty(task: TaskToPick) {
      if (!validatenull(typedProducts.get(keyOf(task)))) return
      typedProducts.delete(keyOf(task))
      if (ticks.isTicked(task)) ticks.toggle(task)
    },
    /** Returns the selected tasks. Undefined if one of them has no number of products. */
    selectedTasks(): TaskToPick[] | undefined {
      const tasks = ticks.ticked.value.map(task => ({ ...task, pickNumber: decimal(productsOf(task)).toNumber() }))
      const incompleteTask = tasks.find(({ pickNumber }) => !(pickNumber > 0))
      return incompleteTask ? void showError(`${incompleteTask.productionOrderCode}：请填写领料套数`) : tasks
    },
  }
}

export type TaskChoice = ReturnType<typeof useTaskChoice>
