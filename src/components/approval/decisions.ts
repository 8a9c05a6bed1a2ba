import { auditFlow, cancelFlow, rejectFlow, type FlowDecision, type FlowTask } from '@/api/flowable'
import type { ApiResponse } from '@/api/request'

export interface Decision {
  title: string
  /** The number of the document. */
  about?: string
  placeholder?: string
  /** The task, or the flow. */
  id: string
  /** What goes with the decision: something at hand, or what the service knows of a flow. */
  formData: { is: unknown } | { ofFlow: string }
  send: (decision: FlowDecision) => Promise<ApiResponse>
}

/** What can be decided about a flow, as the user's buttons name it. */
export const flowDecisions: Record<'驳回' | '拒绝' | '通过' | '撤回', (flow: FlowTask) => Decision> = {
  驳回: ({ id, businessKey }) => ({ title: '审批驳回', about: businessKey, id, formData: { is: null }, send: rejectFlow }),
  拒绝: ({ id, businessKey, processId = '' }) => ({
    title: '审批拒绝',
    about: businessKey,
    id,
    formData: { ofFlow: processId },
    send: rejectFlow,
  }),
  通过: ({ id, businessKey, processId = '' }) => ({
    title: '审批通过',
    about: businessKey,
    id,
    formData: { ofFlow: processId },
    send: auditFlow,
  }),
  撤回: flow => ({
    title: '撤回流程',
    about: flow.businessKey,
    placeholder: '请输入撤回原因(选填)',
    id: flow.id,
    formData: { is: flow },
    send: cancelFlow,
  }),
}
