/*
 * Checks the way of stored parts into form lines and back into a request body, and the naming of
 * defects.
 */
import { expect, test } from 'vitest'
import { defectNames, linesOf, partsOf } from './parts'

test('stored records are sent unchanged, with quantities as numbers and an empty string for missing fields', () => {
  const stored = { id: 'part-1', mainDefectsId: 'a', mainDefectsStr: '划伤', poorHandleNum: '1.50', secondaryDefectsIds: null }
  const emptyFields = { dealType: '', dealTypeStr: '', secondaryDefectsIds: '', secondaryDefectsStr: '', dealTypeShow: false }
  const lines = linesOf([stored, { poorHandleNum: null }] as never)
  expect(partsOf(lines)).toEqual([
    { ...stored, ...emptyFields, poorHandleNum: 1.5 },
    { ...emptyFields, mainDefectsId: '', mainDefectsStr: '', poorHandleNum: 0 },
  ])
})

// One unknown id is enough for the stored names. An empty string also splits into one id, "",
// which the map does not have.
test.each([
  ['a,b', '划伤,锈蚀'],
  ['b', '锈蚀'],
  ['a,gone', '以前的名称'],
  ['', '以前的名称'],
])('the defects "%s" are called "%s"', (ids, names) => {
  const namesById = new Map([
    ['a', '划伤'],
    ['b', '锈蚀'],
  ])
  expect(defectNames(namesById, ids, '以前的名称')).toBe(names)
})
