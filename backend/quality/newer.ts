import type { Ids } from '../ids'
import type { Person } from '../people'
import { prodLines } from '../production/machines'
import { firstItems, inspectAll, type Item } from './items'
import { timeText } from '../records'
import { materialOf, materials } from '../warehouse/materials'

export interface Period {
  id: string
  startTime: string
  endTime: string
  taskStatus: string
  batchNum: number
  inspResult: string
  inspTime: string
  inspRealname: string
  items: Item[]
}

/** Overall result that an inspector enters. */
export interface Totals {
  sampleSize?: number | string
  inspResult?: string
  handleResult?: string
  /** Accepted and rejected quantity of the batch. */
  peNum?: number
  reNum?: number
  remark?: string
}

export interface Inspection {
  id: string
  standardType: string
  checkPoint: string
  /** "DJY" to inspect, "JYZ" under way, "YWC" done. */
  taskStatus: string
  inspDocNo: string
  arrivalDocNo?: string
  sendOutNo?: string
  productOrderNo?: string
  productTaskNo?: string
  productBatch: string
  materName: string
  materCode: string
  materSpec: string
  batchNum: number
  supplierName?: string
  remark: string
  defaultRealname: string
  factoryCode: string
  workshopCode?: string
  plCode?: string
  warehouseCode?: string
  createTime: string
  /** "OK" or "NG", once it is done. */
  inspResult?: string
  inspTime?: string
  items: Item[]
  periods: Period[]
  /** Called with the accepted quantity when the inspection is finished. */
  onSettled?: (accepted: number) => void
}

export const statusNames: Record<string, string> = { DJY: '待检验', JYZ: '检验中', YWC: '已完成' }

const kinds: [standardType: string, checkPoint: string][] = [
  ['IQC', ''],
  ['OQC', ''],
  ['FQC', ''],
  ['PQC', 'FI'],
  ['PQC', 'PI'],
]

/** Times of a period that has begun in the current hour. */
const openHours = () => ({ startTime: `${timeText().slice(11, 13)}:00`, endTime: '23:59' })

/** Periods of a patrol: a finished one and an open one. The first patrol has another one at the end of the day. */
function periodsOf(ids: Ids, at: number, { id, batchNum }: Inspection, user: Person): Period[] {
  const finishedFields = { taskStatus: 'YWC', inspResult: 'OK', inspTime: timeText(2), inspRealname: user.realName }
  const openFields = { taskStatus: 'DJY', inspResult: '', inspTime: '', inspRealname: '' }
  const parts = [
    { startTime: '00:00', endTime: '01:00', ...finishedFields },
    { ...openHours(), ...openFields },
    { startTime: '23:59', endTime: '24:00', ...openFields },
  ]
  return parts.slice(0, at ? 2 : 3).map(part => {
    const items = firstItems(ids, id)
    if (part.taskStatus === 'YWC') inspectAll(items, user.id)
    return { id: ids.newId('period'), batchNum, ...part, items }
  })
}

/** Document and place from which an inspection comes. */
function originOf({ newNumber }: Ids, standardType: string, at: number) {
  if (standardType === 'IQC') return { arrivalDocNo: newNumber('DH'), supplierName: '昆山精密加工厂', warehouseCode: 'W101' }
  if (standardType === 'OQC') return { sendOutNo: newNumber('FH'), warehouseCode: 'W102' }
  const { plCode, workshopCode } = prodLines[at % prodLines.length]
  return { productOrderNo: newNumber('GD'), productTaskNo: newNumber('RW'), plCode, workshopCode }
}

/** Creates an inspection that is not started yet. */
export function newInspection(ids: Ids, materialNo: string, more: Partial<Inspection>): Inspection {
  const material = materialOf(materialNo)!
  const id = ids.newId('inspTask')
  const items = more.checkPoint === 'PI' ? [] : firstItems(ids, id)
  // There are no more samples than pieces.
  for (const { taskItemResultList: samples } of items) samples.splice(Math.ceil(more.batchNum ?? samples.length))
  return {
    id,
    standardType: '',
    checkPoint: '',
    taskStatus: 'DJY',
    inspDocNo: ids.newNumber('JY'),
    productBatch: '',
    materName: material.modelName,
    materCode: materialNo,
    materSpec: material.modelSpec,
    batchNum: 0,
    remark: '',
    defaultRealname: '',
    factoryCode: 'F1',
    createTime: timeText(),
    items,
    periods: [],
    ...more,
  }
}

/** Inspections of each kind: open ones, one without an inspector, and finished ones. Final inspections fill more than a page. */
export const firstInspections = (ids: Ids, user: Person): Inspection[] =>
  kinds.flatMap(([standardType, checkPoint]) =>
    Array.from({ length: standardType === 'FQC' ? 24 : 4 }, (_, at) => {
      // Incoming goods are materials, all others are products.
      const { materialNo } = materials[standardType === 'IQC' ? (at * 3) % 7 : 7 + (at % 3)]
      const inspection = newInspection(ids, materialNo, {
        standardType,
        checkPoint,
        taskStatus: at >= 3 ? 'YWC' : 'DJY',
        ...originOf(ids, standardType, at),
        productBatch: ids.newNumber('P'),
        batchNum: 100 + at * 20,
        defaultRealname: at === 2 ? '' : user.realName,
        // A patrol is created for the current day.
        createTime: timeText(checkPoint === 'PI' ? 0 : at * 5 + 1),
      })
      if (at >= 3) inspectAll(inspection.items, user.id)
      if (checkPoint === 'PI') inspection.periods = periodsOf(ids, at, inspection, user)
      return inspection
    }),
  )
