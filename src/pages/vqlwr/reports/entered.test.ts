/*
 * Checks how typed quantities become a report, without a page or a service. Rows come from one
 * small factory and pass through startOf and afterTyping, then either through the rules, where the
 * first failure decides, or into reportBody.
 */
import { expect, test } from 'vitest'
import type { ReportRow } from '../records'
import { afterTyping, hasEmoji, reportBody, reportRules, startOf } from './entered'
import { firstFailure } from '@/utils/rules'

/**
 * Not pending and with 10 open, unless a test overrides it; the fields given come last and win.
 */
const row = (fields: Partial<ReportRow> = {}): ReportRow => ({
  processId: 7,
  processName: '焊接',
  stationName: '焊接一号位',
  status: 1,
  availableConfirmNum: '10.000000',
  ...fields,
})

test('quantities keep to what is open', () => {
  // With the other quantity empty or zero, too much is cut to the open 10; with both above zero, 6
  // + 5 = 11 empties both. A typed zero is refused for good pieces only.
  const cases: [field: 'good' | 'bad', good: number | '', bad: number | '', left: [unknown, unknown], fault?: string][] = [
    ['good', 6, '', [6, '']],
    ['good', 12, '', [10, ''], '不可大于最大工单数量'],
    ['bad', '', 10.01, ['', 10], '不可大于最大工单数量'],
    ['bad', 6, 5, ['', ''], '不可大于最大工单数量'],
    ['bad', 6, 4, [6, 4]],
    ['good', 0, '', ['', ''], '报工数量需大于0'],
    ['bad', '', 0, ['', 0]],
    ['bad', 6, 0, [6, 0]],
    ['good', '', '', ['', '']],
  ]
  for (const [field, good, bad, left, fault] of cases) {
    const after = afterTyping(field, { good, bad, remark: '' }, row())
    expect([after.entered.good, after.entered.bad, after.fault], `${good} ${bad}`).toEqual([...left, fault])
  }
})

test('what nobody has typed is checked too when it is sent', () => {
  // Skips afterTyping, so the last quantity reaches the rules uncut: 12 against 10 open fails
  // there.
  const fault = (fields: Partial<ReportRow>, remark = '') =>
    firstFailure(reportRules, { row: row(fields), entered: { ...startOf(row(fields)), remark } })
  expect(fault({ lastOperateNumber: 12 })).toBe('不可大于最大工单数量')
  expect(fault({ lastOperateNumber: null })).toBe('请填写可报数量或不合格数量')
  expect(fault({ lastOperateNumber: -3 })).toBe('报工数量需大于0')
  expect(fault({ lastOperateNumber: '10.000000' })).toBeUndefined()
  expect(fault({ lastOperateNumber: 5 }, '划伤👍')).toBe('请正确填写不良原因')
})

test('pictographs are found, letters are not', () => {
  // The keycap "#⃣" lacks the variation selector that "1️⃣" has, and both must match.
  for (const text of ['好👍', '1️⃣', '#⃣', '©', '〽', '🀄', '✂️']) expect(hasEmoji(text), text).toBe(true)
  for (const text of ['', '划伤', 'scratch 12#', '工废（重）']) expect(hasEmoji(text), text).toBe(false)
})

test.each([
  ['12.345000', 12.345, 12.345],
  ['12.345000', 20, 12.345],
  ['12.345000', '', 12.345],
  ['0.004000', 1, 0.004],
])('of %s that are left, all are sent as the field shows them: "%s" was typed', (open, typed, left) => {
  const kilograms = row({ availableConfirmNum: open, lastOperateNumber: open })
  const start = startOf(kilograms)
  // An empty case keeps the quantity startOf took from the row; 20 is cut to the open 12.345.
  const good = typed ? afterTyping('good', { ...start, good: typed }, kilograms).entered : start
  expect(reportBody(kilograms, good, '2').operateNumber).toBe(left)
  const bad = { good: '', bad: left, remark: '' }
  expect(reportBody(kilograms, bad, '2')).toMatchObject({ operateNumber: null, unqualifiedNumber: left })
})

test('a row is sent whole, with the quantities that were entered', () => {
  const stored = row({ fid: 'f1', operateTimes: '2', operateNumberConfirmSum: 30, lastOperateNumber: 4, remark: null })
  // Two earlier reports and no pending one make this the third. toEqual ignores undefined keys, so
  // the absent seq passes.
  expect(reportBody(stored, { good: '3.5', bad: '', remark: '' }, '2')).toEqual({
    fid: 'f1',
    processId: 7,
    processName: '焊接',
    stationName: '焊接一号位',
    stationId: '',
    status: 1,
    operateTimes: '2',
    operateShowTimes: 3,
    operateNumberConfirmSum: 30,
    operateNumber: 3.5,
    operateMaxNumber: 0,
    unqualifiedNumber: null,
    operateUnqualifiedConfirmNumber: 0,
    availableConfirmNum: '10.000000',
    remark: '',
    scanCodeFlag: '2',
  })
})
