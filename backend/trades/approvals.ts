import { refuse } from '../answers'
import type { Trade, UserCall } from '../factory'
import { decide, end, flowUser, nodesFor, startFlow, waitingNode, type Application } from '../flows'
import type { Ids } from '../ids'
import { canSignIn, colleaguesOf, type Person } from '../people'
import { pageOf } from '../records'
import { documentFlow, ledApplication } from './flowable'

interface ListQuery {
  type: string
  keyword?: string
  pageNo: number
  pageSize: number
}

interface Added {
  userIdList: string[]
  processInstanceId: string
  taskKey: string
}

const templates = [
  { processId: 'flow-material', processName: '物料领用申请' },
  { processId: 'flow-repair', processName: '设备维修申请' },
]

/** Something of every kind for each user who can sign in. */
function firstApplications(people: Person[], ids: Ids) {
  const [colleague, manager] = colleaguesOf(people)
  const [template, other] = templates
  return people.filter(canSignIn).flatMap(user => {
    const handled = startFlow(ids, colleague, [user], { template, hoursAgo: 50 })
    decide(handled, user, 1)
    return [
      startFlow(ids, colleague, [user], { template, hoursAgo: 2 }),
      startFlow(ids, user, [manager], { template, hoursAgo: 3 }),
      startFlow(ids, manager, [user, manager], { template: other, hoursAgo: 5 }),
      startFlow(ids, colleague, [manager], { template: other, hoursAgo: 8, copies: [user] }),
      startFlow(ids, colleague, [user], { template: other, hoursAgo: 26, copies: [manager] }),
      startFlow(ids, user, [manager, colleague], { template: other, hoursAgo: 30 }),
      handled,
    ]
  })
}

const among = (users: { account: string }[] | undefined, { account }: Person) => !!users?.some(user => user.account === account)

/** The lists of the approval centre, in the order of their `type`. */
const lists: ((application: Application, user: Person) => boolean)[] = [
  (application, user) => among(waitingNode(application)?.approvalUsers, user),
  ({ nodes }, { account }) => nodes.some(({ handledBy }) => handledBy === account),
  ({ applicant }, { account }) => applicant === account,
  ({ variables, nodes }, user) =>
    variables.ccUserList.includes(user.account) || nodes.some(({ ccUsers }) => among(ccUsers, user)),
]

function rowFor(application: Application, user: Person, type: string, { keyOf }: Ids) {
  const decided = application.nodes.find(({ handledBy }) => handledBy === user.account)
  const node = type === '0' ? waitingNode(application) : decided
  return {
    ...application,
    processInstanceId: application.id,
    taskId: node ? keyOf('approvalTask', application.id, node.taskDefinitionKey) : '',
    approvalResult: decided && Number(decided.status === 1),
  }
}

export const approvals: Trade = ({ people, applications, flows, ...ids }) => {
  applications.push(...firstApplications(people, ids))
  const personOf = (account: string) => people.find(person => person.account === account)
  const listed = (type: string, user: Person) =>
    applications
      .filter(application => lists[Number(type)]?.(application, user))
      .map(application => rowFor(application, user, type, ids))

  function list({ type, keyword = '', ...page }: ListQuery, { user }: UserCall) {
    const found = listed(type, user).filter(({ businessKey, variables: { appName, username } }) =>
      [businessKey, appName, username].some(text => text.includes(keyword)),
    )
    return pageOf(
      found.sort((one, other) => other.startTime.localeCompare(one.startTime)),
      page,
    )
  }

  /** Does something to applications that wait for the user; when one of them does not, nothing happens. */
  function withTasks(taskIds: string[], user: Person, act: (application: Application) => void) {
    const open = listed('0', user).filter(({ taskId }) => taskIds.includes(taskId))
    if (!open.length || open.length < taskIds.length) return refuse(400, '任务不存在或已处理')
    applications.filter(({ id }) => open.some(row => row.id === id)).forEach(act)
  }

  const addUsers =
    (slot: 'approvalUsers' | 'ccUsers') =>
    ({ userIdList, processInstanceId, taskKey }: Added) => {
      const node = applications
        .find(({ id }) => id === processInstanceId)
        ?.nodes.find(({ taskDefinitionKey }) => taskDefinitionKey === taskKey)
      const added = people.filter(({ account }) => userIdList.includes(account))
      if (!node || !added.length) return refuse(400, '流程节点或用户不存在')
      node[slot].push(...added.map(flowUser))
    }

  return {
    'portal/workflow/queryTaskList': list,
    'portal/workflow/queryApplyList': list,
    'portal/workflow/querySummary': (_: object, { user }) => {
      const [pending, handled, launched, copied] = lists.map((_list, type) => listed(String(type), user).length)
      return { pending, handled, launched, copied }
    },
    'portal/workflow/queryProcessList': ({ moduleType }: { moduleType?: string }) => (moduleType ? [documentFlow] : templates),
    'portal/workflow/queryApplyDetail': ({ id }: { id: string }, { user }) => {
      if (id === documentFlow.processId) return { nodes: nodesFor([user]) }
      const led = flows.find(flow => flow.id === id)
      return (
        applications.find(application => application.id === id) ?? (led ? ledApplication(led, people) : refuse(400, '流程不存在'))
      )
    },

    'portal/workflow/doTask': ({ taskIdList, approve }: { taskIdList: string[]; approve: number }, { user }) =>
      withTasks(taskIdList, user, application => decide(application, user, approve === 1 ? 1 : 0)),
    'portal/workflow/doEndTask': ({ taskIdList }: { taskIdList: string[] }, { user }) =>
      withTasks(taskIdList, user, application => decide(application, user, 4)),
    'portal/workflow/doCancel': ({ id }: { id: string }, { user }) => {
      const application = applications.find(own => own.id === id && own.applicant === user.account && !own.isEnded)
      if (!application) return refuse(400, '流程不存在或已完结')
      end(application, 4)
    },
    'workflow/changeAssigneByList': ({ taskIdList, userId }: { taskIdList: string[]; userId: string }, { user }) => {
      const heir = personOf(userId)
      if (!heir) return refuse(400, '用户不存在')
      const led = flows.filter(flow => taskIdList.includes(flow.id) && flow.approver === user.account && !flow.isEnded)
      if (led.length) return led.forEach(flow => (flow.approver = heir.account))
      return withTasks(taskIdList, user, application =>
        Object.assign(waitingNode(application)!, { approvalUsers: [flowUser(heir)], status: 7 }),
      )
    },
    'portal/workflow/addTaskNodeUsers': addUsers('approvalUsers'),
    'portal/workflow/addTaskCCUser': addUsers('ccUsers'),
  }
}
