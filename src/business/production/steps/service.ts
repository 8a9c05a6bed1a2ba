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

const process = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const fed = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')
const operated = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')

interface Process {
  workShopCode?: string
  processCode?: string
}
type Released = FeedingDetail & { type: null }

/** What the steps of a task share. All of it is unconfirmed. */
export const stepsService = {
  getProcessSystem: process.post<{ processCode?: string; productionOrderCode: string }, ProcessSystem | null>(
    '/queryProcessSystem',
  ),
  getProcessSetting: process.post<{ isRecord: '0'; processCode?: string }, ProcessSetting | null>('/queryProcessSetting'),
  getFeeding: fed.get<object, FeedingDetail | null>('/getDetail'),
  /** `type`: "confirm" to begin with the work, "exit" to leave it for later. */
  confirmFeeding: fed.post<FeedingDetail & { type: 'confirm' | 'exit' }>('/confirm'),
  /** Others may feed the task again. */
  release: fed.post<Released>('/unLook'),
  releaseQuietly: fed.post<Released>('/unLook', { options: { load: false, silent: true } }),
  getMaterials: process.get<{ productionOrderCode: string }, TaskProducts | null>('/getProMaterialByProOrderCode'),
  getStorages: process.get<undefined, Storage[] | null>('/getStorageCategoryList'),
  /** `type`: "1" for those that can be fed. */
  getDevices: process.post<
    { workShopCode?: string; orderCode?: string; productionOrderCode?: string; type?: '1' },
    Device[] | null
  >('/getDeviceList'),
  getUnits: process.post<{ itemCodes: [string]; status: 'Y' }, MaterialUnit[] | null>('/getUnitsByItemCodes'),
  /** How many decimal places a unit has. The work goes on without them. */
  getUnitPlaces: process.get<undefined, { unitName: string; unitMeasure?: number | string | null }[] | null>('/getUnitInfoList', {
    options: { silent: true },
  }),
  getWorkers: process.post<Process, Worker[] | null>('/queryReportUserList'),
  /** Those of all workshops, by "code#name". */
  getAllWorkers: process.post<Process & { allUser: 1 }, Record<string, Worker[]> | null>('/queryReportUserList'),
  /** `isChecked`: "1" sends what was made to a full inspection, "0" puts it into stock. */
  commit: operated.post<{ isChecked: string }, ReportedBatch[] | null>('/commit', { options: { failure: '报工提交失败！' } }),
}
