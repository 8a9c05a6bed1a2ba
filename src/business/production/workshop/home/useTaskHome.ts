import { ref } from 'vue'
import { useFilters } from '@/components/lists/useFilters'
import { useListCodes } from '@/components/lists/useListCodes'
import { useSheet } from '@/components/useSheet'
import { showError } from '@/kit/notices/toast'
import { usePagedList, type PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { WorkshopEdition } from '../edition'
import { productionHome, taskWork } from '../links'
import { endedStates, notStarted, taskStates, type WorkshopTask } from '../records'
import { noFilters } from './edition'

type OpenableTask = Pick<WorkshopTask, 'productionOrderCode' | 'productionStatus'>

// unconfirmed: the types
/** Types of codes that lead to a task, with its status. `isPicking`: the code is the picking document of its material. */
const taskCodes: Record<string, { productionStatus: string; isPicking?: boolean }> = {
  1: { productionStatus: notStarted },
  11: { productionStatus: '1' },
  4: { productionStatus: notStarted, isPicking: true },
  41: { productionStatus: '1', isPicking: true },
}
const orderCode = '2'
const batchCode = '3'

const isEnded = ({ productionStatus }: OpenableTask) => endedStates.includes(String(productionStatus))

/** Finds the task to work on, in the list of all tasks or by a code. */
export function useTaskHome({ service, home }: WorkshopEdition) {
  const { query, openPage, onShow } = usePage(productionHome)
  const keyWord = ref(query.orderCode ?? '')
  const filters = useFilters(noFilters, () => tasks.reload(), { rows: home.filters(service) })
  /** Search text of the displayed list. The field may hold a scanned code until its task opens. */
  let displayedText = keyWord.value
  const tasks: PagedList<WorkshopTask> = usePagedList(
    () => ({ keyword: (displayedText = keyWord.value.trim()), ...home.filterQuery(filters) }),
    async listQuery => (await service.getTasks(listQuery)).data,
  )
  onShow(tasks.refresh)

  const chooser = useSheet<WorkshopTask[]>()
  const detail = useSheet<WorkshopTask>()
  const { dropCodesDuring, dropCodes, scan } = useListCodes(read, () => !detail.show)

  async function startTask(code: string) {
    try {
      await service.startTask({ code })
    } catch (error) {
      // The task may have been started after all, or by somebody else. Then the next tap opens it.
      void tasks.refresh()
      throw error
    }
  }
  /** Opens a task to work on it, and starts it before if necessary. */
  async function startWork(task: OpenableTask, pickTaskNo?: string) {
    const { productionOrderCode: code, productionStatus } = task
    if (isEnded(task)) return showError(`任务${taskStates[String(productionStatus)].text}状态`)
    if (String(productionStatus) === notStarted) await startTask(code)
    chooser.show = detail.show = false
    keyWord.value = displayedText
    await openPage(taskWork, { code, pickTaskNo })
  }
  const { run: open } = useSubmit((task: OpenableTask, pickTaskNo?: string) => dropCodesDuring(startWork(task, pickTaskNo)))

  /** Undefined if the order is closed; the user has been notified. */
  async function findTasks(code: string) {
    const { data, msg } = await service.findTasks({ qrCode: code, produceWay: 'self', ...home.orderQuery })
    if (String(data?.actionType) === '3') return void showError(msg || '任务关闭')
    return (data?.detailList ?? []).map(task => ({ ...task, productionStatus: String(task.status ?? task.productionStatus) }))
  }
  function choose(foundTasks: WorkshopTask[]) {
    const [task] = foundTasks
    if (foundTasks.length !== 1 || isEnded(task)) chooser.open(foundTasks)
    if (!task) showError('暂无生产任务!')
    else if (foundTasks.length === 1) void open(task)
  }

  /** Looks up a code and returns the action for it. */
  async function read(text: string): Promise<(() => unknown) | undefined> {
    keyWord.value = text
    const { code, data, msg } = await service.readCode({ qrCode: text })
    if (code === 700) return void showError(msg || '数据无权限！')
    const type = String(data?.type)
    const task = taskCodes[type]
    const productionOrderCode = task?.isPicking ? data?.orderCode : text
    if (task && productionOrderCode) return () => open({ ...task, productionOrderCode }, task.isPicking ? text : undefined)
    const order = { [orderCode]: text, [batchCode]: data?.orderCode }[type]
    if (!order) return void showError('数据无权限！')
    const foundTasks = await findTasks(order)
    return foundTasks && (() => choose(foundTasks))
  }

  return { keyWord, filters, tasks, chooser, detail, scan, dropCodes, open }
}
