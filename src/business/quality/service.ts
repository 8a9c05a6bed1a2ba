import { external, getUsersInfoList } from '@/api/external'
import { endpoints } from '@/api/request'
import type { ApplyDetail } from '@/api/workflow'
import type { ApproveFile, CheckItem, EnteredTask, InspectionTask, ListedTask, MeasuredItem, Sample, TimeSlot } from './records'

type Id = { taskCheckoutId: string }
type SlotId = Id & { taskSubId: string }
type ItemId = Id & { taskItemId: string }
type Scenario = { businessScenario: number | string }
type Page = { currentPage: number; pageSize: number }

export interface TaskQuery extends Scenario {
  headQuery: string
  keyword: string
  status: string
  workshopCode?: string
  productionLineCode?: string
  warehouseCode?: string
  queryStartTime: string
  queryEndTime: string
  isUrgent?: string
}

/** Query for the inspections of one production task, without other filters. `statusList`: only those that are not done yet. */
export interface ProductionTaskQuery extends Scenario {
  taskCode: string
  statusList?: '1,2,3'
}

export interface Material {
  itemCode: string
  itemName?: string
  itemSpec?: string
  itemDesc?: string
  /** Only sent by the older inspections. */
  primaryCode?: string
}

export interface Defect {
  id: string
  defectCode: string
  defectName: string
  defectLevel: string
  defectLevelStr?: string
  checkoutType?: string
  checkoutTypeStr?: string
}

export interface NewItem extends Id, Pick<CheckItem, 'checkNature' | 'standardValueStart' | 'standardValueEnd'> {
  taskSubId?: string
  checkType: string
  checkDetail: string
  sampleCount: number
}

/** Body of a task that is created by hand. The optional fields depend on the kind of inspection. */
export interface NewTaskBody {
  materCode: string
  batchNum: number | string
  supplierCode?: string
  arrivalDocNo?: string
  sendOutNo?: string
  workshopCode?: string
  plCode?: string
  /** Id of the assigned inspector. `inspUserNames` holds the name. */
  checkoutUser: string
  inspUserNames: string
}

/** Request body of a task: the stored record with all its fields, also those that the form does not show. */
export type TaskBody = Omit<InspectionTask, 'isSyncTemplate'> & {
  taskCheckoutId?: string
  /** The item entry sends numbers, all other forms send strings. */
  isSyncTemplate: '' | '0' | '1' | 0 | 1
  checkoutResultName?: string
}

/** Totals of a task or time slot that is inspected without samples. */
export interface TotalsBody {
  batchNum?: number | string
  sampleNum: number | string
  sampleNonconformityNum: number | string
  seriousResultNum: number | string
  generalResultNum: number | string
  slightResultNum: number | string
  checkoutResult: string
  processSchemeId: string
  checkoutTime: string
  fillRemark: string
  /** Only set if the quantities may have decimal places. */
  unitMeasure?: number
}

export interface ApprovalSubmission {
  id?: string
  checkoutTime?: string
  checkoutResult?: string
  processSchemeId?: string
  checkoutUser?: string
  isSyncTemplate: '' | '1'
  processId: string
  ccUserList: string[]
  submitRemark?: string // unconfirmed: the field name
  approveFileList: ApproveFile[]
}

const qr = endpoints('/qr', 'gatewayApi')
const quiet = { options: { load: false } }

/**
 * Client of the quality service, the same in all editions. Its answers hold the payload in `result`, which is returned as `data`.
 */
export const quality = {
  getTasks: qr.get<(TaskQuery | ProductionTaskQuery) & Page, { records?: ListedTask[] | null; total?: number } | null>(
    '/taskCheckout/list',
    quiet,
  ),
  getTaskCounts: qr.get<Scenario, { id: number | string; taskName: string; taskNum: number | null }[] | null>(
    '/taskCheckout/taskCount',
    quiet,
  ),
  /** Returns the batch number of a scanned label. */
  getBatchNo: qr.get<{ paramStr: string } & Scenario, { batchNo: string } | null>('/taskCheckout/queryBatchNo'),
  /** Returns the inspection of a scanned code. The `id` is "-1" if the user has no permission to see it. */
  checkData: qr.get<
    { sCanCode: string; businessType: string },
    { authData?: boolean; id?: string | number; taskCheckoutId?: string } | null
  >('/taskCheckout/checkData'),
  /** The message of the answer says whether a patrol was created. */
  addPatrol: qr.get<{ productionOrderCode: string }>('/taskCheckout/addIPQCTask'),
  // unconfirmed: the field names in the bodies of the next four calls
  addTask: qr.post<Scenario & NewTaskBody>('/taskCheckout/add'),
  deleteTasks: qr.post<{ idArr: string[] }>('/taskCheckout/deleteBatch'),
  claimTasks: qr.post<{ idArr: string[] }>('/taskCheckout/getTaskBatch'),
  reassignTasks: qr.post<{ idArr: string[]; checkoutUser: string }>('/taskCheckout/reassign'),

  getTask: qr.get<Id, InspectionTask | null>('/taskCheckout/thisTaskApp', quiet),
  saveTask: qr.post<TaskBody>('/taskCheckout/updateCheckoutFromApp'),
  submitTask: qr.post<TaskBody>('/taskCheckout/submitFromApp'),
  saveEquipment: qr.post<{ id: string; productionEquip: string; productionEquipName: string }>(
    '/taskCheckout/updateCheckoutBasicInfo',
  ),
  /** Checks whether a task can be submitted. If not, the user is told the reason. */
  submitBeforeCheck: qr.post<Id>('/taskCheckout/submitBeforeCheck'),

  saveTotals: qr.post<
    TotalsBody &
      Id & { taskSubId?: string; isSyncTemplate?: '0' | '1'; approveFileList: ApproveFile[]; taskSimpleResultDTOList: object[] }
  >('/taskCheckout/simplifyCheckFromApp'),
  submitTotals: qr.post<
    TotalsBody & Id & { id: string; checkoutUser: string; approveFileList: ApproveFile[]; isSyncTemplate: '' | '1' }
  >('/taskCheckout/simplifyCheckSubmitFromApp'),
  submitSlotTotals: qr.post<
    SlotId &
      Pick<TimeSlot, 'subCheckoutTime' | 'subCheckoutResult' | 'subProcessSchemeId' | 'subCheckoutUser'> & {
        approveFileList: ApproveFile[]
        isSyncTemplate: '' | '1'
      }
  >('/taskCheckoutSub/simplifyCheckSubmitFromApp'),

  /** Result of one time slot, with the field names of a task. */
  getSlotResult: qr.get<SlotId, InspectionTask | null>('/taskCheckoutSub/thisTaskApp', quiet),
  getSlot: qr.get<SlotId, InspectionTask | null>('/taskCheckoutSub/thisTask', quiet),
  addSlot: qr.post<Id & { startTime: string; endTime: string }>('/taskCheckoutSub/insert'),
  submitSlot: qr.post<TimeSlot & Id & { isSyncTemplate: 0 | 1; commitType: '1' }>('/taskCheckoutSub/submitFromApp'),

  /** Returns a task with its items in working order. */
  getItems: qr.get<Id, EnteredTask | null>('/taskItemResult/listByTaskCheckoutId', quiet),
  /** Whether the user has hidden the result form for today. */
  skipsResultForm: qr.get<void, boolean | null>('/taskCheckout/queryShown', quiet), // unconfirmed: the path
  getItem: qr.get<{ taskItemId: string }, MeasuredItem | null>('/taskItemResult/listApp', quiet),
  saveSamples: qr.post<{ id: string; resultItemDTOList: Sample[] }>('/taskItemResult/updateBatch'),
  deleteItems: qr.post<{ idArr: string[] }>('/taskCheckoutItem/deleteBatch'),
  // unconfirmed: the field names in the bodies of the next two calls
  passItems: qr.post<{ idArr: string[] }>('/taskItemResult/allSucceed'),
  addItem: qr.post<NewItem>('/taskCheckoutItem/add'),

  // unconfirmed: the field `taskItemId`, and the path and body of the second call
  getItemFiles: qr.get<ItemId, ApproveFile[] | null>('/taskApproveFile/getApproveFileList', quiet),
  saveItemFiles: qr.post<ItemId & { approveFileList: ApproveFile[] }>('/taskApproveFile/saveApproveFileList'),

  getDict: qr.get<{ dictCode: 'checkoutType' | 'taskStatus' }, { dictCode: string; dictName: string }[] | null>(
    '/dict/listByHeadDictCode',
    quiet,
  ),
  /** Processing schemes for a batch, such as rework or scrapping. */
  getSchemes: qr.get<Scenario, { id: string; processMode: string }[] | null>('/processScheme/allList', quiet),
  getDefects: qr.get<Scenario & { checkoutType: string }, Defect[] | null>('/qualityDefect/allList', quiet),
  getDefectGroups: qr.get<
    Scenario & { defectName: string },
    { checkoutType: string; checkoutTypeStr: string; defectList?: Defect[] | null }[] | null
  >('/qualityDefect/allTreeList', quiet),

  getUsers: getUsersInfoList,
  getWarehouses: external<{ sgId: string; sgCode: string; sgName: string }[]>('getStorehouseInfoList'),
  // unconfirmed: the field names of the answer
  getSuppliers: external<{ supplierCode: string; supplierName: string }[]>('getSupplierList'),
  // unconfirmed: the path, and the field names of the answer
  getWorkshops: external<{ workshopCode: string; workshopName: string }[]>('getWorkshopInfoList'),
  getLines: external<{ plCode: string; plDesc: string; workshopCode: string }[], { workshopCode?: string }>('getProdLineList'),
  // unconfirmed: the field names of the answer
  getEquipment: qr.post<{ processCode: string }, { list?: { deviceCode: string; deviceName: string }[] | null } | null>(
    '/external/queryEquipmentNoPage',
    quiet,
  ),
  getMaterials: qr.get<
    Scenario & Page & { itemName: string; itemCode: string; itemSpec: string },
    { list?: Material[] | null; pagination?: { total?: number } } | null
  >('/external/getItemInfoList', quiet),

  getTemplates: qr.get<void, { processId: string; processName: string }[] | null>('/external/queryProcessList', quiet),
  /** Approval steps of a template. */
  getFlow: qr.get<{ processId: string }, ApplyDetail | null>('/external/queryNodeList', quiet),
  submitApprove: qr.post<ApprovalSubmission>('/taskCheckout/submitApprove'),
  submitApproveSample: qr.post<ApprovalSubmission>('/taskCheckout/submitApproveSample'),
  /** Result that an approval request belongs to. */
  getAudit: qr.get<{ approvalInstanceId: string }, InspectionTask | null>('/taskCheckout/auditDetail', quiet),
}

/** Returns a task. Its id is added, since the service may leave it out. */
export async function findTask(id: string): Promise<InspectionTask | null> {
  const { data } = await quality.getTask({ taskCheckoutId: id })
  return data && { ...data, id }
}
