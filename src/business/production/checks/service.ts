import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import { isSameId } from '@/utils/tool'
import type { Quantity } from '../records'
import type { CheckedPart, CheckResult } from './result'

/** Full inspection of a reported batch, before it goes into stock. */
export interface CheckTask {
  checkTaskNo: string
  /** "已检" once the inspection is done. */
  checkStatusCn?: string
  /** Quantity to inspect. */
  checkNum?: Quantity
  productCode?: string
  productName?: string
  productSpec?: string
  materialCode?: string
  materialName?: string
  materialSpec?: string
  /** Production batch. */
  proBatchNo?: string
  orderCode?: string
  workShopName?: string
  processCode?: string
  processName?: string
  deviceName?: string
}

interface CheckQuery extends PageRequest {
  checkTaskNo: string
  workShopCode: string
  processCode: string
  /** 1: open, 2: done. */
  checkStatus?: number
}

const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
// Without the global loading indicator, since the pages show their own.
const quiet = { options: { load: false } }

/** Calls for full inspections. unconfirmed: the paths */
export const checks = {
  getTasks: post<CheckQuery, { list?: CheckTask[] | null; total?: number } | null>('/queryAllTaskPageInfo', quiet),
  getResult: get<{ checkTaskNo: string }, CheckedPart[] | null>('/queryAllTaskDetailInfo', quiet),
  /** Possible defects of the products of a process. */
  getDefects: get<{ processCode?: string }, { checkItemName?: string | null }[] | null>('/queryProcessSystemDetail'),
  report: post<CheckResult>('/reportAfterCheck'),
}

/** Finds a task by its number. The service only returns all tasks whose number contains it, page by page. */
export async function findCheckTask(checkTaskNo: string, pageNo = 1): Promise<CheckTask | undefined> {
  const pageSize = 20
  const { data } = await checks.getTasks({ checkTaskNo, workShopCode: '', processCode: '', pageNo, pageSize })
  const matchingTask = data?.list?.find(task => isSameId(task.checkTaskNo, checkTaskNo))
  const isLast = !data?.list?.length || pageNo * pageSize >= Number(data.total ?? 0)
  return matchingTask || isLast ? matchingTask : findCheckTask(checkTaskNo, pageNo + 1)
}

export const isDone = ({ checkStatusCn }: CheckTask) => checkStatusCn === '已检'
export const statusOf = (task: CheckTask) => ({
  text: task.checkStatusCn ?? '',
  type: isDone(task) ? 'success' : 'warning',
})
