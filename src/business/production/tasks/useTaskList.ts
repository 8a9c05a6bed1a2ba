import { computed, ref } from 'vue'
import type { ProductionTask, ProductionTaskQuery } from '@/api/production'
import { productionTask } from '@/components/links'
import { useListCodes } from '@/components/lists/useListCodes'
import { showError } from '@/kit/notices/toast'
import { paginate, usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { taskPage, taskSteps } from '../links'
import { production } from '../service'
import { listFields, scannedFields } from './taskFields'

/** Scanned code that was used to find tasks: an order or one of its batches. */
interface TaskScan {
  code: string
  orderCode: string
  isBatch: boolean
}

/**
 * Task list of a worker, searched by text or by a scanned code. `filters`: further conditions for the service. `feedsBatch`:
 * whether a scanned batch is fed to the task that it led to.
 */
export function useTaskList(filters: () => Partial<ProductionTaskQuery> = () => ({}), feedsBatch = false) {
  const { openPage, onShow } = usePage()
  const keyWord = ref('')
  const currentScan = ref<TaskScan>()
  const { dropCodesDuring, dropCodes, scan: scanCode, handleTyped } = useListCodes(read)

  /** Undefined if the service refuses; the user has been notified. */
  async function findTasks({ code, orderCode }: TaskScan) {
    const { data, msg } = await production.findTasks({ orderCode, code, ...filters() })
    if (Number(data?.code) === 301) return void showError(msg || '暂无数据！')
    return data?.detailList ?? []
  }
  /** Tasks of the last scan, already loaded by `read`. The list starts with them instead of loading them again. */
  let firstRows: ProductionTask[] | undefined
  const tasksOfScan = paginate(async (scan: TaskScan) => {
    const rows = firstRows
    firstRows = undefined
    return rows ?? findTasks(scan)
  })

  const tasks = usePagedList(
    () => {
      // A new search cancels the scans that are still being processed.
      if (!firstRows) dropCodes()
      if (keyWord.value.trim() !== currentScan.value?.code) currentScan.value = undefined
      return { scan: currentScan.value, productionOrderCode: keyWord.value.trim(), ...filters() }
    },
    async ({ scan, ...query }) => {
      const { pageNo, pageSize } = query
      if (scan) return tasksOfScan({ ...scan, pageNo, pageSize })
      return (await production.getTasks({ currentPage: pageNo, ...query })).data
    },
    10,
  )
  onShow(tasks.refresh)

  const openTask = (code: string, type: 'detail' | 'start', workshopCode?: string) =>
    dropCodesDuring(openPage(productionTask, { code, type, workshopCode }, taskPage))
  /** Scanned batch by which the tasks were found, as long as the search field contains it. */
  const batch = () => (currentScan.value?.isBatch && currentScan.value.code === keyWord.value ? keyWord.value : undefined)
  const start = (code: string) => dropCodesDuring(openPage(taskSteps, { code, batch: feedsBatch ? batch() : undefined }))

  function show(scan: TaskScan, rows: ProductionTask[]) {
    keyWord.value = scan.code
    currentScan.value = scan
    firstRows = rows
    void tasks.reload()
    if (scan.isBatch && rows.length === 1) void start(rows[0].productionOrderCode)
  }

  /** Looks up a code and returns the action for it. A typed text need not be a code. */
  async function read(code: string, isTyped = false): Promise<(() => unknown) | undefined> {
    const { data } = await production[isTyped ? 'searchTyped' : 'search']({ code })
    const type = String(data?.type)
    if (type === '1') return () => openTask(code, 'start')
    if (type === '11') return () => dropCodesDuring(openPage(taskSteps, { code }))
    if (type !== '2' && type !== '3') return isTyped ? undefined : () => showError('请扫描生产任务、工单或批次的条码')
    const isBatch = type === '3'
    const scan = { code, orderCode: (isBatch && data?.orderCode) || code, isBatch }
    const rows = await findTasks(scan)
    return rows && (() => (rows.length ? show(scan, rows) : showError('暂无数据！')))
  }

  return {
    keyWord,
    tasks,
    /** Clears the search and reloads all tasks. */
    listAll() {
      keyWord.value = ''
      return tasks.reload()
    },
    fields: computed(() => (currentScan.value ? scannedFields : listFields)),
    batch,
    scan: scanCode,
    /**
     * Also looks up the typed text as a code, and acts on it unless the user has typed on. The list is filtered by the text in
     * any case.
     */
    readTyped() {
      const text = keyWord.value.trim()
      const readUnchanged = async (code: string) => {
        const action = await read(code, true)
        return keyWord.value.trim() === code ? action : undefined
      }
      if (text) void handleTyped(text, readUnchanged)
    },
    start: ({ productionOrderCode }: ProductionTask) => start(productionOrderCode),
    openDetail: ({ productionOrderCode, workShopCode }: ProductionTask) => openTask(productionOrderCode, 'detail', workShopCode),
  }
}
