/*
 * Checks which message the password form shows first for a given input. The messages are repeated
 * here as literals, so a changed wording in the rules fails the tests.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { passwordRules } from './passwordRules'

const complexityMessage = '您的密码复杂度太低（密码中必须包含大小字母、数字、特殊字符,且长度为12-16个字符）！'
const repetitionMessage = '不能相同的字符连续3位或3位以上'
const sequenceMessage = '不能连续字符（如abc/123），连续3位或3位以上'

// The lengths probe both limits: 11 and 17 characters fail, 12 and 16 pass. Three underscores
// count as a repetition, three exclamation marks do not. The characters "#$ have the codes 34, 35
// and 36 and so form a sequence, while the descending 321 is allowed.
test.each([
  ['', '请输入新密码'],
  ['Factory-2026', undefined],
  ['Factory-20260928', undefined],
  ['Factory-202', complexityMessage],
  ['Factory-202609281', complexityMessage],
  ['factory-2026', complexityMessage],
  ['FACTORY-2026', complexityMessage],
  ['Factory-beta', complexityMessage],
  ['Factory92026', complexityMessage],
  ['Facccory-2026', repetitionMessage],
  ['Factory___2026', repetitionMessage],
  ['Factory!!!2026', undefined],
  ['Factory-2123', sequenceMessage],
  ['Factory-XYZ1', sequenceMessage],
  ['Factory-2321', undefined],
  ['Factory-22"#$', sequenceMessage],
])('the new password "%s"', (password, message) => {
  expect(firstFailure(passwordRules.password, { oldPassword: '', password, password2: '' })).toBe(message)
})

// The comparison is exact, so a difference in case is a mismatch.
test.each([
  ['', '请再次输入新密码'],
  ['factory-2026', '两次输入密码不一致!'],
  ['Factory-2026', undefined],
])('"%s" repeats the new password "Factory-2026"', (password2, message) => {
  expect(firstFailure(passwordRules.password2, { oldPassword: '', password: 'Factory-2026', password2 })).toBe(message)
})
