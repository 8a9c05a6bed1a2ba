/*
 * Checks judgements against two limits, given as numbers or texts: a value equal to a limit is ok,
 * a missing limit is ignored, and undefined means that nothing could be judged.
 */
import { expect, test } from 'vitest'
import { judgeValue } from './judgeValue'

test.each([
  ['10', 10, 20, 'ok'],
  ['20', '10', '20', 'ok'],
  ['9.99', 10, 20, 'ng'],
  ['20.01', 10, 20, 'ng'],
  // As numbers: as texts, 9 would come after 10.
  ['9', '10', '100', 'ng'],
  ['-1', 0, 5, 'ng'],
  ['0', 0, 5, 'ok'],
  ['0.01', -5, 0, 'ng'],
  ['10', 10, null, 'ok'],
  ['9', 10, '', 'ng'],
  ['20.5', undefined, 20, 'ng'],
  ['7', null, '', undefined],
  ['', 0, 5, undefined],
  ['1.2.3', 0, 5, undefined],
])('%j between %j and %j is %j', (value, lower, upper, judgement) => {
  expect(judgeValue(value, lower, upper)).toBe(judgement)
})
