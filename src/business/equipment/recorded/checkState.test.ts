/*
 * Checks that `checkDate` decides first and `unusualNum` second: without a date a check is open
 * even with 2 faults, and neither `status` nor a null count changes the result.
 */
import { expect, test } from 'vitest'
import type { CheckOrder } from '../records'
import { checkState } from './checkState'

test.each<[Partial<Record<keyof CheckOrder, unknown>>, string]>([
  [{ status: '1', unusualNum: 0 }, '待点检'],
  [{ checkDate: null, unusualNum: 2 }, '待点检'],
  [{ status: '2', checkDate: '2026-12-01 08:00:00', unusualNum: 0 }, '正常'],
  [{ status: '1', checkDate: '2026-12-01 08:00:00', unusualNum: null }, '正常'],
  [{ checkDate: '2026-12-01 08:00:00', unusualNum: '1' }, '异常'],
])('%o is %s', (check, text) => expect(checkState(check as CheckOrder).text).toBe(text))
