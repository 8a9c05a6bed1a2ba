/*
 * Gives the screens of the older inspections typed functions for their calls to the backend.
 * `endpoints` adds the common prefix, and the entries state the method, the path, and the types of
 * body and answer. The types are not checked at run time, and many answers may be null, so callers
 * have to handle missing data. Saving a handling is built by hand with `request`.
 */
import { endpoints, request, type ApiResponse } from '@/api/request'
import type { CheckRecord, DefectNode, HandledPart, RecordFile } from './records'

const older = endpoints('/api/vqlqr')
/**
 * Passed to the calls that only fetch data; the calls that change something leave it out.
 */
const quiet = { options: { load: false } }

type Page = { currentPage: number; pageSize: number }
/**
 * Each level may be missing, so callers need a fallback for the rows as well as for the total.
 */
type Rows = { list?: CheckRecord[] | null; pagination?: { total?: number } | null } | null
/**
 * Lists are fetched by POST, with the filters and the page together in the body. `object` accepts
 * any filter, so a misspelled filter name is not noticed by the compiler.
 */
const listOf = (name: string) => older.post<object & Page, Rows>(`/app/v1.0/${name}`, quiet)

/** Request body for the result of a record. */
export interface RecordBody {
  id: string
  checkType?: string
  dealType?: string | null
  checkResult: string
  defectsIds?: string | null
  /**
   * The type names the fields to send, but removes nothing at run time; whoever builds the body
   * has to pick them.
   */
  fileForms: Pick<RecordFile, 'fileName' | 'fileType' | 'fileUrl' | 'fileSize'>[]
  materialCode?: string
  materialId?: string
  productionNo?: string
  /**
   * Numbers only, whereas records and form input may hold text or nothing; the values are
   * converted before the call.
   */
  qualifiedNum: number
  unqualifiedNum: number
  remark: string
  checkDate: string
}

/**
 * Status changes name the record `inspectionId`, while saving its result uses `id`.
 */
type Inspection = { inspectionId: string }
type Task = { id: string; userId: string }

/** Client of the older inspections. */
export const checkService = {
  getRecords: listOf('InspectionRecord/getList'),
  getTasks: listOf('TaskAssign/getTaskList'),
  getAudits: listOf('InspectionAudit/getAuditListByApp'),
  getBadProducts: listOf('InspectionPoorHandle/getPoorHandleList'),

  getRecord: older.get<{ id: string }, CheckRecord | null>('/app/v1.0/InspectionRecord/{id}', quiet),
  getTask: older.get<{ id: string }, CheckRecord | null>('/app/v1.0/TaskAssign/getTaskInfo/{id}', quiet),
  /** Returns the current time of the service. */
  getNow: older.get<void, string | number | null>('/InspectionRecord/getNewDate', quiet),
  saveRecord: older.post<RecordBody>('/app/v1.0/InspectionRecord/appUpdate'),
  createRecord: older.post<object>('/app/v1.0/InspectionRecord/create'),

  passAtOnce: older.post<Inspection>('/InspectionRecord/quickAuditPassed'),
  changeAudit: older.post<Inspection & ({ cancelFlag: '1' } | { auditStatus: 'pending' })>('/InspectionRecord/updateAuditStatus'),
  judge: older.post<Inspection & { auditStatus: 'passed' | 'rejected'; rejectRemark?: string }>(
    '/app/v1.0/InspectionAudit/updateStatusByApp',
  ),

  getColleagues: older.get<void, { list?: { id: string; realName: string }[] | null } | null>(
    '/app/v1.0/TaskAssign/getDepartUser',
    quiet,
  ),
  takeTasks: older.post<{ ids: string[]; userId: string }>('/app/v1.0/TaskAssign/order'),
  dispatch: older.post<Task>('/app/v1.0/TaskAssign/dispatch'),
  changeExecutor: older.post<Task>('/app/v1.0/TaskAssign/updateExecutor'),

  /** Changes the status of a handling: submitted, withdrawn, approved or rejected. */
  changeHandling: older.post<Inspection & { poorHandleStatus?: string; cancelFlag?: '1'; rejectRemark?: string }>(
    '/InspectionPoorHandle/updatePoorHandleStatus',
  ),
  getHandling: older.get<{ id: string }, HandledPart[] | null>('/InspectionPoorHandle/getPoorHandleRecordList/{id}', quiet),
  // This bypasses `older`, so the URL repeats the prefix. The id is encoded to stay a single path
  // segment: 'a/b' becomes 'a%2Fb'.
  saveHandling: (id: string, parts: HandledPart[]): Promise<ApiResponse> =>
    request({
      url: `/api/vqlqr/InspectionPoorHandle/createBatchPoorRecord/${encodeURIComponent(id)}`,
      method: 'put',
      data: parts,
    }),
  getDefects: older.get<void, DefectNode[] | null>('/app/v1.0/Defects/defectsTree', quiet),

  // unconfirmed: the path, and the field names of the answer
  getWorkshops: older.get<void, { omCode: string; omName: string; child?: { omCode: string; omName: string }[] | null }[] | null>(
    '/app/v1.0/common/getWorkshopLineTree',
    quiet,
  ),
}
