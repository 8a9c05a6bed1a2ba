/*
 * Checks the rules that hold back a piecework report and the entry that is sent for one, without a
 * page or a backend.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { pieceEntry, refusals, type PieceForm } from './report'

const task = { id: 't1', productionOrderCode: 'SC1#10', processCode: 'P10', processName: '下料', modeNo: 'MJ-1', needNumber: 200 }
const worker = { name: '韩雪', account: 'hanxue', fullName: '韩雪/hanxue' }

test.each<[message: string | undefined, form: PieceForm]>([
  ['请填写报工数量', { quantity: '' }],
  ['报工数量需大于0！', { quantity: '0' }],
  ['请选择报工人', { quantity: '5' }],
  [undefined, { quantity: '0.5', worker }],
])('missing entries are reported one after the other: %s', (message, form) => {
  // The forms fill up step by step, so each case meets the next rule; 0.5 passes, as fractions
  // above 0 are allowed. Without a task, the message about the task comes before all others.
  expect(firstFailure(refusals, { ...form, task })).toBe(message)
  expect(firstFailure(refusals, form)).toBe('请输入生产任务单号!')
})

test('a report names the task, the worker, and a place only if there is one', () => {
  // The id of the task is not part of the entry. Fields the task lacks, such as `orderCode`, come
  // out undefined, which `toEqual` ignores.
  const { id: _, ...taskFields } = task
  const entry = { ...taskFields, repNum: 12, repType: 2, repWorkAccount: 'hanxue', repWorkName: '韩雪', multiplayerFlag: 0 }
  expect(pieceEntry(task, { quantity: '12', worker })).toEqual({ ...entry, stationCode: '', stationName: '' })
  const station = { stationCode: 'GW-01', stationName: '1 号工位' }
  expect(pieceEntry(task, { quantity: 12, worker, station })).toEqual({ ...entry, ...station })
})
