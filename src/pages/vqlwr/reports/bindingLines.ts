import type { Rule } from '@/utils/rules'
import { isSameId, randomLenNum } from '@/utils/tool'
import type { Id, OrderProcess, ReportRow } from '../records'
import type { Binding } from '../service'
import { rowKey } from './entered'

/** A step and a station to which the user binds himself. Both are empty until he has chosen them. */
export interface BindingLine {
  row_id: string
  /** Of a stored one: what it was bound to. */
  id?: string
  processId: Id
  processName: string
  stationId: Id
  stationName: string
  /** Somebody has reported on it: it stays as it is. */
  isKept: boolean
}

export const newLine = (row_id = randomLenNum(5, true)): BindingLine => ({
  row_id,
  processId: '',
  processName: '',
  stationId: '',
  stationName: '',
  isKept: false,
})

const lineOf = (row: ReportRow): BindingLine => ({
  row_id: rowKey(row),
  id: rowKey(row),
  processId: row.processId,
  processName: row.processName,
  stationId: row.stationId ?? '',
  stationName: row.stationName ?? '',
  isKept: Number(row.operateTimes) > 0,
})

/** What the user is bound to; where it is nothing, a first line to begin with. */
export const linesOf = (rows: ReportRow[]) => (rows.length ? rows.map(lineOf) : [newLine('first')])

export const isAt = (one: Binding, other: Pick<ReportRow, 'processId' | 'stationId'>) =>
  isSameId(one.processId, other.processId) && isSameId(one.stationId, other.stationId)

/** For the lines with a step; the others are not sent. */
export const bindingRules: Rule<BindingLine[]>[] = [
  [lines => !lines.length, '请选择工序绑定'],
  [lines => lines.some(({ stationId }) => stationId === ''), '请选择工位绑定'],
  [lines => lines.some((line, at) => lines.findIndex(other => isAt(other, line)) < at), '不可同工序同工位'],
]

/** How many lines there can be: one for each station of a step. */
export const mostLines = (steps: OrderProcess[]) =>
  steps.reduce((sum, { workOrderProcessStations: stations }) => sum + (stations ? Math.max(stations.length, 1) : 0), 0)
