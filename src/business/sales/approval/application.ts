import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { SalesEdition } from '../edition'

/** The application of an order, as the sales service knows it. */
export const findApplication = async ({ service }: SalesEdition, approvalInstanceId: string) =>
  (await service.queryApplyDetail({ approvalInstanceId })).data

/** The ways on which an order can be sent for approval. `applied`: the approval that it was in before. */
export function templatesOf(edition: SalesEdition, applied = ''): FlowTemplates {
  const { queryProcessList, queryNodeList } = edition.service
  const known = edition.templates ?? {
    list: async () => (await queryProcessList()).data,
    flow: async (processId: string) => (await queryNodeList({ processId })).data,
  }
  const usual = async () => (applied ? (await findApplication(edition, applied))?.variables?.processId : undefined)
  return { ...known, usual }
}
