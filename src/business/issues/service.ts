import { createIssueService, type IssueRequest } from '@/api/issues'
import { endpoints } from '@/api/request'
import type { PageAsked } from '@/kit/pagedList'
import { filledIn } from '@/utils/sparse'
import type { Id, Issue, IssueComment, IssueFile, IssueFiles, IssueHandling, IssueStep, IssueTab, IssueUser } from './records'

export interface IssuesAsked {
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
  /** The tab. */
  headQuery: string
}

// The pages show by themselves that they wait.
const quiet = { options: { load: false } }

interface OfTask {
  taskId: Id
}

/** The issue service with all that its own screens need. All its paths are unconfirmed. */
export function createIssues(base: string) {
  const { post } = endpoints(`${base}/questionTask`, 'gatewayApi')
  const list = post<IssuesAsked & { currentPage: number; pageSize: number }, { list?: Issue[] | null; total?: number } | null>(
    '/queryPage',
    quiet,
  )
  return {
    ...createIssueService(base),
    getIssues: async ({ pageNo, ...asked }: IssuesAsked & PageAsked) => (await list({ ...asked, currentPage: pageNo })).data,
    getTabs: post<void, IssueTab[] | null>('/queryTabCount', quiet),
    getStatuses: post<void, { dictCode: string; dictValue: string }[] | null>('/queryStatusList', quiet),
    getUsers: post<void, IssueUser[] | null>('/queryUserList', quiet),

    // What becomes of an issue.
    launch: post<{ taskIdPm: Id }>('/launchTask'),
    claim: post<{ taskIdPm: Id }>('/claimTask'),
    respond: post<{ taskIdPm: Id }>('/responseTask'),
    begin: post<{ taskIdPm: Id; status: 5 }>('/updateTaskStatus', quiet),
    close: post<{ taskIdPm: Id }>('/closeTask'),
    sendBack: post<{ taskIdPm: Id }>('/returnTask'),
    assign: post<{ taskIdPm: Id; responseUser: Id }>('/assignTask'),
    withdraw: post<{ taskIdPm: Id }>('/backoutTask'),

    /** Keeps it without raising it. */
    saveRequest: post<IssueRequest & { id?: Id }, { id: Id } | null>('/insertSavePm'),
    /** The request or the handling as it was saved. */
    getSaved: post<OfTask, (Issue & Partial<IssueHandling>) | null>('/searchAssignment', quiet),
    /** `fileType`: 1 for the request, 3 for the handling. */
    saveFiles: post<OfTask & { fileType: 1 | 3; accessoryList: IssueFile[] }>('/insertImg'),
    getFiles: post<OfTask, IssueFiles | null>('/queryGroupImgApp', quiet),
    submitHandling: post<IssueHandling & { id: Id }>('/insertDealPm'),
    saveHandling: post<IssueHandling & { id: Id }>('/insertSaveDealPm'),

    /** The app writes it by itself: nobody can do anything about a failure. */
    addStep: post<OfTask & { recordDesc: string }>('/insertRecord', { options: { load: false, silent: true } }),
    getSteps: post<OfTask, IssueStep[] | null>('/queryRecord', quiet),
    addComment: post<OfTask & { comment: string }>('/insertComment'),
    getComments: post<OfTask, IssueComment[] | null>('/queryCommentList', quiet),
  }
}
export type Issues = ReturnType<typeof createIssues>

/** An issue with all that was saved about it. Where nothing was yet, it is as the list has it. */
export async function findIssue(service: Issues, listed: Issue) {
  const taskId = listed.id
  const [{ data: saved }, { data: files }] = await Promise.all([service.getSaved({ taskId }), service.getFiles({ taskId })])
  return { issue: { ...listed, ...(saved && filledIn(saved)) }, files: files ?? {} }
}
export type FoundIssue = Awaited<ReturnType<typeof findIssue>>
