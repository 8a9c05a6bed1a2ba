import type { ParameterSet, ParameterRequest, TaskParameters } from '../../common/parameters'
import { quiet, type Calls, type OfTask } from '../calls'

const failure = { options: { failure: '接口异常！' } }

/** Calls for the parameters of a task. unconfirmed: the paths */
export const parameterCalls = ({ tasks }: Calls) => ({
  getParameters: tasks.post<OfTask, TaskParameters | null>('/getDeviceRecord', quiet),
  saveParameters: tasks.post<ParameterRequest>('/addDeviceRecord', failure),
  dropParameters: tasks.post<OfTask & Pick<ParameterSet, 'operateTimes'>>('/deleteDeviceRecord', failure),
  /** Parameters that the device of the task offers. */
  getOfferedParameters: tasks.post<OfTask, TaskParameters['paramList']>('/getDeviceRecordParams', quiet),
  /** Takes over the parameters that the device offers. */
  syncParameters: tasks.post<OfTask>('/syncDeviceRecordParams', failure),
})
