import type { ApiResponse } from '@/api/request'

/** A value that a process runs with, such as its temperature. */
export interface Parameter {
  paramName: string
  paramValue?: string | number | null
  paramUnitName?: string | null
}

/** What ran at a time. */
export interface ParameterSet {
  /** Its key. */
  operateTimes: string | number
  time?: string | number
  detailList?: Parameter[] | null
}

export interface TaskParameters {
  orderCode?: string
  processCode?: string
  /** Those of the process, with their usual values. */
  paramList?: Parameter[] | null
  recordList?: ParameterSet[] | null
}

interface OfTask {
  productionOrderCode: string
}

export type SentParameters = OfTask &
  Pick<TaskParameters, 'orderCode' | 'processCode'> & {
    /** The new set. */
    paramList: Parameter[]
    /** All sets, the new one last. */
    recordList: (ParameterSet | Pick<ParameterSet, 'detailList'>)[]
  }

/** The service that keeps them. */
export interface ParameterService {
  getParameters(of: OfTask): Promise<ApiResponse<TaskParameters | null>>
  keepParameters(sent: SentParameters): Promise<unknown>
  dropParameters(set: OfTask & Pick<ParameterSet, 'operateTimes'>): Promise<unknown>
}
