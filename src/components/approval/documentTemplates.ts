import { getProcessList, queryApplyDetail } from '@/api/workflow'
import type { FlowTemplates } from './useFlowTemplate'

/**
 * Approval templates of the workflow service, for documents whose own service has none. `moduleType`: business area, "om" for
 * sales, "mc" for purchasing. `isSendManage`: kind of document, if an area has several.
 */
export const documentTemplates = (moduleType: string, isSendManage = ''): FlowTemplates => ({
  // unconfirmed: the names of the query fields
  list: async () => (await getProcessList({ moduleType, isSendManage })).data,
  // unconfirmed: that the id of a template is accepted
  flow: async id => (await queryApplyDetail({ id })).data,
})
