import { getProcessList, queryApplyDetail } from '@/api/workflow'
import type { FlowTemplates } from './useFlowTemplate'

/**
 * The ways of documents whose own service knows of none. `moduleType`: the business area, "om" sales, "mc" purchasing. `isSendManage`:
 * the kind of document, where an area has several.
 */
export const documentTemplates = (moduleType: string, isSendManage = ''): FlowTemplates => ({
  // unconfirmed
  list: async () => (await getProcessList({ moduleType, isSendManage })).data,
  // unconfirmed
  flow: async id => (await queryApplyDetail({ id })).data,
})
