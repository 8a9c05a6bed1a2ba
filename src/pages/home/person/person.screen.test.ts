/*
 * Runs the personal centre, the profile, the picture, the password and signing out against the
 * embedded backend. The tests follow what the user sees, then compare the requests sent and the
 * data kept on the device. Where earlier requests would blur the result, the record of calls is
 * emptied first.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { lostAnswer, refuse } from '@backend/index'
import { avatarUrl } from '@/api/avatar'
import { passwordDigest } from '@/api/digest'
import { user } from '@/api/user'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { back, button, message, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const centre = '/pages/kzrhome/person/index'
const save = () => tap('保存')

test('a changed profile shows in the personal centre when the page is back', async () => {
  await app.open(centre)
  await message('仓储部')
  await page.getByText('编辑资料').click()
  const name = page.getByLabelText('姓名')
  await expect.element(name).toHaveValue('陈立群')

  await name.clear()
  await save()
  await message('请输入姓名')
  // The missing name is caught on the page, so no request goes out.
  expect(app.backend.sent('/upc/modifyUserInfo')).toEqual([])

  const longName = '陈'.repeat(20)
  await name.fill(longName)
  ;(name.element() as HTMLInputElement).select()
  // Inserts 21 characters over the selected text, as typing or pasting would, so that the limit of
  // the field takes effect.
  document.execCommand('insertText', false, `力${longName}`)
  // Of the 21 characters the first 20 remain: 力 and 19 times 陈.
  await expect.element(name).toHaveValue(`力${longName.slice(1)}`)

  await name.fill('陈力群')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  // Cancelling keeps the page open with the new name, which the save below still sends.
  await tap('取消')
  const clipboardData = new DataTransfer()
  clipboardData.setData('text/plain', '+86 139 1111 2222')
  const phone = page.getByLabelText('手机号').element()
  // The country code and the spaces must go before the number is entered: +86 139 1111 2222
  // becomes 13911112222.
  phone.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  // The user may have changed the address on a computer meanwhile.
  await callAsColleague(app, 'upc/modifyUserInfo', { userId: 'user-standard', postalAddress: '工业园二路 3 号' })
  // Empties the record in place, so that only requests made from here on are compared.
  app.backend.calls.splice(0)
  await save()
  // The first save finds that the stored profile has changed and stops for the user to check. The
  // second one stores it.
  await message('内容刚刚更新，请核对后再提交')
  await save()
  await message('保存成功')
  // One request in total, so the first save stored nothing. It combines the name and phone typed
  // here with the colleague's address, which would be lost if the page sent the values it had
  // loaded first.
  expect(app.backend.sent('/upc/modifyUserInfo')).toEqual([
    {
      userId: 'user-standard',
      realName: '陈力群',
      mobilePhone: '13911112222',
      email: 'standard@example.com',
      gender: '1',
      certificatesNumber: '',
      postalAddress: '工业园二路 3 号',
    },
  ])
  await message('个人中心')
  await message('陈力群')
  await message('13911112222')
})

test('a stored text that exceeds the input limit is not cut off', async () => {
  // Set through the service, since the input fields would not accept texts of this length.
  const longTexts = { mobilePhone: '0755-88886666', email: 'liming@guangdong-precision-machinery.com' }
  await app.open(centre)
  await callAsColleague(app, 'upc/modifyUserInfo', { userId: 'user-standard', ...longTexts })
  app.backend.calls.splice(0)
  await page.getByText('编辑资料').click()
  const email = page.getByLabelText('邮箱号')
  await expect.element(email).toHaveValue(longTexts.email)
  // Nothing was typed, so the page closes without a question.
  await back()
  await message('个人中心')
  await page.getByText('编辑资料').click()
  await email.click()
  // Deleting one character leaves the text still above the limit. The edit must not shorten it any
  // further.
  await userEvent.keyboard('{End}{Backspace}')
  await save()
  await message('保存成功')
  // The phone number was not touched and must be sent back whole.
  expect(app.backend.sent('/upc/modifyUserInfo')).toMatchObject([{ ...longTexts, email: longTexts.email.slice(0, -1) }])
})

test('a new picture is uploaded and stored by its file name', async () => {
  await app.open(centre)
  const picture = new File([new Uint8Array([137, 80, 78, 71])], 'me.png', { type: 'image/png' })
  const choose = () => page.getByLabelText('更换头像').upload(picture)

  app.backend.reply('/portal/web/uploadFile', refuse(500, '磁盘已满'))
  await choose()
  await message('操作失败，请重试')
  // Without an uploaded file there is no name to store, so the profile keeps its old picture.
  expect(app.backend.sent('/upc/modifyAvatar')).toEqual([])

  app.backend.reply('/portal/web/uploadFile', { fileName: 'a b.png' })
  await choose()
  await message('操作成功')
  // Both attempts are on record, the refused one and this one.
  expect(app.backend.sent('/portal/web/uploadFile')).toEqual([expect.objectContaining({ path: 'useravatar' }), expect.anything()])
  expect(app.backend.sent('/upc/modifyAvatar')).toEqual([{ name: 'a b.png', userId: 'user-standard' }])
  // The embedded backend has no pictures: the page soon shows the default one, so only the address is checked.
  expect(avatarUrl(user.userInfo.value)).toMatch(/\/portal\/web\/downloadFile\?fileName=a%20b\.png$/)
  // The copy on the device holds the plain file name. Only the address encodes the space as %20.
  expect(storage.get('userInfo')).toMatchObject({ headIcon: 'a b.png' })

  // An expired session during an upload must lead to the sign-in page, as it does for other
  // requests.
  app.backend.reply('/portal/web/uploadFile', refuse(401, '票据无效'))
  await choose()
  await message('登录已过期，请重新登录')
  await expect.poll(() => location.hash).toMatch(/^#\/pages\/login\/index/)
})

test('a new password ends the session', async () => {
  await app.open('/pages/kzrhome/person/password')
  // The match must be exact, because the label 重复新密码 contains 新密码.
  const [oldPassword, newPassword, repeatedPassword] = ['原密码', '新密码', '重复新密码'].map(label =>
    page.getByLabelText(label, { exact: true }),
  )
  await save()
  // Saving the empty form shows the messages of all three fields at once.
  for (const text of ['请输入原密码', '请输入新密码', '请再次输入新密码']) await message(text)

  await oldPassword.fill('wrong')
  await newPassword.fill('Machine-2026!')
  await repeatedPassword.fill('Machine-2026?')
  // Leaving the field is enough to show the mismatch, without saving.
  await userEvent.tab()
  await message('两次输入密码不一致!')
  await repeatedPassword.fill('Machine-2026!')
  await save()
  await message('原密码错误')
  // A refusal by the service must not empty the form, so only the old password has to be typed
  // again.
  await expect.element(newPassword).toHaveValue('Machine-2026!')

  await oldPassword.fill('Factory-2026!')
  await save()
  await message('密码修改成功,请重新登录。')
  // The second request is the accepted one; the first carried the wrong old password. Passwords
  // are sent as digests, not as typed.
  expect(app.backend.sent('/upc/modifyUserPwd')[1]).toEqual({
    oldPassword: passwordDigest('Factory-2026!'),
    password: passwordDigest('Machine-2026!'),
    userId: 'user-standard',
  })
  expect(storage.get('token')).toBeUndefined()
  await expect.poll(() => location.hash).toBe('#/pages/login/index')
})

test('signing out asks first, and clears the device before the service answers', async () => {
  await app.open(centre)
  // Unfinished work of this user, which must not be left for the next one.
  storage.set('CSTO_CONTINUE', { id: 'outsourcing-9' })
  // Written past the app's own storage. Signing out may remove only the app's data, so this entry
  // must survive.
  localStorage.setItem('of another system', '1')
  // Read now, because signing out removes it from the device, and the checks below need it for the
  // address.
  const ticket = storage.get<string>('tgt-flag')!
  app.backend.reply('sso/v1/tickets/{ticket}', lostAnswer)
  // Holds back the request with this ticket, which leaves time to inspect the device before the
  // service answers.
  const releaseAnswer = app.hold(ticket)
  const signOutButton = button('退出登录')
  await signOutButton.click()
  await message('确定退出当前账号吗？')
  await tap('取消')
  await expect.element(page.getByText('确定退出当前账号吗？')).not.toBeInTheDocument()
  expect(storage.get('token')).toBeTruthy()

  await signOutButton.click()
  await tap('确定')
  await expect.poll(() => location.hash).toBe('#/pages/login/index')
  const remainingKeys = ['authBtns', 'dversion', 'launchFlag', 'of another system']
  // Filtering the names shows in a failure which key has gone.
  expect(remainingKeys.filter(key => localStorage.getItem(key))).toEqual(remainingKeys)
  for (const key of ['token', 'userInfo', 'st-flag', 'tgt-flag', 'CSTO_CONTINUE']) expect(storage.get(key), key).toBeUndefined()
  // The request is still held and not yet on record, so the device was cleared without waiting for
  // it.
  expect(app.backend.calls.map(({ method, path }) => `${method} ${path}`)).not.toContain(`DELETE /sso/v1/tickets/${ticket}`)
  releaseAnswer()
  // The answer is lost, which the user is told, but the sign-out on the device stands.
  await message('网络连接失败，请检查网络')
  expect(app.backend.calls.map(({ method, path }) => `${method} ${path}`)).toContain(`DELETE /sso/v1/tickets/${ticket}`)
})
