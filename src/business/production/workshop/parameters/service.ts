import type { ParameterSet, SentParameters, TaskParameters } from '../../common/parameters'
import { quiet, type Calls, type OfTask } from '../calls'

const failure = { options: { failure: '接口异常！' } }

/** What a task runs with. All of it is unconfirmed. */
export const parameterCalls = ({ tasks }: Calls) => ({
  getParameters: tasks.post<OfTask, TaskParameters | null>('/getDeviceRecord', quiet),
  keepParameters: tasks.post<SentParameters>('/addDeviceRecord', failure),
  dropParameters: tasks.post<OfTask & Pick<ParameterSet, 'operateTimes'>>('/deleteDeviceRecord', failure),
  /** What its device can tell. */
  getOfferedParameters: tasks.post<OfTask, TaskParameters['paramList']>('/getDeviceRecordParams', quiet),
  /** From then on the task has what its device offers. */
  syncParameters: tasks.post<OfTask>('/syncDeviceRecordParams', failure),
})
