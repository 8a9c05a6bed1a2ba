/*
 * Feeds the approval centre from the workflow service. The position of a tab is also the `type` of
 * the list query and the `applyType` of the opened page, so `tabs` and the result of `counts` must
 * keep the same order. A row opens the page that its edition has for this kind of document, or the
 * common page if the app lacks that one.
 */
import { define } from '@/api/define'
import { getHyperlinksList } from '@/api/permissions'
import { getApprovlList, querySummary, type ApprovalRow } from '@/api/workflow'
import { applicationPage, flowTime, namesOf, waitingNode } from '@/components/approval/flow'
import type { Fields } from '@/components/cards/fields'
import { findScreen } from '@/kit/pages/screens'
import { ignoreReportedError } from '@/kit/reportedError'
import { approvalPage, editionOf, kindOf } from './approvalPage'
import { flowStates, type ApprovalCentreRecord } from './centre'

const applicant: Fields<ApprovalRow>[number] = ['申请人', ({ variables }) => variables?.username]
const startedAt: Fields<ApprovalRow>[number] = ['申请时间', ({ startTime }) => flowTime(startTime)]
const currentApprovers: Fields<ApprovalRow>[number] = ['当前审批人', row => namesOf(waitingNode(row)?.approvalUsers)]

/**
 * Edition of the user. Empty if the menus could not be loaded: then the common page opens, where every application can be
 * decided.
 */
async function userEdition() {
  try {
    return editionOf((await getHyperlinksList({ sign: define.linkSign })).data ?? [])
  } catch (error) {
    ignoreReportedError(error)
    return ''
  }
}

/** The approvals of the workflow service. */
export const standardCentre: ApprovalCentreRecord<ApprovalRow> = {
  tabs: [
    { title: '待审批', fields: [applicant, startedAt] },
    { title: '已审批', fields: [applicant, startedAt], isDecided: true },
    { title: '我发起的', fields: [currentApprovers, startedAt] },
    { title: '抄送我的', fields: [applicant, startedAt] },
  ],
  // The task comes first, since two tasks of one process instance would otherwise share an id.
  idOf: ({ taskId, processInstanceId }) => taskId ?? processInstanceId,
  list: async ({ tab, ...query }) => (await getApprovlList({ type: String(tab), ...query })).data,
  // The keyword is not passed on, so these numbers cover all rows of a tab. Without a summary all
  // four are 0.
  async counts() {
    const { pending = 0, handled = 0, launched = 0, copied = 0 } = (await querySummary({})).data ?? {}
    return [pending, handled, launched, copied]
  },
  head: ({ variables, businessKey, flowState }) => ({
    title: variables?.appName,
    caption: businessKey,
    status: flowStates[String(flowState)],
  }),
  async target(row, tab) {
    const { processInstanceId, taskId } = row
    // The menus are requested only if the application is of a known kind. For any other kind each
    // edition leads to the common page, so `standard` does as well.
    const preferredPage = approvalPage(row, kindOf(row) ? await userEdition() : 'standard')
    // Without a network it is unknown whether the page exists. Opening it then reports the failure.
    const address = (await findScreen(preferredPage).catch(() => true)) ? preferredPage : applicationPage.address
    return { address, query: { processInstanceId, taskId, applyType: String(tab) } }
  },
}
