import { endpoints } from './request'

/** A user in an approval flow. */
export interface PickedUser {
  id: string
  account: string
  realName: string
}

export interface FlowNode {
  name: string
  taskDefinitionKey: string
  approvalUsers?: PickedUser[] | null
  ccUsers?: PickedUser[] | null
  /** 1 or more once the flow has reached the node. */
  approvalState?: number | null
  // unconfirmed: the names of the three fields below
  status?: number | string | null
  startTime?: string | number | null
  endTime?: string | number | null
}

/** An application with its approval flow. */
export interface ApplyDetail {
  /** Id of the process instance. */
  id: string
  businessKey?: string
  /** A date and time as text, or a timestamp in milliseconds. */
  startTime?: string | number
  isEnded?: boolean
  // unconfirmed: the field
  endTime?: string | number
  variables?: { username?: string; appName?: string; processId?: string; ccUserList?: string[] }
  nodes?: FlowNode[] | null
  submitRemark?: string
}

// unconfirmed: the fields of a list row
export interface ApprovalRow extends ApplyDetail {
  processInstanceId: string
  /** The user's own task in the flow, if there is one. */
  taskId?: string
  flowState?: number
  /** What the user decided: 1 passed, 0 refused. */
  approvalResult?: number
}

export interface ApprovalQuery {
  /** "0" waiting for the user, "1" handled, "2" launched by the user, "3" copied to the user. */
  type?: string
  keyword?: string
  pageNo: number
  pageSize: number
}

interface ApprovalPage {
  list?: ApprovalRow[] | null
  total?: number
}

/** A decision on tasks, or with only `id` the withdrawal of an application. */
export type ApprovalDecision =
  | { taskIdList: string[]; approve: 0 | 1 | 2 }
  | { taskIdList: string[]; approve: 4; applyStatus: 'REJECTED' }
  | { id: string; approve?: undefined }

interface AddedUsers {
  userIdList: string[]
  processInstanceId: string
  taskKey: string
}

const workflow = endpoints('/portal/workflow', 'gatewayApi')
const gateway = endpoints('/workflow', 'gatewayApi')
const quiet = { options: { load: false } }

const queryTaskList = workflow.post<ApprovalQuery, ApprovalPage | null>('/queryTaskList', quiet)
const queryApplyList = workflow.post<ApprovalQuery, ApprovalPage | null>('/queryApplyList', quiet)
export const getApprovlList = (query: ApprovalQuery) =>
  query.type === '0' || query.type === '1' ? queryTaskList(query) : queryApplyList(query)

// unconfirmed: the field names of the answer
export const querySummary = workflow.post<
  object,
  { pending?: number; handled?: number; launched?: number; copied?: number } | null
>('/querySummary', quiet)
export const getProcessList = workflow.post<object, { processId: string; processName: string }[] | null>('/queryProcessList')
export const queryApplyDetail = workflow.post<{ id: string }, ApplyDetail | null>('/queryApplyDetail', {
  header: { Accept: 'application/json', 'Content-Type': 'application/x-www-form-urlencoded' },
})

const doTask = workflow.post<ApprovalDecision>('/doTask')
const doEndTask = workflow.post<ApprovalDecision>('/doEndTask')
const doCancel = workflow.post<ApprovalDecision>('/doCancel')
export function postApprovlStatus(decision: ApprovalDecision) {
  if (decision.approve === undefined) return doCancel(decision)
  return decision.approve === 4 ? doEndTask(decision) : doTask(decision)
}

export const addTaskNodeUsers = workflow.post<AddedUsers>('/addTaskNodeUsers')
export const addTaskCCuser = workflow.post<AddedUsers>('/addTaskCCUser')
/** Assigns tasks to another user, by account. */
export const changeAssigneByList = gateway.post<{ taskIdList: string[]; userId: string }>('/changeAssigneByList')
