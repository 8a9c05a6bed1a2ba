/*
 * Drives the app against a simulated backend, from the first start to the workbench, through
 * failed sign-ins and past the end of a session. The tests share one app and the locators of the
 * two inputs. Each opens an address first, replaces single replies where it needs a failure, and
 * then taps and types. signInAs expects the sign-in page to be showing, since it fills both inputs
 * before it taps.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { rawAnswer, refuse, type BackendCall } from '@backend/index'
import { loginOut } from '@/api/account'
import { restartAt } from '@/kit/pages/stack'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { back, button, message, tap } from '@/testing/phone'

const app = useApp()
const account = page.getByPlaceholder('请输入您的帐号')
const password = page.getByPlaceholder('请输入您的密码')

async function signInAs(name: string) {
  await account.fill(name)
  await password.fill('Factory-2026!')
  await tap('登录')
}

test('the first start leads through policy and guide to the sign-in and on to the workbench; the next one goes straight there', async () => {
  await app.open('/pages/launch/index', null)
  await tap('同意并继续')
  await tap('第 2 页')
  await tap('立即体验')
  await tap('登录')
  await message('请输入您的帐号')
  // The empty form is refused before anything is sent, and the pages before it have sent nothing
  // either.
  expect(app.backend.calls).toEqual([])

  await page.getByLabelText('记住密码').click()
  await signInAs('standard')
  await expect.element(button(/库存移动/)).toBeVisible()
  // The password was to be remembered, yet it must not appear anywhere in localStorage.
  expect(JSON.stringify(localStorage)).not.toContain('Factory-2026!')

  await app.open('/pages/launch/index', null)
  await expect.element(button(/库存移动/)).toBeVisible()
  // Without a token the launch page leads to the sign-in, where the remembered account is already
  // filled in.
  storage.remove('token')
  await app.open('/pages/launch/index', null)
  await expect.element(account).toHaveValue('standard')
})

// Each row breaks one call of the sign-in, while the other calls keep their usual replies.
test.each<[ending: string, answer: unknown, message: string]>([
  ['sso/v1/tickets', refuse(400, '帐号或密码错误'), '帐号或密码错误'],
  ['sso/v1/tickets/{ticket}', null, '登录失败，请稍后重试'],
  ['api/oauth/Login', rawAnswer(502, 'text/html', '<h1>Bad gateway</h1>'), '没有收到服务的回复'],
  ['upc/queryUserInfo', null, '获取用户信息失败，请重新登录。'],
  ['upc/queryAppMenu', refuse(401, '票据无效'), '票据无效'],
])('a sign-in that fails at %s leaves nothing stored and keeps what was typed', async (ending, answer, errorText) => {
  await app.open('/pages/login/index', null)
  app.backend.reply(ending, answer)
  await signInAs('standard')
  await message(errorText)
  // The key is also passed as the message, so a failure names the entry that was left behind.
  for (const key of ['token', 'userInfo', 'tgt-flag', 'st-flag', 'authBtns']) expect(storage.get(key), key).toBeUndefined()
  await expect.element(button('登录')).toBeEnabled()
  await expect.element(account).toHaveValue('standard')
  await expect.element(password).toHaveValue('Factory-2026!')
})

test('when the session ends, the same user goes on where they were and another one starts afresh', async () => {
  const name = page.getByPlaceholder('请输入').first()
  // The id may be a number, which is a text in an address.
  const usersByCode: Record<string, object> = {
    standard: { id: 7, account: 'standard', realName: '陈立群' },
    arvelin: { id: 8, account: 'arvelin', realName: '林晓梅' },
  }
  // The reply depends on the userCode that was sent, so the second name really signs in as a user
  // with another id.
  app.backend.reply('upc/queryUserInfo', ({ body }: BackendCall) => usersByCode[(body as { userCode: string }).userCode])
  for (const nextUser of ['standard', 'arvelin']) {
    await app.open('/pages/kzrhome/person/edit')
    await name.fill('陈立')
    // The refusal with 401 ends the session in the middle of saving, while the form holds a
    // changed name.
    app.backend.reply('upc/modifyUserInfo', refuse(401, '票据无效'))
    await tap('保存')
    await expect.element(button('登录')).toBeVisible()
    // The back key does not close the sign-in.
    await back()
    await signInAs(nextUser)
    if (nextUser === 'standard') await expect.element(name).toHaveValue('陈立')
    else await message('林晓梅')
  }
})

test('a late refusal of a call from the old session does not end the new session', async () => {
  const workbench = '/pages/kzrhome/workbench/index'
  await app.open(workbench)
  // Ends the old session with its ticket, before the app makes the call whose answer is to come
  // late.
  await loginOut(storage.get<string>('tgt-flag')!)
  // The answer stays held until the new sign-in has reached the workbench; released sooner, it
  // would not be late.
  const releaseAnswer = app.hold('upc/queryHyperlinksList')
  await restartAt(workbench)
  await signInAs('standard')
  await expect.poll(() => location.hash).toBe(`#${workbench}`)
  releaseAnswer()
  // The late refusal shows up as a failed load that can be repeated, not as another sign-in.
  await tap('重试')
  await expect.element(button(/库存移动/)).toBeVisible()
})
