import { endpoints } from './request'

/** A flow in one of the lists of lumbrisk's approval centre. */
export interface FlowTask {
  /** The task to decide on, or the flow that the user launched. */
  id: string
  /** The menu that the document belongs to: "kzrYom" sales, "kzrYmc" purchasing. */
  appId?: string
  /** The kind of a sales document. */
  appCode?: string
  businessKey?: string
  processId?: string
  startTime?: string | number
  isEnded?: boolean
  // unconfirmed: the field, and that its codes are those of the standard approval centre
  flowState?: number | string
  // unconfirmed: the field, and that its codes are those of the standard approval centre
  approvalResult?: number | string | null
}

export interface FlowQuery {
  keyword: string
  pageNo: number
  currentPage: number
  pageSize: number
}

interface FlowPage {
  list?: FlowTask[] | null
  total?: number
}

/** `formData`: the document as the flow has it, or the row of the list for a withdrawal. */
export interface FlowDecision {
  id: string
  formData: unknown
  handleOpinion: string
}

const { get, post, put } = endpoints('/flowable/web', 'gatewayApi')

export const getPendingApproval = get<FlowQuery, FlowPage | null>('/flowBefore/List/1')
export const getDisposeApproval = get<FlowQuery, FlowPage | null>('/flowBefore/List/2')
export const getLaunchApproval = get<FlowQuery, FlowPage | null>('/flowLaunch')
export const getCopyApproval = get<FlowQuery, FlowPage | null>('/flowBefore/List/3')

export const auditFlow = post<FlowDecision>('/flowBefore/Audit/{id}')
export const rejectFlow = post<FlowDecision>('/flowBefore/Reject/{id}')
export const cancelFlow = put<FlowDecision>('/flowLaunch/{id}/Actions/Withdraw')
/** The document as a flow has it. It is loaded while the user writes a comment. */
export const detailFlow = (processId: string) =>
  get<{ processId: string }>('/commonbus/Salegoodrejectnode/{processId}', { options: { load: false } })({ processId })
