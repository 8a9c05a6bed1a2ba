import { findProductionTask, productionTasks } from '@/api/production'
import type { ApiResponse } from '@/api/request'
import type { InspectionTask } from '../records'

/** What a code leads to: something to search for, a production order, one of its tasks, or an inspection at once. */
export interface Scanned {
  keyWord?: string
  orderCode?: string
  taskCode?: string
  inspection?: InspectionTask
}

/** An inspection that can be asked for. */
export interface InspectionRequest {
  question: string
  send(): Promise<ApiResponse>
}

/** How a list of inspections takes the codes of production. A text says why nothing comes of it, if that still matters. */
export interface WorkScans {
  read(code: string, scenario: number): Promise<Scanned | string>
  /** For a production task that has nothing to inspect. */
  request?(taskCode: string): Promise<InspectionRequest | string>
}

export async function readWorkCode(code: string): Promise<Scanned | string> {
  const { data } = await productionTasks.search({ code })
  const type = String(data?.type)
  if (type === '3' && data?.orderCode) return { orderCode: data.orderCode }
  if (type === '1' || type === '11') return { taskCode: code }
  return '请扫批次号或任务单号'
}

/** Has production send a task to the inspection. */
export const sendingToInspection =
  (question: string, how: Omit<Parameters<typeof productionTasks.sendToInspection>[0], 'id'>) =>
  async (taskCode: string): Promise<InspectionRequest | string> => {
    const task = await findProductionTask(taskCode)
    if (!task) return '无生产任务信息，请确认生产任务单号'
    return { question, send: () => productionTasks.sendToInspection({ id: task.id, ...how }) }
  }
