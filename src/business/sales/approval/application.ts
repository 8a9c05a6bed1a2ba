import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { SalesEdition } from '../edition'

/** The services that approvals of orders and other sales documents are loaded from. */
export type ApprovalSource = Pick<SalesEdition, 'service' | 'templates'>

/** Loads the approval application of an order. */
export const findApplication = async ({ service }: ApprovalSource, approvalInstanceId: string) =>
  (await service.queryApplyDetail({ approvalInstanceId })).data

/** The approval templates for an order. `previousApprovalId`: id of an earlier approval, whose template is preselected. */
export function templatesOf(edition: ApprovalSource, previousApprovalId = ''): FlowTemplates {
  const { queryProcessList, queryNodeList } = edition.service
  const source = edition.templates ?? {
    list: async () => (await queryProcessList()).data,
    flow: async (processId: string) => (await queryNodeList({ processId })).data,
  }
  const previousProcessId = async () =>
    previousApprovalId ? (await findApplication(edition, previousApprovalId))?.variables?.processId : undefined
  return { ...source, previousProcessId }
}
