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

/** What an inspector says of the whole. */
export interface Totals {
  sampleSize?: number | string
  inspResult?: string
  handleResult?: string
  /** How much of the batch is accepted, and how much rejected. */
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
  /** Whoever has sent the goods learns how much of them can be used. */
  settled?: (accepted: number) => void
}

export const statusNames: Record<string, string> = { DJY: '待检验', JYZ: '检验中', YWC: '已完成' }

const kinds: [standardType: string, checkPoint: string][] = [
  ['IQC', ''],
  ['OQC', ''],
  ['FQC', ''],
  ['PQC', 'FI'],
  ['PQC', 'PI'],
]

/** Begins with this hour, whenever that is. */
const openHours = () => ({ startTime: `${timeText().slice(11, 13)}:00`, endTime: '23:59' })

/** The first two patrols have one period that is done; the first has two more, of which the last begins in the evening. */
function periodsOf(ids: Ids, at: number, { id, batchNum }: Inspection, user: Person): Period[] {
  const done = { taskStatus: 'YWC', inspResult: 'OK', inspTime: timeText(2), inspRealname: user.realName }
  const open = { taskStatus: 'DJY', inspResult: '', inspTime: '', inspRealname: '' }
  const parts = [
    { startTime: '00:00', endTime: '01:00', ...done },
    { ...openHours(), ...open },
    { startTime: '23:59', endTime: '24:00', ...open },
  ]
  return parts.slice(0, at ? 2 : 3).map(part => {
    const items = firstItems(ids, id)
    if (part.taskStatus === 'YWC') inspectAll(items, user.id)
    return { id: ids.newId('period'), batchNum, ...part, items }
  })
}

/** Where an inspection comes from. */
function originOf({ newNumber }: Ids, standardType: string, at: number) {
  if (standardType === 'IQC') return { arrivalDocNo: newNumber('DH'), supplierName: '昆山精密加工厂', warehouseCode: 'W101' }
  if (standardType === 'OQC') return { sendOutNo: newNumber('FH'), warehouseCode: 'W102' }
  const { plCode, workshopCode } = prodLines[at % prodLines.length]
  return { productOrderNo: newNumber('GD'), productTaskNo: newNumber('RW'), plCode, workshopCode }
}

/** One that nobody has begun. */
export function newInspection(ids: Ids, materialNo: string, more: Partial<Inspection>): Inspection {
  const material = materialOf(materialNo)!
  const id = ids.newId('inspTask')
  const items = more.checkPoint === 'PI' ? [] : firstItems(ids, id)
  // Of a first piece there is one sample.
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

/** Each kind with one that is done, one that nobody has to do, and of final inspection more than a page. */
export const firstInspections = (ids: Ids, user: Person): Inspection[] =>
  kinds.flatMap(([standardType, checkPoint]) =>
    Array.from({ length: standardType === 'FQC' ? 24 : 4 }, (_, at) => {
      // What arrives is material; what is made or leaves is a product.
      const { materialNo } = materials[standardType === 'IQC' ? (at * 3) % 7 : 7 + (at % 3)]
      const inspection = newInspection(ids, materialNo, {
        standardType,
        checkPoint,
        taskStatus: at >= 3 ? 'YWC' : 'DJY',
        ...originOf(ids, standardType, at),
        productBatch: ids.newNumber('P'),
        batchNum: 100 + at * 20,
        defaultRealname: at === 2 ? '' : user.realName,
        // A patrol is made for its day.
        createTime: timeText(checkPoint === 'PI' ? 0 : at * 5 + 1),
      })
      if (at >= 3) inspectAll(inspection.items, user.id)
      if (checkPoint === 'PI') inspection.periods = periodsOf(ids, at, inspection, user)
      return inspection
    }),
  )
