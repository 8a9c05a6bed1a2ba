/*
 * Serves the older inspections, whose records go through assignment, inspection, audit and the
 * handling of bad pieces. Each user gets a generated set of records at the first request, which
 * handlers then change in place. The lists for the different stages are views of that one set,
 * selected by three status fields. Most handlers are built with `change`, which finds the record
 * or refuses, while `list` does the filtering and paging.
 */
import { refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import type { Ids } from '../../ids'
import type { Person } from '../../people'
import { workshops, prodLines } from '../../production/machines'
import { purchaseTypes } from '../../purchasing/orders'
import { createDefects } from '../../quality/items'
import { pageOf, timeText } from '../../records'
import { materials } from '../../warehouse/materials'

/**
 * A group of bad pieces with one defect and one handling. New groups arrive without an id and get
 * one when they are saved.
 */
interface HandledPart {
  id?: string
  dealType: string
  mainDefectsId: string
  poorHandleNum: number | string
}

interface Check {
  id: string
  performType: string
  productionNo: string
  checkType: string
  inspectionNo: string
  materialId: string
  materialCode: string
  materialName: string
  materialSpec: string
  supplierName?: string
  warehouseName?: string
  warehouse?: string
  workshop?: string
  workshopName?: string
  productionLine?: string
  productionLineName?: string
  processName?: string
  salesOrder?: string
  checkNum: number
  checkOutNum: number
  qualifiedNum: number
  unqualifiedNum: number
  checkResult: string
  checkDate: string
  /**
   * Moves from `stayout` through `noStarted` to `completed`. The two statuses below are separate
   * and start empty.
   */
  taskStatus: string
  /**
   * Empty until the record is submitted for audit, and again after a withdrawal. The audit list
   * shows only records where it is set.
   */
  auditStatus: string
  dataSource: string
  creatortime: string
  remark: string
  files: object[]
  executorUserId: string
  /**
   * Empty while no bad pieces were reported. Only records where it is set appear in the list of
   * bad pieces.
   */
  poorHandleStatus: string
  poorCreateTime: string
  parts: HandledPart[]
}

const taskStatuses = { stayout: '待派工', noStarted: '未开始', completed: '已完成' }
/**
 * `firstChecks` creates one record for each key, so a new status also adds a record to the initial
 * data.
 */
const handlingStatuses = { new: '待处理', pending: '待审批', approve: '已通过', rejected: '已驳回' }
const dealTypes = { rework: '返工', concession: '让步接收', scrap: '报废', return: '退货' }
/**
 * `newCheck` picks a key by `at % 3`, so that divisor must follow the number of entries here.
 */
const checkTypes = { first: '首检', patrol: '巡检', last: '末检' }
const results: Record<string, string> = { qualified: '合格', unqualified: '不合格' }
/**
 * Keyed by the code in the request path. An unknown code is answered with an empty list.
 */
const dictionaries: Record<string, Record<string, string>> = {
  qualityTaskStatus: taskStatuses,
  poorHandStatus: handlingStatuses,
  dealType: dealTypes,
  qualityCheckType: checkTypes,
  cgType: purchaseTypes,
}
/**
 * Empty and unknown codes give an empty name, so fields that aren't filled in yet need no special
 * case.
 */
const nameIn = (names: Record<string, string>, code: string) => names[code] ?? ''

/**
 * Creates a record that is not started and has no results. `at` varies the material, line, check
 * type, quantity and time between records, and `more` overrides whatever the caller wants to set.
 */
function newCheck(ids: Ids, performType: string, at: number, more: Partial<Check>): Check {
  // Takes every second material and starts over at the end of the list: `at` 0, 1, 2 gives the
  // indexes 0, 2, 4 if the list is long enough.
  const material = materials[(at * 2) % materials.length]
  const line = prodLines[at % prodLines.length]
  // Only the entry for `performType` is used. A type without an entry adds no fields, as spreading
  // undefined does nothing.
  const origins: Record<string, Partial<Check>> = {
    incomingCheck: { supplierName: '昆山精密加工厂', warehouseName: '原料仓', warehouse: 'W101' },
    deliveryCheck: {},
    productionCheck: {
      workshop: line.workshopCode,
      workshopName: workshops.find(({ workshopCode }) => workshopCode === line.workshopCode)!.workshopName,
      productionLine: line.plCode,
      productionLineName: line.plDesc,
      processName: '精车外圆',
      salesOrder: 'SO-2026-118',
    },
  }
  // The order of the spreads matters: `more` comes last and wins over the defaults and the origin.
  // A key that is present with the value undefined also replaces the default.
  return {
    id: ids.newId('inspection'),
    performType,
    productionNo: ids.newNumber('GD'),
    checkType: Object.keys(checkTypes)[at % 3],
    inspectionNo: ids.newNumber('JC'),
    materialId: `material-${material.materialNo}`,
    materialCode: material.materialNo,
    materialName: material.modelName,
    materialSpec: material.modelSpec,
    ...origins[performType],
    checkNum: 100 + at * 10,
    checkOutNum: 0,
    qualifiedNum: 0,
    unqualifiedNum: 0,
    checkResult: '',
    checkDate: '',
    taskStatus: 'noStarted',
    auditStatus: '',
    dataSource: at % 2 ? 'erp' : 'vqlQrSource',
    creatortime: timeText(at * 4 + 1),
    remark: '',
    files: [],
    executorUserId: '',
    poorHandleStatus: '',
    poorCreateTime: '',
    parts: [],
    ...more,
  }
}

/**
 * The quantity equals the `unqualifiedNum` of the bad records in `firstChecks`, so one part
 * accounts for all their bad pieces.
 */
const newPart = ({ newId }: Ids, mainDefectsId: string): HandledPart => ({
  id: newId('poorHandle'),
  dealType: 'rework',
  mainDefectsId,
  poorHandleNum: 3,
})

/**
 * Inspection records of a user. Production has some in each state, and more than a page of open ones. `defectId`: defect of the
 * bad pieces.
 */
function firstChecks(ids: Ids, { id: executorUserId }: Person, defectId: string): Check[] {
  const completedFields = {
    executorUserId,
    taskStatus: 'completed',
    checkOutNum: 20,
    qualifiedNum: 20,
    checkResult: 'qualified',
    checkDate: timeText(5),
  }
  // The 17 good and 3 bad pieces add up to the 20 checked ones taken over from `completedFields`.
  // Both numbers must change together.
  const badFields = {
    ...completedFields,
    qualifiedNum: 17,
    unqualifiedNum: 3,
    checkResult: 'unqualified',
    poorCreateTime: timeText(4),
  }
  // Gives 16 production records: 7 open ones assigned to the user, 3 waiting for assignment, 2 in
  // audit states and 4 with bad pieces, one for each handling status.
  const states: Partial<Check>[] = [
    ...Array.from({ length: 7 }, () => ({ executorUserId })),
    ...Array.from({ length: 3 }, () => ({ taskStatus: 'stayout' })),
    { ...completedFields, auditStatus: 'pending' },
    { ...completedFields, auditStatus: 'rejected' },
    ...Object.keys(handlingStatuses).map(poorHandleStatus => ({
      ...badFields,
      auditStatus: 'passed',
      poorHandleStatus,
      // Records that wait for a decision already contain the proposed handling.
      parts: poorHandleStatus === 'new' ? [] : [newPart(ids, defectId)],
    })),
  ]
  // The position in the list becomes `at`, so the 16 production records have quantities from 100
  // to 250. One incoming and one delivery record follow.
  return [
    ...states.map((state, at) => newCheck(ids, 'productionCheck', at, state)),
    ...['incomingCheck', 'deliveryCheck'].map((type, at) => newCheck(ids, type, at, { executorUserId })),
  ]
}

type ListQuery = Record<string, string> & { currentPage: string; pageSize: string }
/**
 * These names are both query parameters and fields of `Check`, which is why one loop can compare
 * them. Values must be equal, unlike those of `textFilters`.
 */
const exactFilters = [
  'performType',
  'checkType',
  'taskStatus',
  'auditStatus',
  'poorHandleStatus',
  'workshop',
  'productionLine',
  'dataSource',
] as const
/**
 * A part of the text is enough to match. A record without a supplier counts as having an empty
 * name and is dropped as soon as that filter is used.
 */
const textFilters = ['productionNo', 'materialCode', 'materialSpec', 'supplierName'] as const

/** The older inspections, whose records pass from one person to the next. */
export const olderQuality: Trade = ({ people, links, ...ids }) => {
  links.push({
    module: 'quality',
    name: '质量检验(旧版)',
    codes: { '/quality/productionCheck/index': 'produceInspectApp' },
    buttons: ['btn_easyApprove', 'btn_submitApprove'],
    links: [
      ['生产检验记录', '/quality/productionCheck/index', 'standard'],
      ['到货检验记录', '/quality/incomingCheck/index', 'standard'],
      ['发货检验记录', '/quality/deliveryCheck/index', 'standard'],
      ['任务指派', '/quality/inspectTaskAssign/index', 'standard'],
      ['检验审核', '/quality/inspectAudit/index', 'standard'],
      ['不良品处理', '/quality/handleBad/index', 'standard'],
      ['个人中心', '/quality/user/index', 'standard'],
    ],
  })
  // Loaded once for all users. The id of the first defect goes into the generated records, so the
  // list must not be empty.
  const defects = createDefects(ids).of(1)
  // Holds the records by account for as long as the trade exists. Changes made for one user aren't
  // seen in the set of another.
  const checksByAccount = new Map<string, Check[]>()
  function checksOf(user: Person) {
    // Records are generated only if the account has none yet. Later calls return the same array,
    // which keeps the changes made by handlers.
    const checks = checksByAccount.get(user.account) ?? firstChecks(ids, user, defects[0].id)
    checksByAccount.set(user.account, checks)
    return checks
  }
  // Leaves the parts out and sends a summary of them instead. Two parts with the same defect
  // contribute its id once, and a record without parts gets empty texts.
  const view = ({ parts, ...check }: Check) => ({
    ...check,
    // Handling of the first part, and defects of all parts.
    dealType: parts[0]?.dealType ?? '',
    dealTypeStr: nameIn(dealTypes, parts[0]?.dealType),
    defectsIds: [...new Set(parts.map(({ mainDefectsId }) => mainDefectsId))].join(),
    checkTypeStr: nameIn(checkTypes, check.checkType),
    checkResultStr: nameIn(results, check.checkResult),
    taskStatusStr: nameIn(taskStatuses, check.taskStatus),
    poorHandleStatusStr: nameIn(handlingStatuses, check.poorHandleStatus),
    dataSourceStr: check.dataSource === 'vqlQrSource' ? '质量系统' : 'ERP',
    executorUserName: people.find(({ id }) => id === check.executorUserId)?.realName ?? '',
  })
  // `isListed` is the fixed condition of a page, such as having an audit status. The filters of
  // the request can only narrow it further.
  const list =
    (isListed: (check: Check) => boolean): Handler =>
    ({ currentPage, pageSize, ...filters }: ListQuery, { user }) => {
      // The time range applies to the check date or, while that is empty, to the creation time.
      // The first ten characters are compared as text, and both limits are inclusive.
      const matchingChecks = checksOf(user).filter(
        check =>
          isListed(check) &&
          exactFilters.every(name => !filters[name] || check[name] === filters[name]) &&
          textFilters.every(name => !filters[name] || (check[name] ?? '').includes(filters[name])) &&
          (!filters.executorUserId || check.executorUserId === filters.executorUserId) &&
          (!filters.exeStartTime || (check.checkDate || check.creatortime).slice(0, 10) >= filters.exeStartTime) &&
          (!filters.exeEndTime || (check.checkDate || check.creatortime).slice(0, 10) <= filters.exeEndTime),
      )
      const page = pageOf(matchingChecks, { pageNo: currentPage, pageSize })
      return { list: page.list.map(view), pagination: { total: page.total } }
    }

  // Supplies the record to `act` or refuses if the user has none with that id. Callers name the id
  // differently, so `inspectionId` goes before `id`, and of `ids` only the first is used.
  const change =
    <Body>(act: (check: Check, body: Body) => unknown): Handler =>
    (body: Body & { inspectionId?: string; id?: string; ids?: string[] }, { user }) => {
      const check = checksOf(user).find(({ id }) => id === (body.inspectionId ?? body.id ?? body.ids?.[0]))
      return check ? act(check, body) : refuse(400, '检验记录不存在')
    }
  // Assigning starts a record that was waiting for assignment. Other statuses are kept, so
  // changing the person of a completed record doesn't reopen it.
  const assignUser = change((check, { userId }: { userId: string }) => {
    if (!people.some(({ id }) => id === userId)) return refuse(400, '用户不存在')
    const taskStatus = check.taskStatus === 'stayout' ? 'noStarted' : check.taskStatus
    // `void` makes the reply undefined instead of the record that `Object.assign` returns.
    return void Object.assign(check, { executorUserId: userId, taskStatus })
  })
  // Uses `change` only for its lookup; nothing is modified.
  const show: Handler = change(check => view(check))

  return {
    'common/getListByTypeDataCode/{code}': ({ code }: { code: string }) =>
      Object.entries(dictionaries[code] ?? {}).map(([enCode, fullName]) => ({ enCode, fullName })),

    'vqlqr/app/v1.0/InspectionRecord/getList': list(({ taskStatus }) => taskStatus !== 'stayout'),
    'vqlqr/app/v1.0/TaskAssign/getTaskList': list(() => true),
    'vqlqr/app/v1.0/InspectionAudit/getAuditListByApp': list(({ auditStatus }) => !!auditStatus),
    'vqlqr/app/v1.0/InspectionPoorHandle/getPoorHandleList': list(({ poorHandleStatus }) => !!poorHandleStatus),
    'vqlqr/app/v1.0/InspectionRecord/{id}': show,
    'vqlqr/app/v1.0/TaskAssign/getTaskInfo/{id}': show,
    'vqlqr/InspectionRecord/getNewDate': () => timeText(),
    'vqlqr/app/v1.0/common/getWorkshopLineTree': () =>
      workshops.map(({ workshopCode, workshopName }) => ({
        omCode: workshopCode,
        omName: workshopName,
        child: prodLines
          .filter(line => line.workshopCode === workshopCode)
          .map(({ plCode, plDesc }) => ({ omCode: plCode, omName: plDesc })),
      })),

    'vqlqr/app/v1.0/InspectionRecord/appUpdate': change((check, body: Partial<Check> & { fileForms: object[] }) => {
      // Results can be entered once. After that the record is left to the audit and the handling
      // of bad pieces.
      if (check.taskStatus === 'completed') return refuse(400, '该检验记录已完成')
      const { qualifiedNum = 0, unqualifiedNum = 0, checkResult, remark, checkDate, fileForms: files } = body
      // Is `false` without bad pieces, which `Object.assign` ignores, so the handling fields keep
      // their values.
      const handlingFields = unqualifiedNum > 0 && { poorHandleStatus: 'new', poorCreateTime: timeText() }
      // The checked quantity is derived instead of being taken from the request: 17 good and 3 bad
      // pieces give 20.
      const checkOutNum = qualifiedNum + unqualifiedNum
      const result = { qualifiedNum, unqualifiedNum, checkOutNum, checkResult, remark, checkDate, files }
      // Completing a record submits it for audit in the same step. With bad pieces it also enters
      // the list for their handling, without waiting for the audit.
      return void Object.assign(check, result, handlingFields, { taskStatus: 'completed', auditStatus: 'pending' })
    }),
    'vqlqr/app/v1.0/InspectionRecord/create': (body: Partial<Check>, { user }) => {
      const { performType = 'productionCheck', salesOrder, checkType, materialId, materialCode, materialName } = body
      if (!materialCode) return refuse(400, '物料不能为空')
      // The specification comes from the list of materials, not from the request, and is undefined
      // for an unknown code.
      const materialSpec = materials.find(({ materialNo }) => materialNo === materialCode)?.modelSpec
      const material = { materialId, materialCode, materialName, materialSpec }
      // The order number also replaces the generated production number, and the record is assigned
      // to its creator.
      const order = { productionNo: salesOrder, salesOrder, ...material, executorUserId: user.id }
      // Goes to the front of the list, so it shows up on the first page. `checkType` is added only
      // if given, because an undefined value would erase the default.
      checksOf(user).unshift(newCheck(ids, performType, 0, { ...order, ...(checkType && { checkType }) }))
    },
    'vqlqr/InspectionRecord/quickAuditPassed': change(check =>
      check.taskStatus === 'noStarted'
        ? void Object.assign(check, { taskStatus: 'completed', auditStatus: 'passed', checkResult: 'qualified' })
        : refuse(400, '该检验记录已完成'),
    ),
    'vqlqr/InspectionRecord/updateAuditStatus': change((check, { cancelFlag }: { cancelFlag?: string }) => {
      // Handles both directions: with `cancelFlag` it withdraws a pending audit, without it the
      // record is submitted whatever its audit status was.
      if (cancelFlag && check.auditStatus !== 'pending') return refuse(400, '该检验记录不在审批中')
      check.auditStatus = cancelFlag ? '' : 'pending'
    }),
    'vqlqr/app/v1.0/InspectionAudit/updateStatusByApp': change((check, { auditStatus }: Check) => {
      // A decision is accepted only while the audit is pending, so it can't be made twice.
      if (check.auditStatus !== 'pending') return refuse(400, '该检验记录不在审批中')
      check.auditStatus = auditStatus
    }),

    'vqlqr/app/v1.0/TaskAssign/getDepartUser': () => ({ list: people.map(({ id, realName }) => ({ id, realName })) }),
    'vqlqr/app/v1.0/TaskAssign/order': assignUser,
    'vqlqr/app/v1.0/TaskAssign/dispatch': assignUser,
    'vqlqr/app/v1.0/TaskAssign/updateExecutor': assignUser,

    'vqlqr/InspectionPoorHandle/updatePoorHandleStatus': change(
      (check, { cancelFlag, poorHandleStatus }: { cancelFlag?: string; poorHandleStatus: string }) => {
        // Submitting for approval is possible from any status. Other changes, such as approving or
        // rejecting, need a handling that is pending.
        if (check.poorHandleStatus !== 'pending' && poorHandleStatus !== 'pending') return refuse(400, '该处理不在审批中')
        // A withdrawal returns the handling to `new`, whatever status was sent along.
        check.poorHandleStatus = cancelFlag ? 'new' : poorHandleStatus
      },
    ),
    'vqlqr/InspectionPoorHandle/getPoorHandleRecordList/{id}': change(({ parts }) =>
      parts.map(part => ({ ...part, dealTypeStr: nameIn(dealTypes, part.dealType) })),
    ),
    'vqlqr/InspectionPoorHandle/createBatchPoorRecord/{id}': (_: object, { user, path, body }) => {
      // The body is the array of parts itself and has no room for an id, so the record is found
      // through the path instead of `change`. The slash ensures that the whole last segment
      // matches, not just its end.
      const check = checksOf(user).find(({ id }) => path.endsWith(`/${id}`))
      if (!check) return refuse(400, '检验记录不存在')
      // The submitted parts replace all earlier ones, so a part that is left out is removed.
      // Existing ids are kept and new parts get one.
      check.parts = (body as HandledPart[]).map(part => ({ ...part, id: part.id ?? ids.newId('poorHandle') }))
    },
    'vqlqr/app/v1.0/Defects/defectsTree': () =>
      [...new Set(defects.map(({ checkoutTypeStr }) => checkoutTypeStr))].map(name => ({
        id: `group-${name}`,
        name,
        hasChildren: true,
        children: defects
          .filter(({ checkoutTypeStr }) => checkoutTypeStr === name)
          .map(({ id, defectName }) => ({ id, name: defectName, hasChildren: false })),
      })),
  }
}
