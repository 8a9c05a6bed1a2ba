import { createIssueService, type IssueRequest } from '@/api/issues'
import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import { definedFields } from '@/utils/sparse'
import type { Id, Issue, IssueComment, IssueFile, IssueFiles, IssueHandling, IssueStep, IssueTab, IssueUser } from './records'

export interface IssueQuery {
  questionRequisition: string
  status: string
  factoryCode: string
  storehouseCode: string
  workshopCode: string
  productionLineCode: string
  stationCode: string
  questionCategory: string
  questionDetails: string
  sponsorUser: string
  responseUser: string
  /** `value` of the selected tab. */
  headQuery: string
}

// The pages have their own loading indicator.
const quiet = { options: { load: false } }

interface TaskQuery {
  taskId: Id
}

/** The issue service with the calls of the issue screens. unconfirmed: all paths. */
export function createIssueTrackingService(base: string) {
  const { post } = endpoints(`${base}/questionTask`, 'gatewayApi')
  const list = post<IssueQuery & { currentPage: number; pageSize: number }, { list?: Issue[] | null; total?: number } | null>(
    '/queryPage',
    quiet,
  )
  return {
    ...createIssueService(base),
    getIssues: async ({ pageNo, ...issueQuery }: IssueQuery & PageRequest) =>
      (await list({ ...issueQuery, currentPage: pageNo })).data,
    getTabs: post<void, IssueTab[] | null>('/queryTabCount', quiet),
    getStatuses: post<void, { dictCode: string; dictValue: string }[] | null>('/queryStatusList', quiet),
    getUsers: post<void, IssueUser[] | null>('/queryUserList', quiet),

    // Actions that change the state of an issue.
    launch: post<{ taskIdPm: Id }>('/launchTask'),
    claim: post<{ taskIdPm: Id }>('/claimTask'),
    respond: post<{ taskIdPm: Id }>('/responseTask'),
    begin: post<{ taskIdPm: Id; status: 5 }>('/updateTaskStatus', quiet),
    close: post<{ taskIdPm: Id }>('/closeTask'),
    sendBack: post<{ taskIdPm: Id }>('/returnTask'),
    assign: post<{ taskIdPm: Id; responseUser: Id }>('/assignTask'),
    withdraw: post<{ taskIdPm: Id }>('/backoutTask'),

    /** Saves the issue without raising it. */
    saveRequest: post<IssueRequest & { id?: Id }, { id: Id } | null>('/insertSavePm'),
    /** Returns the issue with its stored report and handling. */
    getSaved: post<TaskQuery, (Issue & Partial<IssueHandling>) | null>('/searchAssignment', quiet),
    /** `fileType`: 1 for the request, 3 for the handling. */
    saveFiles: post<TaskQuery & { fileType: 1 | 3; accessoryList: IssueFile[] }>('/insertImg'),
    getFiles: post<TaskQuery, IssueFiles | null>('/queryGroupImgApp', quiet),
    submitHandling: post<IssueHandling & { id: Id }>('/insertDealPm'),
    saveHandling: post<IssueHandling & { id: Id }>('/insertSaveDealPm'),

    /** Adds an entry to the history. Failures are not shown, since the user has not asked for the call. */
    addStep: post<TaskQuery & { recordDesc: string }>('/insertRecord', { options: { load: false, silent: true } }),
    getSteps: post<TaskQuery, IssueStep[] | null>('/queryRecord', quiet),
    addComment: post<TaskQuery & { comment: string }>('/insertComment'),
    getComments: post<TaskQuery, IssueComment[] | null>('/queryCommentList', quiet),
  }
}
export type IssueTrackingService = ReturnType<typeof createIssueTrackingService>

/** Loads an issue with its files. Fields that the service has not stored yet keep their values from the list. */
export async function loadIssue(service: IssueTrackingService, listedIssue: Issue) {
  const taskId = listedIssue.id
  const [{ data: storedFields }, { data: files }] = await Promise.all([
    service.getSaved({ taskId }),
    service.getFiles({ taskId }),
  ])
  return { issue: { ...listedIssue, ...(storedFields && definedFields(storedFields)) }, files: files ?? {} }
}
export type StoredIssue = Awaited<ReturnType<typeof loadIssue>>
