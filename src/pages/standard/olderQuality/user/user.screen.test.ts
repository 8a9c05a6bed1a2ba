/*
 * Follows a user from the profile page through a changed password to the login page, in a browser
 * with the embedded backend. Input is refused in stages: empty fields, then different passwords,
 * then a wrong picture code, and only the last stage reaches the backend.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { passwordDigest } from '@/api/digest'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { field, message, tap } from '@/testing/phone'

const app = useApp()
const picture = () => page.getByAltText('点击刷新').element() as HTMLImageElement
/** Returns the code in the current picture, which the embedded backend draws as text. */
async function readPicture() {
  // The handler is called directly, so the prefix that the browser needs is removed from the path.
  const path = new URL(picture().src).pathname.replace('/backend', '')
  const { body } = await app.backend.handle({ method: 'GET', path, query: {}, headers: {}, body: undefined })
  // Collects single digits that stand between two tags, in order: '>4<' followed by '>7<' gives
  // '47'.
  return Array.from(String(body).matchAll(/>(\d)</g), ([, digit]) => digit).join('')
}

test('the user sees the own profile, and changes the password with the code of a picture', async () => {
  await app.open('/pages/quality/user/index')
  await message(/^上次登录时间: \d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)
  for (const text of ['仓库管理员', '质检员', '仓储部', 'GH-1001']) await message(text)
  await page.getByText('修改密码').click()

  await tap('保存')
  for (const text of ['原密码不能为空', '新密码不能为空', '确认密码不能为空', '验证码不能为空']) await message(text)
  await field('原密码').fill('Factory-2026!')
  await field('新密码').fill('machine')
  await field('确认密码').fill('machines')
  await field('验证码').fill('12')
  await tap('保存')
  await message('两次密码输入不一致')
  const ending = 'Current/Actions/ModifyPassword'
  // Different passwords are noticed in the form, before any call is made.
  expect(app.backend.sent(ending)).toEqual([])

  await field('确认密码').fill('machine')
  const first = picture().src
  await tap('保存')
  await message('验证码错误')
  // A wrong code brings a new picture and empties only the code field, so the code must be read
  // after this point.
  await expect.poll(() => picture().src).not.toBe(first)
  await expect.element(field('验证码')).toHaveValue('')
  await expect.element(field('新密码')).toHaveValue('machine')

  const code = await readPicture()
  await field('验证码').fill(code)
  await tap('保存')
  await message('密码修改成功,请重新登录。')
  // Index 1 is the second call, since the first one carried the wrong code. Passwords are sent as
  // digests.
  expect(app.backend.sent(ending)[1]).toEqual({
    oldPassword: passwordDigest('Factory-2026!'),
    password: passwordDigest('machine'),
    code,
    timestamp: expect.any(Number),
  })
  expect(storage.get('token')).toBeUndefined()
  await expect.poll(() => location.hash).toBe('#/pages/login/index')
})
