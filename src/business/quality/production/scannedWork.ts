import { findProductionTask, productionTasks } from '@/api/production'
import type { ApiResponse } from '@/api/request'
import type { InspectionTask } from '../records'

/** Target of a scanned code: a search keyword, a production order, a production task, or an inspection. */
export interface ScanTarget {
  keyWord?: string
  orderCode?: string
  taskCode?: string
  inspection?: InspectionTask
}

/** Request for a new inspection, with the question for the user. */
export interface InspectionRequest {
  question: string
  send(): Promise<ApiResponse>
}

/** How a list of inspections handles production codes. A string as result is the message for the user if nothing was found. */
export interface WorkScans {
  read(code: string, scenario: number): Promise<ScanTarget | string>
  /** Prepares the request for a new inspection, for a production task that has none. */
  request?(taskCode: string): Promise<InspectionRequest | string>
}

export async function readWorkCode(code: string): Promise<ScanTarget | string> {
  const { data } = await productionTasks.search({ code })
  const type = String(data?.type)
  if (type === '3' && data?.orderCode) return { orderCode: data.orderCode }
  if (type === '1' || type === '11') return { taskCode: code }
  return '请扫批次号或任务单号'
}

/** Returns a `request` function that has production send the task to inspection. */
export const requestViaProduction =
  (question: string, options: Omit<Parameters<typeof productionTasks.sendToInspection>[0], 'id'>) =>
  async (taskCode: string): Promise<InspectionRequest | string> => {
    const task = await findProductionTask(taskCode)
    if (!task) return '无生产任务信息，请确认生产任务单号'
    return { question, send: () => productionTasks.sendToInspection({ id: task.id, ...options }) }
  }
