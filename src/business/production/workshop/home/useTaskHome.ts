import { ref } from 'vue'
import { useFilters } from '@/components/lists/useFilters'
import { useListCodes } from '@/components/lists/useListCodes'
import { useSheet } from '@/components/useSheet'
import { refuse } from '@/kit/notices/toast'
import { usePagedList, type PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { WorkshopEdition } from '../edition'
import { productionHome, taskWork } from '../links'
import { endedStates, notBegun, taskStates, type WorkshopTask } from '../records'
import { wholeList } from './edition'

type Wanted = Pick<WorkshopTask, 'productionOrderCode' | 'productionStatus'>

/** What the code of a task says: how far it is, or that of the document of its material. */ // unconfirmed
const taskCodes: Record<string, { productionStatus: string; isPicking?: boolean }> = {
  1: { productionStatus: notBegun },
  11: { productionStatus: '1' },
  4: { productionStatus: notBegun, isPicking: true },
  41: { productionStatus: '1', isPicking: true },
}
const orderCode = '2'
const batchCode = '3'

const isEnded = ({ productionStatus }: Wanted) => endedStates.includes(String(productionStatus))

/** How somebody finds the task that he works on: in the list of all, or by a code. */
export function useTaskHome({ service, home }: WorkshopEdition) {
  const { query, openPage, onShow } = usePage(productionHome)
  const keyWord = ref(query.orderCode ?? '')
  const filters = useFilters(wholeList, () => tasks.reload(), { rows: home.filters(service) })
  /** What the list shows. A scanned code only stands in the field until its task opens. */
  let listed = keyWord.value
  const tasks: PagedList<WorkshopTask> = usePagedList(
    () => ({ keyword: (listed = keyWord.value.trim()), ...home.narrowed(filters) }),
    async asked => (await service.getTasks(asked)).data,
  )
  onShow(tasks.refresh)

  const chooser = useSheet<WorkshopTask[]>()
  const detail = useSheet<WorkshopTask>()
  const { opening, forget, scan } = useListCodes(read, () => !detail.show)

  async function begin(code: string) {
    try {
      await service.startTask({ code })
    } catch (error) {
      // It may have begun all the same, or a colleague was faster: then the next tap opens it.
      void tasks.refresh()
      throw error
    }
  }
  /** Opens the work on a task. One that has not begun begins with that. */
  async function work(task: Wanted, pickTaskNo?: string) {
    const { productionOrderCode: code, productionStatus } = task
    if (isEnded(task)) return refuse(`任务${taskStates[String(productionStatus)].text}状态`)
    if (String(productionStatus) === notBegun) await begin(code)
    chooser.show = detail.show = false
    keyWord.value = listed
    await openPage(taskWork, { code, pickTaskNo })
  }
  const { run: open } = useSubmit((task: Wanted, pickTaskNo?: string) => opening(work(task, pickTaskNo)))

  /** Nothing: the user was told why. */
  async function findTasks(code: string) {
    const { data, msg } = await service.findTasks({ qrCode: code, produceWay: 'self', ...home.ofOrder })
    if (String(data?.actionType) === '3') return void refuse(msg || '任务关闭')
    return (data?.detailList ?? []).map(task => ({ ...task, productionStatus: String(task.status ?? task.productionStatus) }))
  }
  function choose(found: WorkshopTask[]) {
    const [task] = found
    if (found.length !== 1 || isEnded(task)) chooser.open(found)
    if (!task) refuse('暂无生产任务!')
    else if (found.length === 1) void open(task)
  }

  /** Gives what is to be done about a code. */
  async function read(text: string): Promise<(() => unknown) | undefined> {
    keyWord.value = text
    const { code, data, msg } = await service.readCode({ qrCode: text })
    if (code === 700) return void refuse(msg || '数据无权限！')
    const type = String(data?.type)
    const task = taskCodes[type]
    const productionOrderCode = task?.isPicking ? data?.orderCode : text
    if (task && productionOrderCode) return () => open({ ...task, productionOrderCode }, task.isPicking ? text : undefined)
    const order = { [orderCode]: text, [batchCode]: data?.orderCode }[type]
    if (!order) return void refuse('数据无权限！')
    const found = await findTasks(order)
    return found && (() => choose(found))
  }

  return { keyWord, filters, tasks, chooser, detail, scan, forget, open }
}
