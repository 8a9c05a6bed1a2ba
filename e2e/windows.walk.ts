/*
 * Opens the app in two windows of one browser context, which share their storage. Signing out in
 * the second has to close the half-filled form of the first, and signing in there has to bring the
 * first back with the new user.
 */
import { expect, test } from 'vitest'
import { field, message, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('all windows of a device have the same user: signing out or in affects all of them', async () => {
  const first = await phone.signIn()
  await touch(first.locator('.tab-bar').getByText('我的'))
  await touch(first.getByText('编辑资料'))
  await field(first, '姓名').fill('写到一半')

  const second = await first.context().newPage()
  await second.goto(phone.home())
  await touch(second.locator('.tab-bar').getByText('我的'))
  await tap(second, '退出登录')
  await tap(second, '确定')
  await first.getByPlaceholder('请输入您的帐号').waitFor()
  // A single page is left, so the form with the unsaved name is gone too.
  expect(await first.locator('.page').count()).toBe(1)

  await second.getByPlaceholder('请输入您的帐号').fill('arvelin')
  await second.getByPlaceholder('请输入您的密码').fill('Factory-2026!')
  await tap(second, '登录')
  await message(first, '林晓梅')
})
