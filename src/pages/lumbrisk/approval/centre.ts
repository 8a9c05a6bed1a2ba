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
import type { FromCentre } from '@/components/approval/flow'
import type { Fields } from '@/components/cards/fields'
import { refuse } from '@/kit/notices/toast'
import { parseTime } from '@/utils/dates'

export interface ListedFlow extends FlowTask {
  /** What its menu is called. */
  formType?: string
}

const lists = [getPendingApproval, getDisposeApproval, getLaunchApproval, getCopyApproval]

/** The menus that there are twice count in their newer version. */
export function currentMenus(menus: AppMenuEntry[]) {
  const newer = menus.filter(({ version }) => String(version) === '3')
  const replaced = newer.map(({ appType }) => appType?.slice(0, -1))
  return [...newer, ...menus.filter(menu => !newer.includes(menu) && !replaced.includes(menu.appType))]
}

/** The kinds of documents by their menus. A list is shown without them when they do not come. */
async function kinds() {
  const { data } = await getPermissionSystem({ infoCode: currentUser().id }).catch(() => ({ data: [] }))
  return currentMenus(data ?? [])
}

const pages: Record<string, (kind?: string) => string> = {
  kzrYom: kind =>
    ({
      SendManage: '/pages/lumbrisk/kzriom/order-deliver/form/index?type=detail',
      ReturnManage: '/pages/lumbrisk/kzriom/returnOrder/detail',
      sendRelease: '/pages/lumbrisk/kzriom/releaseOrder/detail',
    })[kind ?? ''] ?? '/pages/lumbrisk/kzriom/order-list/form/index?type=detail',
  kzrYmc: () => '/pages/lumbrisk/kzrimc/purchaseOrder/detail',
}

const started: Fields<ListedFlow>[number] = ['发起时间', ({ startTime }) => parseTime(startTime) || startTime]

const queryOf = (keyword: string, pageNo: number, pageSize: number): FlowQuery => ({
  keyword,
  pageNo,
  currentPage: pageNo,
  pageSize,
})

/** The approvals of the service that lumbrisk's documents go through. */
export const lumbriskCentre: ApprovalCentreRecord<ListedFlow> = {
  tabs: [
    { title: '待审批', fields: [started] },
    { title: '已审批', fields: [started], isDecided: true },
    { title: '我提交的', fields: [started], isDecided: true },
    { title: '抄送我的', fields: [started] },
  ],
  idOf: ({ id }) => id,
  async list({ tab, keyword, pageNo, pageSize }) {
    const [{ data }, menus] = await Promise.all([lists[tab](queryOf(keyword, pageNo, pageSize)), kinds()])
    const nameOf = (appId?: string) => menus.find(({ enCode }) => enCode === appId)?.fullName
    return { ...data, list: data?.list?.map(row => ({ ...row, formType: nameOf(row.appId) })) }
  },
  counts: ({ tab, keyword }) =>
    Promise.all(lists.map(async (ask, at) => (await ask(queryOf(at === tab ? keyword : '', 1, 20))).data?.total ?? 0)),
  head: ({ formType, businessKey, flowState }) => ({
    title: businessKey,
    caption: formType,
    status: flowStates[String(flowState)],
  }),
  async target({ id, appId = '', appCode, businessKey, processId }, tab) {
    const page = pages[appId]
    if (!page) return void refuse('暂时无法查看详情')
    const query: FromCentre = { businessKey, appId: id, ...(tab === 0 && { processId, isApproval: '1' }) }
    return { address: page(appCode), query }
  },
}
