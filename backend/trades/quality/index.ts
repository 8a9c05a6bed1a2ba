/*
 * Answers the requests of the quality module: listing inspection tasks, claiming them, entering
 * results, submitting them and sending them for approval. The trade adds its menu links and some
 * tasks awaiting approval at the start, then returns handlers by address. Handlers that alter a
 * task mostly go through change, which finds the task and refuses it once it is no longer open. A
 * result takes effect in settle, at once for a plain submission but only after a passed approval
 * otherwise. Tasks are shared objects changed in place, so later requests see the new state.
 */
import type { Edition } from '../../accounts'
import { envelope, isAnswer } from '../../answers'
import type { Handler, Trade } from '../../factory'
import { nodesFor, startFlow } from '../../flows'
import { canSignIn, colleaguesOf, type Person } from '../../people'
import { concession } from '../../quality'
import { createDefects, newItem, itemView, type Item } from '../../quality/items'
import { doneState, newSlot, stateOf, type Slot, type Task, type Totals } from '../../quality/tasks'
import { pageOf, timeText } from '../../records'
import { samplePaths, sipList } from '../files'
import { itemWork } from './itemWork'
import { listedTasks } from './listedTasks'
import { lookups, olderMaterialPage } from './lookups'
import { refusal, messageReply } from './replies'
import { createView, statusNames } from './views'

/** Wraps the result of a handler in the envelope of the quality services. */
const withResultEnvelope =
  (handler: Handler): Handler =>
  (data, call) => {
    // Refusals and message replies are already complete answers and pass unchanged. Anything else
    // becomes the result, and a handler that returns nothing yields null.
    const answer = handler(data, call)
    return isAnswer(answer) ? answer : envelope({ code: 200, message: '操作成功', result: answer ?? null })
  }

/**
 * Without taskSubId a request concerns the whole task, with it one time slot of the task.
 */
interface TaskKey {
  taskCheckoutId: string
  taskSubId?: string
}
/**
 * Query values arrive as text, hence the comparisons with strings and the conversion of
 * businessScenario to a number further down.
 */
type TaskListQuery = Record<
  | 'headQuery'
  | 'keyword'
  | 'status'
  | 'workshopCode'
  | 'productionLineCode'
  | 'warehouseCode'
  | 'queryStartTime'
  | 'isUrgent'
  | 'taskCode'
  | 'statusList',
  string
> & { businessScenario: string; currentPage: string; pageSize: string }
type Header = Partial<Task> & { id: string }

/**
 * Each entry has the label, the headQuery value that selects it and the test for its tasks. The
 * test gets the task's state and whether the user is its inspector, so a task in state '2' held by
 * a colleague appears only under the first tab.
 */
const tabs: [name: string, value: string, has: (status: string, isMine: boolean) => boolean][] = [
  ['全部任务', '', () => true],
  ['我的任务', 'myTask', (status, isMine) => isMine && ['1', '2'].includes(status)],
  ['待认领', 'accept', status => status === '3'],
  ['已完成', 'myFinishedTask', (status, isMine) => isMine && ['4', '5'].includes(status)],
]

/** Approval flows. In the first one, inspectors approve their own results, as in a small factory. */
const templates = [
  { processId: 'SP1001', processName: '质量检验审批' },
  { processId: 'SP1002', processName: '质量检验会签' },
]

export const quality: Trade = ({ people, links, applications, inspections, production, ...ids }) => {
  // Editions are grouped by the prefix of their menu codes. Two groups share the empty prefix, so
  // they get separate but equal entries.
  const menus: [codePrefix: string, ...editions: Edition[]][] = [
    ['', 'standard', 'standard-c', 'standard-m', 'ostrelk', 'kelvarn', 'pelmora'],
    ['', 'arvelin', 'arvelin-b', 'arvelin-m', 'arvelin-n'],
    ['mqr_', 'quondel', 'bremoth'],
  ]
  for (const [codePrefix, ...editions] of menus)
    links.push({
      module: 'qr',
      name: '质量管理',
      codePrefix,
      buttons: ['simple_btn'],
      links: [
        ['来料检验', 'iqc/index'],
        ['过程检验', 'ipqc/index'],
        ['完工检验', 'fqc/index'],
        ['出货检验', 'oqc/index'],
        ['首件检验', 'fai/index'],
      ].map(([label, address]) => [label, address, ...editions]),
    })

  const defects = createDefects(ids)
  const { schemes, tasksOf } = inspections
  // An empty or unknown id gives an empty name, which then counts as no scheme in settle.
  const schemeName = (id: string) => schemes.find(scheme => scheme.id === id)?.processMode ?? ''
  const { taskView, slotResult, slotWithTask } = createView(people, defects, schemeName)

  // The first colleague has a double role: sender of the prepared approvals and second approver in
  // the second template.
  const [colleague] = colleaguesOf(people)
  /** Puts a task into approval: the colleague has inspected it, and the user has to approve it. */
  const putIntoApproval = (user: Person, task: Task) => {
    // The loop below passes the fifth task of scenarios 2 and 4 for each person who can sign in,
    // so each of them needs at least five such tasks.
    const application = startFlow(ids, colleague, [user], { template: templates[0], hoursAgo: 4 })
    applications.push(application)
    // The suffix is whatever follows the last dot: a name ending in .pdf gives 'pdf' and file type
    // '3', others get '1'.
    const files = Object.entries(samplePaths).map(([fileName, filePath]) => ({
      filePath,
      fileName,
      fileSize: 2048,
      fileSuffix: fileName.replace(/^.*\./, ''),
      fileType: fileName.endsWith('pdf') ? '3' : '1',
    }))
    const result = {
      checkoutUser: colleague.id,
      checkoutTime: timeText(4),
      checkoutResult: '2',
      submitRemark: '外径超差一件，请判定',
    }
    // The application is stored in the task as well as in the list, because auditDetail finds a
    // task by the id of its application.
    Object.assign(task, result, { status: '5', application, approveFileList: files })
  }

  // These tasks are in the list of approvals before anybody opens an inspection.
  for (const person of people.filter(canSignIn))
    for (const scenario of [2, 4])
      putIntoApproval(person, tasksOf(person).filter(({ businessScenario }) => businessScenario === scenario)[4])

  // Searches only the user's own set of tasks, so an id from outside it is treated as not
  // existing.
  const findTask = (user: Person, id: string) => tasksOf(user).find(task => task.id === id)
  // Asks stateOf instead of reading the status field, so that edits follow the same state as the
  // tabs and the refusal messages.
  const isOpen = (task: Task) => ['1', '2'].includes(stateOf(task))
  // Lists the items of tasks and of their time slots together. Each is paired with the array that
  // holds it, since deleting an item has to remove it from that very array.
  const itemsOf = (user: Person) =>
    tasksOf(user).flatMap(task => [
      ...task.items.map(item => ({ task, list: task.items, item })),
      ...task.slots.flatMap(({ items }) => items.map(item => ({ task, list: items, item }))),
    ])

  /** Handler that changes a task or one of its time slots. Refuses if the result is already submitted. */
  const change =
    <Body>(act: (task: Task, body: Body, slot: Slot | undefined, user: Person) => unknown): Handler =>
    (body: Body & Partial<TaskKey & Header>, { user }) => {
      // Forms that send the task itself name it by id, others by taskCheckoutId. If both are
      // present, taskCheckoutId wins.
      const { id = '', taskCheckoutId = id, taskSubId } = body
      const task = findTask(user, taskCheckoutId)
      if (!task) return refusal('任务不存在')
      if (!isOpen(task)) return refusal(`任务${statusNames[stateOf(task)]}，不能修改`)
      // Stays undefined for a request about the whole task. Only a given but unknown slot id is
      // refused, so handlers that need a slot must check for it themselves.
      const slot = task.slots.find(entry => entry.taskSubId === taskSubId)
      if (taskSubId && !slot) return refusal('时间段不存在')
      return act(task, body, slot, user)
    }

  function saveHeader(task: Task, body: Header) {
    // Fields missing in the body are written as undefined and erase the stored value. Callers that
    // want to keep a value must therefore put it into the body first, as startApproval does with
    // the remark. The status also returns to '1', so a final status has to be set afterwards.
    const { checkoutTime, checkoutUser, checkoutResult, processSchemeId, fillRemark, isSyncTemplate, approveFileList } = body
    const header = { checkoutTime, checkoutUser, checkoutResult, processSchemeId, fillRemark, isSyncTemplate, approveFileList }
    Object.assign(task, header, { status: '1' })
  }

  /** Error message if items or time slots are not inspected yet, else false. */
  const faultOf = (task: Task) => {
    // A task with time slots is judged by these alone; its own items are not counted.
    if (task.slots.length) return task.slots.some(slot => slot.subCheckStatus === '1') && '还有时间段未完成检验'
    const { penInspectionCount } = taskView(task)
    return penInspectionCount > 0 && `还有${penInspectionCount}项未检验`
  }

  /** Sets the result of a patrol from its time slots, since nobody enters one for the whole patrol. */
  function judgePatrol(task: Task) {
    // A single slot with result '2' makes the whole patrol '2'. A result that was entered is kept.
    // Slots without a result would count as good, so faultOf has to come first.
    if (task.slots.length) task.checkoutResult ||= task.slots.some(slot => slot.subCheckoutResult === '2') ? '2' : '1'
  }

  function settle({ checkoutResult, processSchemeId, batchNum, onSettled }: Task) {
    // A batch counts in full or not at all: 50 pieces with result '2' give 0, unless the chosen
    // scheme is the concession, which gives 50.
    const isUsed = checkoutResult === '1' || schemeName(processSchemeId) === concession
    onSettled?.(isUsed ? batchNum : 0)
  }

  /** Users who have chosen not to see the result form again today. */
  const usersSkippingForm = new Set<string>()
  // '1' adds the user and any other value that is not empty removes them. If the field is missing
  // or empty, the earlier choice remains.
  function saveSkipping(user: Person, { dayNoShow }: { dayNoShow?: string }) {
    if (dayNoShow === '1') usersSkippingForm.add(user.id)
    else if (dayNoShow) usersSkippingForm.delete(user.id)
  }
  function submitTask(task: Task, body: Header & { dayNoShow?: string }, _slot: unknown, user: Person) {
    // Comes before the check, so the choice about the form is kept even if the submission is
    // refused.
    saveSkipping(user, body)
    const fault = faultOf(task)
    if (fault) return refusal(fault)
    // The header must be saved before the patrol is judged, because it overwrites checkoutResult.
    // The final status follows for the same reason, and settle comes last as it reads the finished
    // result.
    saveHeader(task, body)
    judgePatrol(task)
    task.status = '4'
    settle(task)
    return messageReply('提交成功')
  }

  function startApproval(
    task: Task,
    body: Header & { processId: string; ccUserList: string[]; submitRemark?: string },
    _slot: unknown,
    user: Person,
  ) {
    const template = templates.find(({ processId }) => processId === body.processId)
    // Uninspected items are reported before a missing template, and nothing has been changed when
    // either is refused.
    const fault = faultOf(task) || (!template && '请选择审批模版')
    if (fault || !template) return refusal(String(fault))
    // With the first template users approve their own request; with the second the colleague has
    // to agree as well.
    const approvers = template === templates[0] ? [user] : [user, colleague]
    const copies = people.filter(({ account }) => body.ccUserList.includes(account))
    const application = startFlow(ids, user, approvers, { template, copies })
    // Settling waits for the end of the flow. It reads the task's result at that time, and a
    // rejected application settles nothing.
    application.onEnd = passed => void (passed && settle(task))
    applications.push(application)
    // The approval form has its own remark in submitRemark, so the stored fillRemark is passed
    // along to survive saveHeader.
    saveHeader(task, { ...body, fillRemark: task.fillRemark })
    judgePatrol(task)
    return void Object.assign(task, { status: '5', application, submitRemark: body.submitRemark ?? task.fillRemark })
  }

  // Counterpart of change for reading: it does not ask whether the task is open, so submitted
  // slots can still be shown.
  const showSlot =
    (show: (task: Task, slot: Slot) => object): Handler =>
    ({ taskCheckoutId, taskSubId }: TaskKey, { user }) => {
      const task = findTask(user, taskCheckoutId)
      const slot = task?.slots.find(entry => entry.taskSubId === taskSubId)
      return task && slot ? show(task, slot) : refusal('时间段不存在')
    }

  const listOf = ({ businessScenario, headQuery, keyword, ...filters }: Partial<TaskListQuery>, user: Person) => {
    // A missing headQuery selects the first tab, and an unknown value lets every task through.
    const matchesTab = tabs.find(([, value]) => value === (headQuery ?? ''))?.[2] ?? (() => true)
    // Scenario and tab are tested on the stored task, the other filters on its view, because they
    // compare the values that the user sees. A filter that is missing or empty does not restrict
    // the list, and the start time is compared as text.
    return tasksOf(user)
      .filter(
        task => task.businessScenario === Number(businessScenario) && matchesTab(stateOf(task), task.checkoutUser === user.id),
      )
      .map(taskView)
      .filter(
        task =>
          (!keyword ||
            JSON.stringify([
              task.productionWorkNo,
              task.arrivalBillNo,
              task.omDeliverOrder,
              task.batchNo,
              task.materialCode,
              task.materialName,
            ]).includes(keyword)) &&
          (!filters.status || task.status === filters.status) &&
          (!filters.statusList || filters.statusList.split(',').includes(task.status)) &&
          (!filters.taskCode || task.taskCode === filters.taskCode) &&
          (!filters.isUrgent || String(task.isUrgent) === filters.isUrgent) &&
          (!filters.queryStartTime || String(task.createTime) >= filters.queryStartTime) &&
          (['workshopCode', 'productionLineCode', 'warehouseCode'] as const).every(
            name => !filters[name] || task[name] === filters[name],
          ),
      )
  }

  const replies: Record<string, Handler> = {
    'taskCheckout/list': ({ currentPage, pageSize, ...filters }: TaskListQuery, { user }) => {
      const { list, total } = pageOf(listOf(filters, user), { pageNo: currentPage, pageSize })
      return { records: list, total }
    },
    'taskCheckout/taskCount': ({ businessScenario }: TaskListQuery, { user }) =>
      tabs.map(([taskName, headQuery], index) => ({
        id: index + 1,
        taskName,
        taskNum: listOf({ businessScenario, headQuery }, user).length,
      })),
    'taskCheckout/queryBatchNo': ({ paramStr, businessScenario }: { paramStr: string; businessScenario: string }, { user }) => {
      // The text may contain more than the batch number, such as a whole scanned label, so the
      // number is searched for within it. The first matching task wins.
      const [task] = listOf({ businessScenario }, user).filter(({ batchNo }) => paramStr.includes(String(batchNo)))
      return task ? { batchNo: task.batchNo } : refusal('未查询到批次')
    },
    'taskCheckout/getTaskBatch': ({ idArr }: { idArr: string[] }, { user }) => {
      const tasks = tasksOf(user).filter(({ id }) => idArr.includes(id))
      // Claiming is all or nothing: if one of three chosen tasks is no longer in status '3', none
      // is assigned. A selection without any known task is refused too.
      if (!tasks.length || tasks.some(({ status }) => status !== '3')) return refusal('任务已被认领')
      for (const task of tasks) Object.assign(task, { status: '2', checkoutUser: user.id })
    },
    'taskCheckout/reassign': ({ idArr, checkoutUser }: { idArr: string[]; checkoutUser: string }, { user }) => {
      // The new inspector is checked before the loop, so an unknown user leaves all tasks as they
      // were.
      if (!people.some(({ id }) => id === checkoutUser)) return refusal('用户不存在')
      for (const task of tasksOf(user)) if (idArr.includes(task.id)) Object.assign(task, { status: '2', checkoutUser })
    },

    'taskCheckout/thisTaskApp': ({ taskCheckoutId }: TaskKey, { user }) => {
      const task = findTask(user, taskCheckoutId)
      return task ? taskView(task) : refusal('任务不存在')
    },
    'taskCheckout/auditDetail': ({ approvalInstanceId }: { approvalInstanceId: string }, { user }) => {
      const task = tasksOf(user).find(({ application }) => application?.id === approvalInstanceId)
      return task ? taskView(task) : refusal('检验单不存在')
    },
    'taskCheckout/updateCheckoutFromApp': change((task, body: Header) => {
      saveHeader(task, body)
      return messageReply('保存成功')
    }),
    'taskCheckout/updateCheckoutBasicInfo': change((task, { productionEquip, productionEquipName }: Header) => {
      Object.assign(task, { productionEquip, productionEquipName })
      return messageReply('生产设备更新成功')
    }),
    'taskCheckout/submitFromApp': change(submitTask),
    'taskCheckout/submitBeforeCheck': change(task => {
      // Runs the same check as the submission without changing anything. No return value means
      // that the form may be opened.
      const fault = faultOf(task)
      return fault ? refusal(fault) : undefined
    }),
    'taskCheckout/submitApprove': change(startApproval),
    'taskCheckout/submitApproveSample': change(startApproval),

    'taskCheckout/simplifyCheckFromApp': change((task, body: TaskKey & Totals & Header, slot, user) => {
      // Takes totals instead of results for each item. The task stays open afterwards, since the
      // submission is a separate request.
      const { sampleNum, sampleNonconformityNum, seriousResultNum, generalResultNum, slightResultNum } = body
      const numbers = { sampleNum, sampleNonconformityNum, seriousResultNum, generalResultNum, slightResultNum }
      const totals = { ...numbers, taskSimpleResultDTOList: body.taskSimpleResultDTOList }
      const { checkoutTime: subCheckoutTime, checkoutResult: subCheckoutResult, processSchemeId: subProcessSchemeId } = body
      // A slot stores the result under names that begin with sub. For a whole task the header is
      // saved, and the present inspector is put into it because a missing checkoutUser would
      // otherwise erase the name; an unassigned task goes to the user.
      if (slot) Object.assign(slot, { subCheckoutTime, subCheckoutResult, subProcessSchemeId })
      else saveHeader(task, { ...body, checkoutUser: task.checkoutUser || user.id })
      // Must follow saveHeader, which writes the remark and files as well. The target is the slot
      // if there is one, so its figures do not touch those of the task.
      Object.assign(slot ?? task, { totals, fillRemark: body.fillRemark, approveFileList: body.approveFileList })
      return messageReply('填报成功')
    }),
    'taskCheckout/simplifyCheckSubmitFromApp': change(submitTask),

    'taskCheckoutSub/insert': change((task, { startTime, endTime }: TaskKey & Pick<Slot, 'startTime' | 'endTime'>) => {
      task.slots.push(newSlot(ids, task, startTime, endTime))
    }),
    // The reply has the figures of the queried slot, but the record of the next open one.
    'taskCheckoutSub/thisTaskApp': showSlot((task, slot) =>
      slotResult(
        task,
        slot,
        task.slots.find(({ subCheckStatus }) => subCheckStatus === '1'),
      ),
    ),
    'taskCheckoutSub/thisTask': showSlot(slotWithTask),
    'taskCheckoutSub/submitFromApp': change((_task, body: TaskKey & Partial<Slot> & { dayNoShow?: string }, slot, user) => {
      if (!slot) return refusal('时间段不存在')
      saveSkipping(user, body)
      // '0' is the result of an item that is not inspected yet; one such item is enough to keep
      // the slot open.
      const pending = slot.items.filter(item => itemView(item).checkoutResult === '0').length
      if (pending) return refusal(`还有${pending}项未检验`)
      // The last argument records how the slot was filled in: '1' item by item, '2' with totals
      // only, where no items are checked.
      return closeSlot(slot, body, user, '1')
    }),
    'taskCheckoutSub/simplifyCheckSubmitFromApp': change((_task, body: TaskKey & Partial<Slot>, slot, user) =>
      slot ? closeSlot(slot, body, user, '2') : refusal('时间段不存在'),
    ),

    'taskItemResult/listByTaskCheckoutId': ({ taskCheckoutId }: TaskKey, { user }) => {
      const task = findTask(user, taskCheckoutId)
      if (!task) return refusal('任务不存在')
      // This reply names the samples taskItemResultVoList, while itemView calls them
      // taskItemResultList, so the field is renamed here.
      const checkoutItemList = task.items.map(item => {
        const { taskItemResultList, ...itemFields } = itemView(item)
        return { ...itemFields, taskItemResultVoList: taskItemResultList }
      })
      return { ...taskView(task), checkoutItemList, sipList, dayNoShow: usersSkippingForm.has(user.id) ? '1' : '0' }
    },
    'taskCheckout/queryShown': (_: object, { user }) => envelope({ code: 200, data: usersSkippingForm.has(user.id) }),
    ...itemWork(itemsOf, isOpen),
    'taskCheckoutItem/add': change((task, body: TaskKey & Partial<Item>, slot) => {
      // With a slot id the new item belongs to that slot alone, otherwise to the task.
      const list = slot?.items ?? task.items
      list.push(newItem(ids, task.id, body))
    }),
    'taskApproveFile/saveApproveFileList': change(
      (task, { taskItemId, approveFileList }: TaskKey & { taskItemId: string; approveFileList: object[] }) => {
        const item = task.items.find(({ id }) => id === taskItemId)
        if (!item) return refusal('检验项不存在')
        item.files = approveFileList
        return messageReply('保存成功')
      },
    ),

    ...listedTasks(inspections, isOpen),
    ...lookups({ people, defects, schemes, machines: production.machines }),
    'external/queryProcessList': () => templates,
    'external/queryNodeList': ({ processId }: { processId: string }, { user }) => {
      const template = templates.find(entry => entry.processId === processId)
      if (!template) return refusal('审批模版不存在')
      // Has to follow the same rule as the approvers in startApproval, or the preview would show
      // other people than the flow that is started.
      return { nodes: nodesFor(template === templates[0] ? [user] : [user, colleague]) }
    },
  }
  // The keys above are only the endings of addresses and get the common prefix here, along with
  // the envelope. The older material page has a full address and is returned without this
  // envelope.
  return {
    ...Object.fromEntries(Object.entries(replies).map(([ending, reply]) => [`qr/${ending}`, withResultEnvelope(reply)])),
    'vqlqr/ProductCheck/getMaterialPage': olderMaterialPage,
  }
}

/**
 * Ends the inspection of one slot; the task itself stays open until it is submitted. Nothing is
 * written unless the result is '1' or '2'.
 */
function closeSlot(slot: Slot, body: Partial<Slot>, user: Person, recordType: string) {
  const { subCheckoutTime = '', subCheckoutResult = '', subProcessSchemeId = '', subCheckoutUser } = body
  if (!['1', '2'].includes(subCheckoutResult)) return refusal('检验结果不能为空')
  // An empty inspector counts as missing and is replaced by the user.
  const result = { subCheckoutTime, subCheckoutResult, subProcessSchemeId, subCheckoutUser: subCheckoutUser || user.id }
  // Only a missing remark or file list keeps the stored one. An empty string or list replaces it.
  const { fillRemark = slot.fillRemark, approveFileList = slot.approveFileList } = body
  Object.assign(slot, result, { fillRemark, approveFileList, subCheckStatus: doneState(user), recordType })
  return messageReply('提交成功')
}
