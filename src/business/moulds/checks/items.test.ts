/*
 * Checks the plain functions behind the screens without a browser: measuring, finding missing
 * values, loading a check and building the handling body. The tables concentrate on values that
 * are easily confused, such as 0, an empty string and null.
 */
import { expect, test } from 'vitest'
import type { SpotCheckItem } from '../records'
import type { MouldService } from '../service'
import { findCheck } from './findCheck'
import { handlingDraft, spotHandlingBody } from './handling'
import { isMissing, measure } from './items'

// The limits themselves are still good: 5 within 5 to 10 gives "1", while 10.01 gives "2". A typed
// 0 is a real value and fails the lower limit 1, whereas text that is not a number empties both
// fields.
test.each([
  ['5', '5', '10', '5', '1'],
  ['10.01', '5', '10', '10.01', '2'],
  ['4.9', 5, 10, '4.9', '2'],
  // A missing limit does not count as 0.
  ['7', '5', '', '7', '1'],
  ['-3', null, '0', '-3', '1'],
  ['7', null, null, '7', '1'],
  ['0', '1', null, '0', '2'],
  ['', '5', '10', '', ''],
  ['1.2.3', '5', '10', '', ''],
])('%j with the limits %j and %j is stored as %j, with the result %j', (typed, lowerVal, upperVal, routineVal, routineResult) => {
  // The item starts with an old value and a bad result, so a case passes only if `measure`
  // overwrites both.
  const item: SpotCheckItem = { routineType: '2', routineVal: '99', routineResult: '2', lowerVal, upperVal }
  measure(item, typed)
  expect(item).toMatchObject({ routineVal, routineResult })
})

// The id from the record wins and keeps its type, here the number 7. The id used for opening fills
// in only when the record has none.
test.each([
  [{ id: 7 }, 7],
  [{}, '7'],
])('the check %j that was opened with the id "7" has the id %j', async (record, id) => {
  // The stub has just the two methods that `findCheck` calls, hence the cast through `unknown`.
  const service = { getChecks: async () => ({ list: [record] }), getCheckItems: async () => ({ data: null }) }
  expect((await findCheck(service as unknown as MouldService, '7')).check.id).toBe(id)
})

// A measured 0 counts as filled in, but a text such as "无" is missing, because a measured item
// needs a number.
test.each<[SpotCheckItem, boolean]>([
  [{ routineType: '1' }, true],
  [{ routineType: '1', routineVal: 2 }, false],
  [{ routineType: '2', routineVal: 0 }, false],
  [{ routineType: '2', routineVal: '' }, true],
  [{ routineType: '2', routineVal: '无' }, true],
])('the value of %j is missing: %s', (item, expected) => expect(isMissing(item)).toBe(expected))

test('the handling of a mould that stays in use has no other fields; else all fields are sent, and files without an address', () => {
  const file = { fileName: 'a.png', filePath: '/1', fileSuffix: '', url: 'https://example.com/?ticket=1' }
  const stored = {
    repairUser: 3,
    repairUserStr: '陈',
    faultType: '9',
    urgency: '2',
    faultDesc: '裂纹',
    faultFileList: [file] as never,
  }
  const mould = { id: 5, moldNo: 'MJ-001' }
  expect(spotHandlingBody(mould, handlingDraft({ ...stored, handleMethod: '1' }))).toEqual({ id: 5, handleMethod: '1' })
  // Without a method the draft has an empty string, which takes the same path as a repair. The
  // empty file suffix becomes null.
  expect(spotHandlingBody(mould, handlingDraft(stored))).toEqual({
    ...mould,
    handleMethod: '',
    repairUser: 3,
    faultType: '9',
    urgency: '2',
    faultDesc: '裂纹',
    faultFileList: [{ fileName: 'a.png', filePath: '/1', fileSuffix: null, fileType: '1', businessType: '1' }],
  })
})
