import { accountOf, accounts } from '../accounts'
import { later, refuse } from '../answers'
import type { Trade } from '../factory'
import { nodesFor, type Application } from '../flows'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { pageOf, timeText } from '../records'

/** Approval flow of documents in lumbrisk. The sender is also the approver, so that one person can try both roles. */
export const documentFlow = { processId: 'flow-document', processName: '单据审批' }

/** A document in the approval service of lumbrisk. */
export interface DocumentFlow {
  id: string
  appId: string
  appCode: string
  businessKey: string
  processId: string
  startTime: string
  isEnded: boolean
  /** 1 pending, 2 approved, 3 rejected, 4 withdrawn. */
  flowState: number
  approvalResult: number | null
  /** Accounts of the sender, the approver and the people in copy. */
  launchedBy: string
  approver: string
  copies: string[]
  submitRemark: string
  /** Called when the flow is over, to update the document. */
  onEnd?: (passed: boolean) => void
}

interface Query {
  keyword?: string
  pageNo: string
  pageSize: string
}
interface Decision {
  id: string
  formData: { processId?: string } | null
  handleOpinion: string
}

/** Number of the document whose flow data is returned with a delay. */
const slowDocument = 'FH2612008'

/** Flows of sales documents for one user, some for each tab. `appCode`, the kind of document, determines which page opens. */
const firstFlows = (account: string): Partial<DocumentFlow>[] => [
  { appCode: 'OrderList', businessKey: 'XS2612031' },
  { appCode: 'SendManage', businessKey: slowDocument },
  { appCode: 'ReturnManage', businessKey: 'TH2612002' },
  { appCode: 'OrderList', businessKey: 'XS2612018', isEnded: true, flowState: 2, approvalResult: 1 },
  { appCode: 'OrderList', businessKey: 'XS2612040', launchedBy: account, approver: 'hanxue' },
  { appCode: 'sendRelease', businessKey: 'SF2612003', approver: 'hanxue', copies: [account] },
  { appCode: 'sendRelease', businessKey: 'SF2612005' },
]

/** Creates a flow that has just started. */
export const newDocumentFlow = ({ newId }: Ids, flow: Partial<DocumentFlow>): DocumentFlow => ({
  id: newId('flowTask'),
  appId: 'kzrYom',
  appCode: '',
  businessKey: '',
  processId: newId('flowProcess'),
  startTime: timeText(),
  isEnded: false,
  flowState: 1,
  approvalResult: null,
  launchedBy: 'dengwei',
  approver: '',
  copies: [],
  submitRemark: '',
  ...flow,
})

/** Converts a flow into an application, as all other editions use it. */
export function toApplication({ launchedBy, approver, copies, ...flow }: DocumentFlow, people: Person[]): Application {
  const nodes = nodesFor(people.filter(({ account }) => account === approver)).map(node => ({
    ...node,
    approvalState: flow.isEnded ? 2 : 1,
    status: flow.approvalResult ?? (flow.isEnded ? 4 : 8),
    startTime: flow.startTime,
  }))
  const username = people.find(({ account }) => account === launchedBy)?.realName ?? ''
  const { processId, processName } = documentFlow
  const appName = flow.appCode === 'OrderList' ? '销售订单' : processName
  return { ...flow, applicant: launchedBy, nodes, variables: { username, appName, processId, ccUserList: copies } }
}

export const flowable: Trade = factory => {
  const { flows } = factory
  for (const { account } of accounts)
    firstFlows(account).forEach((flow, at) =>
      flows.push(newDocumentFlow(factory, { startTime: timeText(at * 7 + 1), approver: account, ...flow })),
    )

  const list =
    (isListed: (flow: DocumentFlow, account: string) => boolean) =>
    ({ keyword = '', ...page }: Query, { user }: { user: { account: string } }) => {
      const matchingFlows = flows.filter(flow => isListed(flow, user.account) && flow.businessKey.includes(keyword))
      return pageOf(
        matchingFlows.sort((one, other) => other.startTime.localeCompare(one.startTime)),
        page,
      )
    }

  const decide =
    (passed: boolean) =>
    ({ id, formData }: Decision, { user }: { user: { account: string } }) => {
      const flow = flows.find(entry => entry.id === id && entry.approver === user.account)
      if (!flow || flow.isEnded) return refuse(400, '任务不存在或已处理')
      if (formData ? formData.processId !== flow.processId : passed) return refuse(400, '流程数据有误')
      Object.assign(flow, { isEnded: true, flowState: passed ? 2 : 3, approvalResult: Number(passed) })
      return void flow.onEnd?.(passed)
    }

  return {
    'flowBefore/List/1': list((flow, account) => flow.approver === account && !flow.isEnded),
    'flowBefore/List/2': list((flow, account) => flow.approver === account && flow.approvalResult !== null),
    flowLaunch: list((flow, account) => flow.launchedBy === account),
    'flowBefore/List/3': list((flow, account) => flow.copies.includes(account)),
    'flowBefore/Audit/{id}': decide(true),
    'flowBefore/Reject/{id}': decide(false),
    'flowLaunch/{id}/Actions/Withdraw': ({ id }: { id: string }, { user }) => {
      const flow = flows.find(entry => entry.id === id && entry.launchedBy === user.account && !entry.isEnded)
      if (!flow) return refuse(400, '流程不存在或已完结')
      Object.assign(flow, { isEnded: true, flowState: 4 })
      return void flow.onEnd?.(false)
    },
    'commonbus/Salegoodrejectnode/{processId}': ({ processId }: { processId: string }, { user }) => {
      const flow = flows.find(entry => entry.processId === processId)
      const data = flow && { processId, businessKey: flow.businessKey, node: accountOf(user).realName }
      return flow?.businessKey === slowDocument ? later(1500, data) : data
    },
  }
}
