import type { ApiResponse } from '@/api/request'

/** A value that a process runs with, such as its temperature. */
export interface Parameter {
  paramName: string
  paramValue?: string | number | null
  paramUnitName?: string | null
}

/** Parameters recorded at one time. */
export interface ParameterSet {
  /** Key of the set. */
  operateTimes: string | number
  time?: string | number
  detailList?: Parameter[] | null
}

export interface TaskParameters {
  orderCode?: string
  processCode?: string
  /** Parameters of the process with their default values. */
  paramList?: Parameter[] | null
  recordList?: ParameterSet[] | null
}

interface OfTask {
  productionOrderCode: string
}

export type ParameterRequest = OfTask &
  Pick<TaskParameters, 'orderCode' | 'processCode'> & {
    /** Values of the new set. */
    paramList: Parameter[]
    /** All sets, the new one last. */
    recordList: (ParameterSet | Pick<ParameterSet, 'detailList'>)[]
  }

/** Service that stores the parameters of a task. */
export interface ParameterService {
  getParameters(of: OfTask): Promise<ApiResponse<TaskParameters | null>>
  saveParameters(request: ParameterRequest): Promise<unknown>
  dropParameters(set: OfTask & Pick<ParameterSet, 'operateTimes'>): Promise<unknown>
}
