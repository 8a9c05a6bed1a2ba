/*
 * Holds the checks of the password form as pairs of a failure condition and its message. Each
 * condition receives the whole form, which lets the repeated password be compared with the new
 * one. Their order decides which message comes first.
 */
import type { Rule } from '@/utils/rules'

export interface PasswordForm {
  oldPassword: string
  password: string
  password2: string
}

/**
 * All five patterns must match. Anything other than an ASCII letter or digit counts as a special
 * character, including a space, an underscore or a Chinese character.
 */
const isComplex = (text: string) => [/^.{12,16}$/, /\d/, /[A-Z]/, /[a-z]/, /[^A-Za-z0-9]/].every(part => part.test(text))

/** Whether the text has three characters in a row with ascending codes, such as "abc". */
const hasSequence = (text: string) =>
  Array.from(text).some((_, at) => [1, 2].every(step => text.charCodeAt(at + step) === text.charCodeAt(at) + step))

/**
 * The check for an empty field stands first, since an empty password would also fail the
 * complexity check. In the repetition pattern, \w covers letters, digits and the underscore only.
 */
export const passwordRules: Record<keyof PasswordForm, Rule<PasswordForm>[]> = {
  oldPassword: [[form => !form.oldPassword, '请输入原密码']],
  password: [
    [form => !form.password, '请输入新密码'],
    [form => !isComplex(form.password), '您的密码复杂度太低（密码中必须包含大小字母、数字、特殊字符,且长度为12-16个字符）！'],
    [form => /(\w)\1\1/.test(form.password), '不能相同的字符连续3位或3位以上'],
    [form => hasSequence(form.password), '不能连续字符（如abc/123），连续3位或3位以上'],
  ],
  password2: [
    [form => !form.password2, '请再次输入新密码'],
    [form => form.password2 !== form.password, '两次输入密码不一致!'],
  ],
}
