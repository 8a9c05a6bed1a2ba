import { computed, ref } from 'vue'
import type { ProductionTask, TaskQuestion } from '@/api/production'
import { productionTask } from '@/components/links'
import { useListCodes } from '@/components/lists/useListCodes'
import { refuse } from '@/kit/notices/toast'
import { inPages, usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { taskPage, taskSteps } from '../links'
import { production } from '../service'
import { listedFields, scannedFields } from './taskFields'

/** What was scanned to find tasks: an order, or one of its batches. */
interface Scanned {
  code: string
  orderCode: string
  isBatch: boolean
}

/**
 * The list in which somebody finds the task that he works on: among all of them, or by a code. `narrowed`: what else the service is
 * told of those that he wants to see. `feedsBatch`: a batch by which he has found a task is one that he wants to feed to it.
 */
export function useTaskList(narrowed: () => Partial<TaskQuestion> = () => ({}), feedsBatch = false) {
  const { openPage, onShow } = usePage()
  const keyWord = ref('')
  const scanned = ref<Scanned>()
  const { opening, forget, scan: scanCode, takeTyped } = useListCodes(read)

  /** Nothing: the user was told why. */
  async function findTasks({ code, orderCode }: Scanned) {
    const { data, msg } = await production.findTasks({ orderCode, code, ...narrowed() })
    if (Number(data?.code) === 301) return void refuse(msg || '暂无数据！')
    return data?.detailList ?? []
  }
  /** The tasks of a scan, which `read` has asked for to see whether there are any. The list begins with them instead of asking again. */
  let found: ProductionTask[] | undefined
  const tasksOfScan = inPages(async (scan: Scanned) => {
    const rows = found
    found = undefined
    return rows ?? findTasks(scan)
  })

  const tasks = usePagedList(
    () => {
      // Whoever looks for something else does not want what he has scanned before.
      if (!found) forget()
      if (keyWord.value.trim() !== scanned.value?.code) scanned.value = undefined
      return { scan: scanned.value, productionOrderCode: keyWord.value.trim(), ...narrowed() }
    },
    async ({ scan, ...asked }) => {
      const { pageNo, pageSize } = asked
      if (scan) return tasksOfScan({ ...scan, pageNo, pageSize })
      return (await production.getTasks({ currentPage: pageNo, ...asked })).data
    },
    10,
  )
  onShow(tasks.refresh)

  const openTask = (code: string, type: 'detail' | 'start', workshopCode?: string) =>
    opening(openPage(productionTask, { code, type, workshopCode }, taskPage))
  /** The batch that was scanned to find the tasks, as long as it stands in the search field. */
  const batch = () => (scanned.value?.isBatch && scanned.value.code === keyWord.value ? keyWord.value : undefined)
  const start = (code: string) => opening(openPage(taskSteps, { code, batch: feedsBatch ? batch() : undefined }))

  function show(scan: Scanned, rows: ProductionTask[]) {
    keyWord.value = scan.code
    scanned.value = scan
    found = rows
    void tasks.reload()
    if (scan.isBatch && rows.length === 1) void start(rows[0].productionOrderCode)
  }

  /** Gives what is to be done about a code. What was typed may be none. */
  async function read(code: string, isTyped = false): Promise<(() => unknown) | undefined> {
    const { data } = await production[isTyped ? 'searchTyped' : 'search']({ code })
    const type = String(data?.type)
    if (type === '1') return () => openTask(code, 'start')
    if (type === '11') return () => opening(openPage(taskSteps, { code }))
    if (type !== '2' && type !== '3') return isTyped ? undefined : () => refuse('请扫描生产任务、工单或批次的条码')
    const isBatch = type === '3'
    const scan = { code, orderCode: (isBatch && data?.orderCode) || code, isBatch }
    const rows = await findTasks(scan)
    return rows && (() => (rows.length ? show(scan, rows) : refuse('暂无数据！')))
  }

  return {
    keyWord,
    tasks,
    /** All of them once more. */
    listAll() {
      keyWord.value = ''
      return tasks.reload()
    },
    fields: computed(() => (scanned.value ? scannedFields : listedFields)),
    batch,
    scan: scanCode,
    /** Takes what was typed for a code, too, unless he types on meanwhile. The list is narrowed to it in any case. */
    readTyped() {
      const typed = keyWord.value.trim()
      const readOn = async (code: string) => {
        const act = await read(code, true)
        return keyWord.value.trim() === code ? act : undefined
      }
      if (typed) void takeTyped(typed, readOn)
    },
    start: ({ productionOrderCode }: ProductionTask) => start(productionOrderCode),
    openDetail: ({ productionOrderCode, workShopCode }: ProductionTask) => openTask(productionOrderCode, 'detail', workShopCode),
  }
}
