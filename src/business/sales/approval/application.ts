import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { SalesEdition } from '../edition'

/** Who knows of the approvals of its orders, and of other documents of sales. */
export type ApprovalSource = Pick<SalesEdition, 'service' | 'templates'>

/** The application of an order, as the sales service knows it. */
export const findApplication = async ({ service }: ApprovalSource, approvalInstanceId: string) =>
  (await service.queryApplyDetail({ approvalInstanceId })).data

/** The ways on which an order can be sent for approval. `applied`: the approval that it was in before. */
export function templatesOf(edition: ApprovalSource, applied = ''): FlowTemplates {
  const { queryProcessList, queryNodeList } = edition.service
  const known = edition.templates ?? {
    list: async () => (await queryProcessList()).data,
    flow: async (processId: string) => (await queryNodeList({ processId })).data,
  }
  const usual = async () => (applied ? (await findApplication(edition, applied))?.variables?.processId : undefined)
  return { ...known, usual }
}
