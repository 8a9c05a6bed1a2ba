import { accountOf } from '../accounts'
import type { Application } from '../flows'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { lineFields, prodLines } from '../production/machines'
import { weighedMaterial } from '../production/orders'
import { timeText } from '../records'
import { categoryName, materialOf, materials, type Material } from '../warehouse/materials'
import { firstItems, inspectAll, type Item } from './items'

/** Number of defects of one kind that were counted without samples. */
export interface CountedDefect {
  qualityDefectId: string
  defectLevel: string
  defectNum: string | number
}

/** Result of a task that was entered as totals instead of samples. */
export interface Totals {
  sampleNum: number | string
  sampleNonconformityNum: number | string
  seriousResultNum: number | string
  generalResultNum: number | string
  slightResultNum: number | string
  taskSimpleResultDTOList: CountedDefect[]
}

export interface Slot {
  taskSubId: string
  startTime: string
  endTime: string
  /** "1" open, else finished: see `doneState`. */
  subCheckStatus: string
  subCheckoutTime: string
  subCheckoutResult: string
  subCheckoutUser: string
  subProcessSchemeId: string
  fillRemark: string
  /** "2" if the result was entered as totals. */
  recordType: string
  approveFileList: object[]
  items: Item[]
  totals?: Totals
}

export interface Task {
  id: string
  businessScenario: number
  /** "1" under way, "2" to inspect, "3" to claim, "4" done, "5" in approval. */
  status: string
  /** "1" if the result is submitted without approval. */
  isAudit: string
  checkoutUser: string
  checkoutTime: string
  checkoutResult: string
  processSchemeId: string
  fillRemark: string
  isSyncTemplate: string
  approveFileList: object[]
  items: Item[]
  slots: Slot[]
  totals?: Totals
  application?: Application
  submitRemark?: string
  checkoutCode: string
  batchNo: string
  batchNum: number
  unitMeasure: number
  materialCode: string
  materialCodeStr: string
  materialName: string
  materialSpec: string
  materialTypeCodeStr: string
  createTime: string
  dataSourceStr: string
  isUrgent: boolean
  // Origin of the task: one of the documents, and the place.
  arrivalBillNo?: string
  omDeliverOrder?: string
  productionWorkNo?: string
  /** The production task whose goods are inspected. */
  taskCode?: string
  supplierCodeStr?: string
  warehouseCode?: string
  warehouseName?: string
  workshopCode?: string
  workshopCodeStr?: string
  productionLineCode?: string
  productionLineCodeStr?: string
  processCode?: string
  productionEquip?: string
  productionEquipName?: string
  processCodeStr?: string
  /** Called with the accepted quantity when the task is closed, or without one when it is deleted. */
  onSettled?: (accepted?: number) => void
}

/** Current status of a task. An approval that is over has either closed the task or returned it. */
export function stateOf({ status, application }: Pick<Task, 'status' | 'application'>) {
  if (!application || status !== '5' || !application.isEnded) return status
  return application.flowState === 2 ? '4' : '1'
}

export const newSlot = (ids: Ids, task: Task, startTime: string, endTime: string): Slot => ({
  taskSubId: ids.newId('taskSub'),
  startTime,
  endTime,
  subCheckStatus: '1',
  subCheckoutTime: '',
  subCheckoutResult: '',
  subCheckoutUser: '',
  subProcessSchemeId: '',
  fillRemark: '',
  recordType: '1',
  approveFileList: [],
  items: firstItems(ids, task.id),
})

/** Document and place from which a task comes. */
function originOf({ newNumber }: Ids, scenario: number, at: number) {
  const line = prodLines[at % prodLines.length]
  if (scenario === 1)
    return { arrivalBillNo: newNumber('DH'), supplierCodeStr: '昆山精密加工厂', warehouseCode: 'W101', warehouseName: '原料仓' }
  if (scenario === 3) return { omDeliverOrder: newNumber('FH'), warehouseCode: 'W102', warehouseName: '成品仓' }
  // The first inspections belong to production tasks that are under way.
  const isOfTask = at < 4
  return {
    productionWorkNo: isOfTask ? 'SC2601' : newNumber('GD'),
    taskCode: isOfTask ? `SC2601#${(at + 1) * 10}` : undefined,
    ...(isOfTask ? lineFields('C02') : lineFields(line.workshopCode, line.plCode)),
    ...(scenario !== 4 && { processCode: 'P30', processCodeStr: '精车外圆' }),
  }
}

/** Source of a task. Only incoming goods come from purchasing. */
const sourceOf = (scenario: number) => (scenario === 1 ? '采购协同' : '')

function newTask(ids: Ids, scenario: number, at: number, material: Material, more: Partial<Task>): Task {
  const id = ids.newId('taskCheckout')
  return {
    id,
    businessScenario: scenario,
    status: '2',
    isAudit: '0',
    checkoutUser: '',
    checkoutTime: '',
    checkoutResult: '',
    processSchemeId: '',
    fillRemark: '',
    isSyncTemplate: '0',
    approveFileList: [],
    items: scenario === 4 ? [] : firstItems(ids, id),
    slots: [],
    checkoutCode: ids.newNumber('ZJ'),
    batchNo: ids.newNumber('P'),
    batchNum: 100 + at * 20,
    unitMeasure: material.unitMeasure,
    materialCode: material.materialNo,
    materialCodeStr: material.modelName,
    materialName: material.modelName,
    materialSpec: material.modelSpec,
    materialTypeCodeStr: categoryName(material.category),
    // A patrol of yesterday, so that all its time slots have begun.
    createTime: scenario === 4 ? `${timeText(24).slice(0, 10)} 00:00:00` : timeText(at * 5 + 1),
    dataSourceStr: at % 2 ? '手动创建' : sourceOf(scenario),
    isUrgent: scenario === 1 && at === 0,
    ...originOf(ids, scenario, at),
    ...more,
  }
}

/** Status code of a finished time slot. quondel uses the codes of tasks. */
export const doneState = (user: Person) => (accountOf(user).account === 'quondel' ? '4' : '2')

/** Time slots of a patrol. One is inspected; in a finished patrol both are, the second with totals. */
function firstSlots(ids: Ids, task: Task, user: Person) {
  const slots = [newSlot(ids, task, '08:00', '10:00'), newSlot(ids, task, '10:00', '12:00')]
  const levels = { seriousResultNum: 0, generalResultNum: 0, slightResultNum: 0 }
  const totals = { sampleNum: 5, sampleNonconformityNum: 0, ...levels, taskSimpleResultDTOList: [] }
  slots.slice(0, task.status === '4' ? 2 : 1).forEach((slot, at) => {
    const isGood = at > 0 || task.checkoutResult !== '2'
    const subCheckoutTime = `${task.createTime.slice(0, 10)} ${slot.endTime}:00`
    const result = { subCheckoutResult: isGood ? '1' : '2', subCheckoutTime, subCheckoutUser: user.id }
    Object.assign(slot, { subCheckStatus: doneState(user), ...result }, at > 0 && { recordType: '2', totals })
    inspectAll(slot.items, user.id, isGood)
  })
  return slots
}

/** Creates the task for an ordered inspection, which an inspector still has to claim. */
export function orderedTask(ids: Ids, scenario: number, materialNo: string, more: Partial<Task>): Task {
  const at = materials.findIndex(material => material.materialNo === materialNo)
  const orderFields = {
    status: '3',
    isUrgent: false,
    createTime: timeText(),
    dataSourceStr: sourceOf(scenario),
    taskCode: undefined,
  }
  const task = newTask(ids, scenario, at, materialOf(materialNo)!, { ...orderFields, ...more })
  if (scenario === 4) task.slots = [newSlot(ids, task, '08:00', '10:00')]
  return task
}

/** Tasks of each kind in each state for one inspector. Final inspections fill more than a page. */
export function firstTasks(ids: Ids, user: Person, schemeOf: (scenario: number, handling: string) => string): Task[] {
  return [1, 2, 3, 4, 5].flatMap(scenario => {
    const finishedFields = { status: '4', checkoutUser: user.id, checkoutTime: timeText(2) }
    const goodFields = { ...finishedFields, checkoutResult: '1', processSchemeId: schemeOf(scenario, '合格入库') }
    const states: Partial<Task>[] = [
      { status: '2', checkoutUser: user.id, isAudit: '1' },
      { status: '2', checkoutUser: user.id },
      { status: '3' },
      goodFields,
      { ...finishedFields, checkoutResult: '2', processSchemeId: schemeOf(scenario, '报废') },
      ...Array.from({ length: scenario === 2 ? 20 : 0 }, () => goodFields),
    ]
    // Finished and outgoing goods are products. The first four tasks inspect the product of the production tasks.
    const taskMaterial = accountOf(user).account === 'pelmora' ? materialOf(weighedMaterial)! : materials[7]
    const materialAt = (at: number) => (scenario === 1 ? materials[at] : at < 4 ? taskMaterial : materials[7 + (at % 3)])
    const tasks = states.map((state, at) => newTask(ids, scenario, at, materialAt(at), state))
    for (const task of tasks) {
      if (scenario === 4) task.slots = firstSlots(ids, task, user)
      if (task.status === '4') inspectAll(task.items, user.id, task.checkoutResult === '1')
    }
    return tasks
  })
}
