import { endpoints } from '@/api/request'

/** A value that a process runs with, such as its temperature. */
export interface Parameter {
  paramName: string
  paramValue?: string | number | null
}

/** What ran at a time. */
export interface ParameterSet {
  /** Its key. */
  operateTimes: string | number
  time?: string
  detailList?: Parameter[] | null
}

export interface TaskParameters {
  orderCode?: string
  processCode?: string
  /** Those of the process, with their usual values. */
  paramList?: Parameter[] | null
  recordList?: ParameterSet[] | null
}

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
type SentParameters = Task &
  Pick<TaskParameters, 'orderCode' | 'processCode'> & {
    /** The new set. */
    paramList: Parameter[]
    /** All sets, the new one last. */
    recordList: (ParameterSet | Pick<ParameterSet, 'detailList'>)[]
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
