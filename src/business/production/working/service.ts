import { endpoints } from '@/api/request'
import type { ParameterSet, ParameterRequest, TaskParameters } from '../common/parameters'

/** An inspection of the products of a task. */
export interface TaskInspection {
  checkoutCode: string
  businessScenarioStr?: string
  /** "待检测" until the inspection is done. */
  checkoutResultStr?: string
}

interface Task {
  productionOrderCode: string
}

const me = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const quiet = { options: { load: false } }

/** Calls of the steps between feeding and reporting. unconfirmed: the paths */
export const working = {
  getParameters: me.get<Task, TaskParameters | null>('/paramProduct', quiet),
  saveParameters: me.post<ParameterRequest>('/paramInsert'),
  dropParameters: me.post<Task & Pick<ParameterSet, 'operateTimes'>>('/paramDelete'),
  /** `businessScenario`: "5" for first articles, "2" for finished products. */
  getInspections: me.post<Task & { businessScenario: '5' | '2' }, TaskInspection[] | null>('/qualityListByBusiness', quiet),
  askForInspection: me.post<Task>('/quality'),
}
