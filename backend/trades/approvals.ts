/*
 * Serves the approval centre from the shared `applications` array, which it fills with samples at
 * setup. A list call filters that array for the user and turns the matches into rows with a task
 * id. Actions on tasks send such ids back, and `withTasks` finds the waiting applications through
 * the same rows before it changes them. Reassignment also covers the shared `flows`, which it
 * tries first.
 */
import { refuse } from '../answers'
import type { Trade, UserCall } from '../factory'
import { decide, end, flowUser, nodesFor, startFlow, waitingNode, type Application } from '../flows'
import type { Ids } from '../ids'
import { canSignIn, colleaguesOf, type Person } from '../people'
import { pageOf } from '../records'
import { documentFlow, toApplication } from './flowable'

interface ListQuery {
  type: string
  keyword?: string
  pageNo: number
  pageSize: number
}

interface NodeUsersBody {
  userIdList: string[]
  processInstanceId: string
  taskKey: string
}

const templates = [
  { processId: 'flow-material', processName: '物料领用申请' },
  { processId: 'flow-repair', processName: '设备维修申请' },
]

/** Applications of every kind for each user who can sign in. */
function firstApplications(people: Person[], ids: Ids) {
  // Takes the first two colleagues by position, so the order of `colleaguesOf` decides who plays
  // which part.
  const [colleague, manager] = colleaguesOf(people)
  const [template, other] = templates
  return people.filter(canSignIn).flatMap(user => {
    // Decided at once in the user's name, while the samples below stay as `startFlow` leaves them.
    const handledApplication = startFlow(ids, colleague, [user], { template, hoursAgo: 50 })
    decide(handledApplication, user, 1)
    return [
      startFlow(ids, colleague, [user], { template, hoursAgo: 2 }),
      startFlow(ids, user, [manager], { template, hoursAgo: 3 }),
      startFlow(ids, manager, [user, manager], { template: other, hoursAgo: 5 }),
      startFlow(ids, colleague, [manager], { template: other, hoursAgo: 8, copies: [user] }),
      startFlow(ids, colleague, [user], { template: other, hoursAgo: 26, copies: [manager] }),
      startFlow(ids, user, [manager, colleague], { template: other, hoursAgo: 30 }),
      handledApplication,
    ]
  })
}

/**
 * Compares accounts, not objects, because nodes hold converted users. A missing list, as when no
 * node is waiting, counts as no match.
 */
const isAmong = (users: { account: string }[] | undefined, { account }: Person) => !!users?.some(user => user.account === account)

/** Filters of the lists in the approval centre. The index is the `type` of the list. */
const lists: ((application: Application, user: Person) => boolean)[] = [
  (application, user) => isAmong(waitingNode(application)?.approvalUsers, user),
  ({ nodes }, { account }) => nodes.some(({ handledBy }) => handledBy === account),
  ({ applicant }, { account }) => applicant === account,
  ({ variables, nodes }, user) =>
    variables.ccUserList.includes(user.account) || nodes.some(({ ccUsers }) => isAmong(ccUsers, user)),
]

function rowFor(application: Application, user: Person, type: string, { keyOf }: Ids) {
  // The first node that the user handled. Without one, `approvalResult` stays undefined; otherwise
  // it is 1 for status 1 and 0 for any other status.
  const decidedNode = application.nodes.find(({ handledBy }) => handledBy === user.account)
  const node = type === '0' ? waitingNode(application) : decidedNode
  // The row is a copy, so actions must look up the original by id. `taskId` is computed anew for
  // each row and later compared with what the client sends, so `keyOf` has to give the same key
  // for the same application and node.
  return {
    ...application,
    processInstanceId: application.id,
    taskId: node ? keyOf('approvalTask', application.id, node.taskDefinitionKey) : '',
    approvalResult: decidedNode && Number(decidedNode.status === 1),
  }
}

export const approvals: Trade = ({ people, applications, flows, ...ids }) => {
  // Adds to the shared array in place, so that other holders of it see the samples too.
  applications.push(...firstApplications(people, ids))
  const personOf = (account: string) => people.find(person => person.account === account)
  // An unknown `type` has no filter and gives an empty list.
  const rowsOf = (type: string, user: Person) =>
    applications
      .filter(application => lists[Number(type)]?.(application, user))
      .map(application => rowFor(application, user, type, ids))

  function list({ type, keyword = '', ...page }: ListQuery, { user }: UserCall) {
    // The default keyword '' is part of every text and so keeps all rows. Matching is
    // case-sensitive.
    const matchingRows = rowsOf(type, user).filter(({ businessKey, variables: { appName, username } }) =>
      [businessKey, appName, username].some(text => text.includes(keyword)),
    )
    // Sorts the filtered array, which leaves the order of `applications` alone. Newest comes
    // first.
    return pageOf(
      matchingRows.sort((one, other) => other.startTime.localeCompare(one.startTime)),
      page,
    )
  }

  /** Applies `act` to the applications of the given tasks. Refuses all if one of them does not wait for the user. */
  function withTasks(taskIds: string[], user: Person, act: (application: Application) => void) {
    const openTasks = rowsOf('0', user).filter(({ taskId }) => taskIds.includes(taskId))
    // Checked before anything changes: with two ids of which one is open, 1 < 2 refuses both. An
    // empty list is refused, and so is an id sent twice, since it matches a single row.
    if (!openTasks.length || openTasks.length < taskIds.length) return refuse(400, '任务不存在或已处理')
    applications.filter(({ id }) => openTasks.some(row => row.id === id)).forEach(act)
  }

  // The slot is fixed when the route is registered, so both routes share one handler.
  const addUsers =
    (slot: 'approvalUsers' | 'ccUsers') =>
    ({ userIdList, processInstanceId, taskKey }: NodeUsersBody) => {
      const node = applications
        .find(({ id }) => id === processInstanceId)
        ?.nodes.find(({ taskDefinitionKey }) => taskDefinitionKey === taskKey)
      // Unknown accounts are dropped. The call is refused only if none is left.
      const addedUsers = people.filter(({ account }) => userIdList.includes(account))
      if (!node || !addedUsers.length) return refuse(400, '流程节点或用户不存在')
      node[slot].push(...addedUsers.map(flowUser))
    }

  return {
    'portal/workflow/queryTaskList': list,
    'portal/workflow/queryApplyList': list,
    'portal/workflow/querySummary': (_: object, { user }) => {
      // The position in `lists` serves as the type, so these names must keep the order of the
      // filters.
      const [pending, handled, launched, copied] = lists.map((_list, type) => rowsOf(String(type), user).length)
      return { pending, handled, launched, copied }
    },
    'portal/workflow/queryProcessList': ({ moduleType }: { moduleType?: string }) => (moduleType ? [documentFlow] : templates),
    'portal/workflow/queryApplyDetail': ({ id }: { id: string }, { user }) => {
      // This id names a template, not a started application, so the answer has just the nodes it
      // would have for this user.
      if (id === documentFlow.processId) return { nodes: nodesFor([user]) }
      const flowWithId = flows.find(flow => flow.id === id)
      return (
        applications.find(application => application.id === id) ??
        (flowWithId ? toApplication(flowWithId, people) : refuse(400, '流程不存在'))
      )
    },

    'portal/workflow/doTask': ({ taskIdList, approve }: { taskIdList: string[]; approve: number }, { user }) =>
      withTasks(taskIdList, user, application => decide(application, user, approve === 1 ? 1 : 0)),
    'portal/workflow/doEndTask': ({ taskIdList }: { taskIdList: string[] }, { user }) =>
      withTasks(taskIdList, user, application => decide(application, user, 4)),
    'portal/workflow/doCancel': ({ id }: { id: string }, { user }) => {
      // Only the applicant can cancel, and only while the application is still running.
      const application = applications.find(entry => entry.id === id && entry.applicant === user.account && !entry.isEnded)
      if (!application) return refuse(400, '流程不存在或已完结')
      end(application, 4)
    },
    'workflow/changeAssigneByList': ({ taskIdList, userId }: { taskIdList: string[]; userId: string }, { user }) => {
      const newApprover = personOf(userId)
      if (!newApprover) return refuse(400, '用户不存在')
      // For flows the list holds flow ids rather than task ids. If the user leads any of them, the
      // call ends with those, and `withTasks` is not reached.
      const ledFlows = flows.filter(flow => taskIdList.includes(flow.id) && flow.approver === user.account && !flow.isEnded)
      if (ledFlows.length) return ledFlows.forEach(flow => (flow.approver = newApprover.account))
      // Replaces all approvers of the node with one, unlike `addUsers`, which appends. The waiting
      // node must exist, because `withTasks` passes only applications that wait for the user.
      return withTasks(taskIdList, user, application =>
        Object.assign(waitingNode(application)!, { approvalUsers: [flowUser(newApprover)], status: 7 }),
      )
    },
    'portal/workflow/addTaskNodeUsers': addUsers('approvalUsers'),
    'portal/workflow/addTaskCCUser': addUsers('ccUsers'),
  }
}
