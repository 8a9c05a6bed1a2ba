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

/** Those of one production task that are still to be inspected, or all of them; nothing else narrows them. */
export interface TasksOfWork extends Scenario {
  taskCode: string
  statusList?: '1,2,3'
}

export interface Material {
  itemCode: string
  itemName?: string
  itemSpec?: string
  itemDesc?: string
  /** Only the older inspections tell it. */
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

/** A task that is written by hand, with what its kind asks for. */
export interface WrittenTask {
  materCode: string
  batchNum: number | string
  supplierCode?: string
  arrivalDocNo?: string
  sendOutNo?: string
  workshopCode?: string
  plCode?: string
  /** Who is to inspect it: his id, and his name. */
  checkoutUser: string
  inspUserNames: string
}

/** A task as it goes back: with all its fields, also those that the form does not know. */
export type SentTask = Omit<InspectionTask, 'isSyncTemplate'> & {
  taskCheckoutId?: string
  /** Numbers from item entry, texts from all other forms. */
  isSyncTemplate: '' | '0' | '1' | 0 | 1
  checkoutResultName?: string
}

/** The totals of a task or a time slot, in place of its samples. */
export interface SentTotals {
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
  /** Only where the quantities may have decimal places. */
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
  submitRemark?: string // unconfirmed
  approveFileList: ApproveFile[]
}

const qr = endpoints('/qr', 'gatewayApi')
const quiet = { options: { load: false } }

/** The calls of the quality service, the same in all editions. They answer in `result`, which arrives as `data`. */
export const quality = {
  getTasks: qr.get<(TaskQuery | TasksOfWork) & Page, { records?: ListedTask[] | null; total?: number } | null>(
    '/taskCheckout/list',
    quiet,
  ),
  getTaskCounts: qr.get<Scenario, { id: number | string; taskName: string; taskNum: number | null }[] | null>(
    '/taskCheckout/taskCount',
    quiet,
  ),
  /** The batch that a label names. */
  getBatchNo: qr.get<{ paramStr: string } & Scenario, { batchNo: string } | null>('/taskCheckout/queryBatchNo'),
  /** The inspection of what a code names. An `id` of "-1": the user may not see it. */
  checkData: qr.get<
    { sCanCode: string; businessType: string },
    { authData?: boolean; id?: string | number; taskCheckoutId?: string } | null
  >('/taskCheckout/checkData'),
  /** Its message says whether there is a new patrol. */
  addPatrol: qr.get<{ productionOrderCode: string }>('/taskCheckout/addIPQCTask'),
  // unconfirmed: the names in the bodies of these four
  addTask: qr.post<Scenario & WrittenTask>('/taskCheckout/add'),
  deleteTasks: qr.post<{ idArr: string[] }>('/taskCheckout/deleteBatch'),
  claimTasks: qr.post<{ idArr: string[] }>('/taskCheckout/getTaskBatch'),
  reassignTasks: qr.post<{ idArr: string[]; checkoutUser: string }>('/taskCheckout/reassign'),

  getTask: qr.get<Id, InspectionTask | null>('/taskCheckout/thisTaskApp', quiet),
  saveTask: qr.post<SentTask>('/taskCheckout/updateCheckoutFromApp'),
  submitTask: qr.post<SentTask>('/taskCheckout/submitFromApp'),
  keepEquipment: qr.post<{ id: string; productionEquip: string; productionEquipName: string }>(
    '/taskCheckout/updateCheckoutBasicInfo',
  ),
  /** Refused, the user is told why. */
  submitBeforeCheck: qr.post<Id>('/taskCheckout/submitBeforeCheck'),

  saveTotals: qr.post<
    SentTotals &
      Id & { taskSubId?: string; isSyncTemplate?: '0' | '1'; approveFileList: ApproveFile[]; taskSimpleResultDTOList: object[] }
  >('/taskCheckout/simplifyCheckFromApp'),
  submitTotals: qr.post<
    SentTotals & Id & { id: string; checkoutUser: string; approveFileList: ApproveFile[]; isSyncTemplate: '' | '1' }
  >('/taskCheckout/simplifyCheckSubmitFromApp'),
  submitSlotTotals: qr.post<
    SlotId &
      Pick<TimeSlot, 'subCheckoutTime' | 'subCheckoutResult' | 'subProcessSchemeId' | 'subCheckoutUser'> & {
        approveFileList: ApproveFile[]
        isSyncTemplate: '' | '1'
      }
  >('/taskCheckoutSub/simplifyCheckSubmitFromApp'),

  /** The result of one time slot, under the names of a task. */
  getSlotResult: qr.get<SlotId, InspectionTask | null>('/taskCheckoutSub/thisTaskApp', quiet),
  getSlot: qr.get<SlotId, InspectionTask | null>('/taskCheckoutSub/thisTask', quiet),
  addSlot: qr.post<Id & { startTime: string; endTime: string }>('/taskCheckoutSub/insert'),
  submitSlot: qr.post<TimeSlot & Id & { isSyncTemplate: 0 | 1; commitType: '1' }>('/taskCheckoutSub/submitFromApp'),

  /** A task with its items in the order in which they are worked through. */
  getItems: qr.get<Id, EnteredTask | null>('/taskItemResult/listByTaskCheckoutId', quiet),
  /** Whether the user has had enough of the result form for today. */
  skipsResultForm: qr.get<void, boolean | null>('/taskCheckout/queryShown', quiet), // unconfirmed
  getItem: qr.get<{ taskItemId: string }, MeasuredItem | null>('/taskItemResult/listApp', quiet),
  saveSamples: qr.post<{ id: string; resultItemDTOList: Sample[] }>('/taskItemResult/updateBatch'),
  deleteItems: qr.post<{ idArr: string[] }>('/taskCheckoutItem/deleteBatch'),
  // unconfirmed: the names in the bodies of these two
  passItems: qr.post<{ idArr: string[] }>('/taskItemResult/allSucceed'),
  addItem: qr.post<NewItem>('/taskCheckoutItem/add'),

  // unconfirmed: `taskItemId`, and the whole of the second call
  getItemFiles: qr.get<ItemId, ApproveFile[] | null>('/taskApproveFile/getApproveFileList', quiet),
  saveItemFiles: qr.post<ItemId & { approveFileList: ApproveFile[] }>('/taskApproveFile/saveApproveFileList'),

  getDict: qr.get<{ dictCode: 'checkoutType' | 'taskStatus' }, { dictCode: string; dictName: string }[] | null>(
    '/dict/listByHeadDictCode',
    quiet,
  ),
  /** What may become of a batch. */
  getSchemes: qr.get<Scenario, { id: string; processMode: string }[] | null>('/processScheme/allList', quiet),
  getDefects: qr.get<Scenario & { checkoutType: string }, Defect[] | null>('/qualityDefect/allList', quiet),
  getDefectGroups: qr.get<
    Scenario & { defectName: string },
    { checkoutType: string; checkoutTypeStr: string; defectList?: Defect[] | null }[] | null
  >('/qualityDefect/allTreeList', quiet),

  getUsers: getUsersInfoList,
  getWarehouses: external<{ sgId: string; sgCode: string; sgName: string }[]>('getStorehouseInfoList'),
  // unconfirmed: the names in its answer
  getSuppliers: external<{ supplierCode: string; supplierName: string }[]>('getSupplierList'),
  // unconfirmed
  getWorkshops: external<{ workshopCode: string; workshopName: string }[]>('getWorkshopInfoList'),
  getLines: external<{ plCode: string; plDesc: string; workshopCode: string }[], { workshopCode?: string }>('getProdLineList'),
  // unconfirmed: the names in its answer
  getEquipment: qr.post<{ processCode: string }, { list?: { deviceCode: string; deviceName: string }[] | null } | null>(
    '/external/queryEquipmentNoPage',
    quiet,
  ),
  getMaterials: qr.get<
    Scenario & Page & { itemName: string; itemCode: string; itemSpec: string },
    { list?: Material[] | null; pagination?: { total?: number } } | null
  >('/external/getItemInfoList', quiet),

  getTemplates: qr.get<void, { processId: string; processName: string }[] | null>('/external/queryProcessList', quiet),
  /** The way that an application will take. */
  getFlow: qr.get<{ processId: string }, ApplyDetail | null>('/external/queryNodeList', quiet),
  submitApprove: qr.post<ApprovalSubmission>('/taskCheckout/submitApprove'),
  submitApproveSample: qr.post<ApprovalSubmission>('/taskCheckout/submitApproveSample'),
  /** The result that an application is about. */
  getAudit: qr.get<{ approvalInstanceId: string }, InspectionTask | null>('/taskCheckout/auditDetail', quiet),
}

/** A task, with the id by which it was asked for: the service may leave it out. */
export async function findTask(id: string): Promise<InspectionTask | null> {
  const { data } = await quality.getTask({ taskCheckoutId: id })
  return data && { ...data, id }
}
