/*
 * Describes the approval centre of lumbrisk: its tabs, how flows are listed and counted, what a
 * card shows and where a tap leads. A tab's number is also the index of its request in
 * listRequests, and tab 0 holds the flows that still wait for a decision. While a list loads, the
 * menus are fetched too, and each row gets the name of the menu that matches its appId.
 */
import {
  getCopyApproval,
  getDisposeApproval,
  getLaunchApproval,
  getPendingApproval,
  type FlowQuery,
  type FlowTask,
} from '@/api/flowable'
import { getPermissionSystem, type AppMenuEntry } from '@/api/permissions'
import { currentUser } from '@/api/userInfo'
import { flowStates, type ApprovalCentreRecord } from '@/business/approval/centre'
import type { CentreDocumentQuery } from '@/components/approval/flow'
import type { Fields } from '@/components/cards/fields'
import { showError } from '@/kit/notices/toast'
import { parseTime } from '@/utils/dates'

export interface ListedFlow extends FlowTask {
  /** Name of the menu that the document belongs to. */
  formType?: string
}

/**
 * Must keep the order of lumbriskCentre.tabs, because the number of the tab picks the request.
 */
const listRequests = [getPendingApproval, getDisposeApproval, getLaunchApproval, getCopyApproval]

/** Leaves out menus that a newer version replaces: the type "om3" replaces "om". */
export function currentMenus(menus: AppMenuEntry[]) {
  const newerMenus = menus.filter(({ version }) => String(version) === '3')
  // Cuts exactly one character, so the version mark at the end of a type must not be longer.
  const replacedTypes = newerMenus.map(({ appType }) => appType?.slice(0, -1))
  return [...newerMenus, ...menus.filter(menu => !newerMenus.includes(menu) && !replacedTypes.includes(menu.appType))]
}

/** Menus of the app, which name the types of documents. Empty if they cannot be loaded: the list is then shown without names. */
async function loadMenus() {
  const { data } = await getPermissionSystem({ infoCode: currentUser().id }).catch(() => ({ data: [] }))
  return currentMenus(data ?? [])
}

/**
 * Keyed by the appId of a flow. For kzrYom the document type picks the page, and an unknown or
 * missing type leads to the order form.
 */
const detailAddresses: Record<string, (documentType?: string) => string> = {
  kzrYom: documentType =>
    ({
      SendManage: '/pages/lumbrisk/kzriom/order-deliver/form/index?type=detail',
      ReturnManage: '/pages/lumbrisk/kzriom/returnOrder/detail',
      sendRelease: '/pages/lumbrisk/kzriom/releaseOrder/detail',
    })[documentType ?? ''] ?? '/pages/lumbrisk/kzriom/order-list/form/index?type=detail',
  kzrYmc: () => '/pages/lumbrisk/kzrimc/purchaseOrder/detail',
}

/**
 * Shows the time as it was received if parseTime returns an empty result.
 */
const startField: Fields<ListedFlow>[number] = ['发起时间', ({ startTime }) => parseTime(startTime) || startTime]

/**
 * The page number is sent under two names, which must stay equal.
 */
const queryOf = (keyword: string, pageNo: number, pageSize: number): FlowQuery => ({
  keyword,
  pageNo,
  currentPage: pageNo,
  pageSize,
})

/** The approval centre of lumbrisk, whose documents are approved through a service of their own. */
export const lumbriskCentre: ApprovalCentreRecord<ListedFlow> = {
  tabs: [
    { title: '待审批', fields: [startField] },
    { title: '已审批', fields: [startField], isDecided: true },
    { title: '我提交的', fields: [startField], isDecided: true },
    { title: '抄送我的', fields: [startField] },
  ],
  idOf: ({ id }) => id,
  async list({ tab, keyword, pageNo, pageSize }) {
    // Both requests run at the same time. If the list fails, the whole call fails, whereas a
    // failed menu request only costs the names.
    const [{ data }, menus] = await Promise.all([listRequests[tab](queryOf(keyword, pageNo, pageSize)), loadMenus()])
    const nameOf = (appId?: string) => menus.find(({ enCode }) => enCode === appId)?.fullName
    // A reply without a list leaves it undefined, and a row whose appId matches no menu gets no
    // formType.
    return { ...data, list: data?.list?.map(row => ({ ...row, formType: nameOf(row.appId) })) }
  },
  // Requests the first page of every list just for its total, and counts 0 where that is missing.
  // Only the current tab is filtered: with "FH" on tab 0, the other three are counted in full. One
  // failed request fails all counts.
  counts: ({ tab, keyword }) =>
    Promise.all(
      listRequests.map(async (request, index) => (await request(queryOf(index === tab ? keyword : '', 1, 20))).data?.total ?? 0),
    ),
  head: ({ formType, businessKey, flowState }) => ({
    title: businessKey,
    caption: formType,
    status: flowStates[String(flowState)],
  }),
  async target({ id, appId = '', appCode, businessKey, processId }, tab) {
    const addressOf = detailAddresses[appId]
    // Without a known address the user sees an error and the result is undefined, so there is no
    // target to open.
    if (!addressOf) return void showError('暂时无法查看详情')
    // The query's appId carries the id of the flow, while the flow's own appId has only chosen the
    // address. processId and isApproval are added on the pending tab alone.
    const query: CentreDocumentQuery = { businessKey, appId: id, ...(tab === 0 && { processId, isApproval: '1' }) }
    return { address: addressOf(appCode), query }
  },
}
