import { endpoints } from '@/api/request'
import type { PageAsked } from '@/kit/pagedList'
import { isSameId } from '@/utils/tool'
import type { Quantity } from '../records'
import type { CheckedPart, CheckResult } from './result'

/** What was reported of a process, and is inspected in full before it goes into stock. */
export interface CheckTask {
  checkTaskNo: string
  /** "已检" once it is done. */
  checkStatusCn?: string
  /** How many are to be inspected. */
  checkNum?: Quantity
  productCode?: string
  productName?: string
  productSpec?: string
  materialCode?: string
  materialName?: string
  materialSpec?: string
  /** Its production batch. */
  proBatchNo?: string
  orderCode?: string
  workShopName?: string
  processCode?: string
  processName?: string
  deviceName?: string
}

interface TasksAsked extends PageAsked {
  checkTaskNo: string
  workShopCode: string
  processCode: string
  /** 1: to be done, 2: done. */
  checkStatus?: number
}

const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
// The pages show by themselves that they wait.
const quiet = { options: { load: false } }

/** Full inspections. All paths are unconfirmed. */
export const checks = {
  getTasks: post<TasksAsked, { list?: CheckTask[] | null; total?: number } | null>('/queryAllTaskPageInfo', quiet),
  getResult: get<{ checkTaskNo: string }, CheckedPart[] | null>('/queryAllTaskDetailInfo', quiet),
  /** What can be wrong with the output of a process. */
  getDefects: get<{ processCode?: string }, { checkItemName?: string | null }[] | null>('/queryProcessSystemDetail'),
  report: post<CheckResult>('/reportAfterCheck'),
}

/** No call gives one alone, but all that have the number in theirs. */
export async function findCheckTask(checkTaskNo: string, pageNo = 1): Promise<CheckTask | undefined> {
  const pageSize = 20
  const { data } = await checks.getTasks({ checkTaskNo, workShopCode: '', processCode: '', pageNo, pageSize })
  const found = data?.list?.find(task => isSameId(task.checkTaskNo, checkTaskNo))
  const isLast = !data?.list?.length || pageNo * pageSize >= Number(data.total ?? 0)
  return found || isLast ? found : findCheckTask(checkTaskNo, pageNo + 1)
}

export const isDone = ({ checkStatusCn }: CheckTask) => checkStatusCn === '已检'
export const statusOf = (task: CheckTask) => ({
  text: task.checkStatusCn ?? '',
  type: isDone(task) ? 'success' : 'warning',
})
