/*
 * Runs each validator as a form would, with a rule, a value and a callback, and checks what it
 * calls back with.
 */
import { expect, it } from 'vitest'
import { formValidate } from './formValidate'

it.each([
  ['productionNoChar', 'SO-2024_03/05.1', true],
  ['productionNoChar', '', true],
  ['productionNoChar', undefined, true],
  ['productionNoChar', 'SO 1', false],
  ['productionNoChar', '单号1', false],
  ['qualityNameChar', '外观良好，尺寸 12*3 & "OK"！\n第二行', true],
  ['qualityNameChar', '<b>', false],
  ['qualityNameChar', 'a\\b', false],
  ['qualityNameChar', 'a\u0000b', false],
] as const)('%s on %j: %s', (name, value, allowed) => {
  // Starting at 'none' tells a callback without an error from no callback.
  let answer: Error | undefined | 'none' = 'none'
  formValidate(name)({}, value, error => (answer = error))
  expect(answer).toEqual(allowed ? undefined : new Error('不能输入特殊字符！'))
})
