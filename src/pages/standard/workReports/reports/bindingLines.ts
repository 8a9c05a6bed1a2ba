import type { Rule } from '@/utils/rules'
import { isSameId, randomLenNum } from '@/utils/tool'
import type { Id, OrderProcess, ReportRow } from '../records'
import type { Binding } from '../service'
import { rowKey } from './reportEntry'

/** A step, and the station to which the user is bound for it. Both are empty until selected. */
export interface BindingLine {
  row_id: string
  /** Key of the stored binding, also after the user has changed the line. Undefined for a new line. */
  id?: string
  processId: Id
  processName: string
  stationId: Id
  stationName: string
  /** Whether there is a report on the binding, so that it cannot be changed. */
  isLocked: boolean
}

export const newLine = (row_id = randomLenNum(5, true)): BindingLine => ({
  row_id,
  processId: '',
  processName: '',
  stationId: '',
  stationName: '',
  isLocked: false,
})

const lineOf = (row: ReportRow): BindingLine => ({
  row_id: rowKey(row),
  id: rowKey(row),
  processId: row.processId,
  processName: row.processName,
  stationId: row.stationId ?? '',
  stationName: row.stationName ?? '',
  isLocked: Number(row.operateTimes) > 0,
})

/** The bindings of the user, or one empty line if there are none. */
export const linesOf = (rows: ReportRow[]) => (rows.length ? rows.map(lineOf) : [newLine('first')])

export const isSameBinding = (one: Binding, other: Pick<ReportRow, 'processId' | 'stationId'>) =>
  isSameId(one.processId, other.processId) && isSameId(one.stationId, other.stationId)

/** Rules for lines with a step. Lines without one are not sent. */
export const bindingRules: Rule<BindingLine[]>[] = [
  [lines => !lines.length, '请选择工序绑定'],
  [lines => lines.some(({ stationId }) => stationId === ''), '请选择工位绑定'],
  [lines => lines.some((line, at) => lines.findIndex(other => isSameBinding(other, line)) < at), '不可同工序同工位'],
]

/** Maximum number of lines: one for each station of each step. */
export const maxLines = (steps: OrderProcess[]) =>
  steps.reduce((sum, { workOrderProcessStations: stations }) => sum + (stations ? Math.max(stations.length, 1) : 0), 0)
