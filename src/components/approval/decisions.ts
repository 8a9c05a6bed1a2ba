import { auditFlow, cancelFlow, rejectFlow, type FlowDecision, type FlowTask } from '@/api/flowable'
import type { ApiResponse } from '@/api/request'

export interface Decision {
  title: string
  /** Number of the document. */
  about?: string
  placeholder?: string
  /** Id of the task or of the flow. */
  id: string
  /** Data sent with the decision: `is` contains it, `ofFlow` is the id of the flow whose data has to be loaded. */
  formData: { is: unknown } | { ofFlow: string }
  send: (decision: FlowDecision) => Promise<ApiResponse>
}

/** Decisions about a flow, by the text of their buttons. */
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
