import { endpoints } from '@/api/request'
import type {
  Device,
  FeedingDetail,
  MaterialUnit,
  ProcessSetting,
  ProcessSystem,
  ReportedBatch,
  Storage,
  TaskProducts,
  Worker,
} from '../records'

const taskCalls = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const feedingCalls = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')
const recordCalls = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')

interface Process {
  workShopCode?: string
  processCode?: string
}
type ReleaseBody = FeedingDetail & { type: null }

/** Calls shared by the steps of a task. unconfirmed: the paths */
export const stepsService = {
  getProcessSystem: taskCalls.post<{ processCode?: string; productionOrderCode: string }, ProcessSystem | null>(
    '/queryProcessSystem',
  ),
  getProcessSetting: taskCalls.post<{ isRecord: '0'; processCode?: string }, ProcessSetting | null>('/queryProcessSetting'),
  getFeeding: feedingCalls.get<object, FeedingDetail | null>('/getDetail'),
  /** `type`: "confirm" starts the work, "exit" leaves it for later. */
  confirmFeeding: feedingCalls.post<FeedingDetail & { type: 'confirm' | 'exit' }>('/confirm'),
  /** Releases the task, so that others can feed it. */
  release: feedingCalls.post<ReleaseBody>('/unLook'),
  releaseQuietly: feedingCalls.post<ReleaseBody>('/unLook', { options: { load: false, silent: true } }),
  getMaterials: taskCalls.get<{ productionOrderCode: string }, TaskProducts | null>('/getProMaterialByProOrderCode'),
  getStorages: taskCalls.get<undefined, Storage[] | null>('/getStorageCategoryList'),
  /** `type`: "1" returns only devices that can be fed. */
  getDevices: taskCalls.post<
    { workShopCode?: string; orderCode?: string; productionOrderCode?: string; type?: '1' },
    Device[] | null
  >('/getDeviceList'),
  getUnits: taskCalls.post<{ itemCodes: [string]; status: 'Y' }, MaterialUnit[] | null>('/getUnitsByItemCodes'),
  /** Decimal places of the units. Failures are silent, because the work can go on without them. */
  getUnitPlaces: taskCalls.get<undefined, { unitName: string; unitMeasure?: number | string | null }[] | null>(
    '/getUnitInfoList',
    {
      options: { silent: true },
    },
  ),
  getWorkers: taskCalls.post<Process, Worker[] | null>('/queryReportUserList'),
  /** Workers of all workshops, with keys of the form "code#name". */
  getAllWorkers: taskCalls.post<Process & { allUser: 1 }, Record<string, Worker[]> | null>('/queryReportUserList'),
  /** `isChecked`: "1" sends the products to a full inspection, "0" puts them into stock. */
  commit: recordCalls.post<{ isChecked: string }, ReportedBatch[] | null>('/commit', { options: { failure: '报工提交失败！' } }),
}
