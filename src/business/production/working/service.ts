import { endpoints } from '@/api/request'
import type { ParameterSet, SentParameters, TaskParameters } from '../common/parameters'

/** An inspection of what a task makes. */
export interface TaskInspection {
  checkoutCode: string
  businessScenarioStr?: string
  /** "待检测" as long as it is not done. */
  checkoutResultStr?: string
}

interface Task {
  productionOrderCode: string
}

const me = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const quiet = { options: { load: false } }

/** What happens between feeding and reporting. All of it is unconfirmed. */
export const working = {
  getParameters: me.get<Task, TaskParameters | null>('/paramProduct', quiet),
  keepParameters: me.post<SentParameters>('/paramInsert'),
  dropParameters: me.post<Task & Pick<ParameterSet, 'operateTimes'>>('/paramDelete'),
  /** `businessScenario`: "5" for first articles, "2" for what is finished. */
  getInspections: me.post<Task & { businessScenario: '5' | '2' }, TaskInspection[] | null>('/qualityListByBusiness', quiet),
  askForInspection: me.post<Task>('/quality'),
}
