/*
 * Follows an entry from its proposed values through correction and the rules to the body that is
 * sent. The tests call plain functions on rows made by `row`, so they need no page and share no
 * state. Messages are compared word for word, so a changed text in the rules fails here too.
 */
import { expect, test } from 'vitest'
import type { ReportRow } from '../records'
import { correctEntry, hasEmoji, reportBody, reportRules, initialEntry } from './reportEntry'
import { firstFailure } from '@/utils/rules'

/**
 * Can be reported by default: status 1 is not pending, and 10 pieces are open.
 */
const row = (fields: Partial<ReportRow> = {}): ReportRow => ({
  processId: 7,
  processName: '焊接',
  stationName: '焊接一号位',
  status: 1,
  availableConfirmNum: '10.000000',
  ...fields,
})

test('quantities are limited to what is open', () => {
  // 12 alone is cut to 10, but 6 + 5 = 11 clears both fields, since the other one was already
  // filled. The limit itself is allowed: 6 + 4 = 10 stays.
  const cases: [field: 'good' | 'bad', good: number | '', bad: number | '', result: [unknown, unknown], fault?: string][] = [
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
  for (const [field, good, bad, result, fault] of cases) {
    const corrected = correctEntry(field, { good, bad, remark: '' }, row())
    expect([corrected.entry.good, corrected.entry.bad, corrected.fault], `${good} ${bad}`).toEqual([...result, fault])
  }
})

test('proposed quantities are checked when the report is sent', () => {
  // The proposal reaches the rules without `correctEntry`, so 12 is still 12 here and only the
  // rules can stop it.
  const fault = (fields: Partial<ReportRow>, remark = '') =>
    firstFailure(reportRules, { row: row(fields), entry: { ...initialEntry(row(fields)), remark } })
  expect(fault({ lastOperateNumber: 12 })).toBe('不可大于最大工单数量')
  expect(fault({ lastOperateNumber: null })).toBe('请填写可报数量或不合格数量')
  expect(fault({ lastOperateNumber: -3 })).toBe('报工数量需大于0')
  expect(fault({ lastOperateNumber: '10.000000' })).toBeUndefined()
  expect(fault({ lastOperateNumber: 5 }, '划伤👍')).toBe('请正确填写不良原因')
})

test('pictographs are detected, letters are not', () => {
  for (const text of ['好👍', '1️⃣', '#⃣', '©', '〽', '🀄', '✂️']) expect(hasEmoji(text), text).toBe(true)
  // A digit or # counts only when the combining keycap follows it, so "12#" passes.
  for (const text of ['', '划伤', 'scratch 12#', '工废（重）']) expect(hasEmoji(text), text).toBe(false)
})

test.each([
  ['12.345000', 12.345, 12.345],
  ['12.345000', 20, 12.345],
  ['12.345000', '', 12.345],
  ['0.004000', 1, 0.004],
])('of %s remaining, all are sent as the field shows them after "%s" was typed', (open, typed, sentQuantity) => {
  const kilograms = row({ availableConfirmNum: open, lastOperateNumber: open })
  const initial = initialEntry(kilograms)
  // `initial.bad` is empty, so 20 is cut to 12.345 instead of clearing both fields.
  const good = typed ? correctEntry('good', { ...initial, good: typed }, kilograms).entry : initial
  expect(reportBody(kilograms, good, '2').operateNumber).toBe(sentQuantity)
  const bad = { good: '', bad: sentQuantity, remark: '' }
  expect(reportBody(kilograms, bad, '2')).toMatchObject({ operateNumber: null, unqualifiedNumber: sentQuantity })
})

test('a report is sent with all fields of its row and the entered quantities', () => {
  const storedRow = row({ fid: 'f1', operateTimes: '2', operateNumberConfirmSum: 30, lastOperateNumber: 4, remark: null })
  // `operateTimes` 2 on a row that is not pending makes this report number 3. The empty quantity
  // becomes null, not 0, and `toEqual` disregards the undefined `seq`.
  expect(reportBody(storedRow, { good: '3.5', bad: '', remark: '' }, '2')).toEqual({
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
