/*
 * Checks the rules behind the older inspections without a screen: which actions the status fields
 * of a record allow, how the form for a result is prefilled, and how its input is checked and
 * turned into a request body. The cases start from the small record built by `record` and override
 * only the fields that matter to them. Expected values are therefore the combined effect of the
 * named fields and these defaults.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { mayApproveHandling, mayFill, mayHandle, mayPassAtOnce, maySubmit, taskActions } from './lists/recordActions'
import { entryOf, rules, recordBody, type RecordEntry } from './record/entry'
import type { CheckRecord } from './records'

const record = (fields: Partial<CheckRecord>): CheckRecord => ({ id: '1', taskStatus: 'noStarted', auditStatus: '', ...fields })

// A rejected audit lets a completed record be handed in again, but neither filled in nor passed at
// once. With an empty audit status, a completed record allows none of the three.
test.each([
  [record({}), true, true, true],
  [record({ unOperate: true }), false, false, false],
  [record({ taskStatus: 'stayout' }), false, false, true],
  [record({ taskStatus: 'completed' }), false, false, false],
  [record({ taskStatus: 'completed', auditStatus: 'passed' }), false, false, false],
  [record({ taskStatus: 'completed', auditStatus: 'rejected' }), false, false, true],
])('%j can be filled: %s, passed at once: %s, handed in: %s', (checkRecord, fills, passes, submits) => {
  expect([mayFill(checkRecord), mayPassAtOnce(checkRecord), maySubmit(checkRecord)]).toEqual([fills, passes, submits])
})

// A status that is not known passes both checks, as the last row shows.
test.each([
  ['new', true, false],
  ['pending', false, true],
  ['approve', false, false],
  ['rejected', true, false],
  ['other', true, true],
])('bad products that are "%s" can be handled: %s, approved: %s', (poorHandleStatus, handles, approves) => {
  const checkRecord = record({ poorHandleStatus, executorUserId: 'me' })
  expect([mayHandle(checkRecord, 'me'), mayApproveHandling(checkRecord, true)]).toEqual([handles, approves])
  // Another user, or a missing right to approve, blocks the action whatever the status is.
  expect([mayHandle(checkRecord, 'other'), mayApproveHandling(checkRecord, false)]).toEqual([false, false])
})

test('anybody takes a task, managers give it to others', () => {
  expect(taskActions(record({ taskStatus: 'stayout' }), false)).toEqual(['接单'])
  expect(taskActions(record({ taskStatus: 'stayout' }), true)).toEqual(['派单', '接单'])
  // The default record is past the "stayout" status, so nobody can take it any more; only a
  // manager still gets an action.
  expect([false, true].map(isManager => taskActions(record({}), isManager))).toEqual([[], ['变更执行人']])
})

const now = '2026-12-24 08:00:00'
/**
 * Both quantities are stored as 0, so the cases show when a 0 counts as input and when the field
 * starts empty.
 */
const zeroQuantities = { qualifiedNum: 0, unqualifiedNum: 0 }
test.each([
  [{ dataSource: 'vqlQrSource' }, true, ['', now, 'qualified']],
  [{ dataSource: 'erp' }, true, [0, now, 'qualified']],
  [{ dataSource: 'erp' }, false, ['', '', '']],
  [{ checkResult: 'unqualified', checkDate: '2026-12-01 10:00:00' }, true, [0, '2026-12-01 10:00:00', 'unqualified']],
] as [Partial<CheckRecord>, boolean, unknown[]][])(
  'the form of %j (to fill in: %s) starts with %j',
  (checkRecord, isEdit, begins) => {
    const { qualifiedNum, checkDate, checkResult } = entryOf(record({ ...zeroQuantities, ...checkRecord }), isEdit, now)
    expect([qualifiedNum, checkDate, checkResult]).toEqual(begins)
  },
)

test('quantities have at most two decimal places, and stored files are sent unchanged', () => {
  const file = { fileName: '外观.v2.png', fileType: 'png', fileUrl: 'a1.png', fileSize: 10 }
  const entry: RecordEntry = { ...entryOf(record({ files: [file] }), true, now), qualifiedNum: '', unqualifiedNum: '0' }
  const fault = (qualifiedNum: string | number) => firstFailure(rules.qualifiedNum, { ...entry, qualifiedNum })
  // 0 is a valid amount and differs from an empty field. Trailing zeros do not count as decimal
  // places, so '2.000' passes while 1.234 fails below.
  expect(['', 0, '2.000', 999999.99].map(fault)).toEqual(['请输入合格数量', undefined, undefined, undefined])
  for (const invalidAmount of [1000000, -1, 1.234]) expect(fault(invalidAmount)).toBe('支持正数,最多2位小数,不超过999999.99')
  expect(firstFailure(rules.remark, { ...entry, remark: '<b>' })).toBe('不能输入特殊字符！')
  // Typed text becomes numbers in the body: '12.5' is sent as 12.5 and '0' as 0.
  expect(recordBody(record({}), { ...entry, qualifiedNum: '12.5' })).toMatchObject({
    qualifiedNum: 12.5,
    unqualifiedNum: 0,
    fileForms: [file],
  })
})
