/*
 * A fresh phone is taken through the launch screens and the login to an approval, which is
 * decided, and is then started again without a network. The application's number, read from its
 * card, identifies it on the later pages and in the list. The offline part comes last, since
 * signing in and approving need the service.
 */
import { expect, test } from 'vitest'
import { button, message, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a new user decides an approval after the first start, and the app also starts offline', async () => {
  const page = await phone.open()
  await tap(page, '同意并继续')
  await tap(page, '跳过')
  await page.getByPlaceholder('请输入您的帐号').fill('standard')
  await page.getByPlaceholder('请输入您的密码').fill('Factory-2026!')
  await tap(page, '登录')

  // Used twice, because going back after the reload leaves the list, and it has to be opened
  // again.
  const openPendingList = async () => {
    await tab(page, '审批')
    await tap(page, /待审批/)
  }
  await openPendingList()
  const card = page.locator('.page:visible .record-card', { hasText: '物料领用申请' }).first()
  await card.waitFor()
  // Not `innerText`, which is empty until the browser has drawn the row.
  const number = /SQ\d+/.exec((await card.textContent())!)![0]
  await touch(card)
  await button(page, '通过').waitFor()
  // Opened by a link, the application can be read, but only decided by users who opened it within the app.
  const link = await page.context().newPage()
  await link.goto(page.url())
  await message(link, number)
  // `count` does not wait, so the number is awaited first. On a page still empty, 0 would prove
  // nothing.
  expect(await button(link, '通过').count()).toBe(0)
  await link.close()
  // A reload keeps the right to decide, unlike the new tab above.
  await page.reload()
  await button(page, '通过').waitFor()
  await page.goBack()
  await openPendingList()
  await touch(page.locator('.page:visible .record-card', { hasText: number }))
  await tap(page, '通过')
  await tap(page, '确定')
  await message(page, '操作成功')
  await page.getByRole('heading', { name: '审批中心' }).waitFor()
  // The application has to leave the pending list once it is approved.
  await page.getByText(number).waitFor({ state: 'hidden' })
  await page.goBack()
  await touch(page.locator('.tab-bar').getByText('我的'))
  await page.getByText('陈立群').locator('visible=true').waitFor()

  // `ready` resolves when the page has an active service worker. Going offline earlier could leave
  // nothing to serve the next start.
  await page.evaluate(() => navigator.serviceWorker.ready)
  await phone.goOffline(page)
  // Leaving the app first makes the next `goto` load its document anew instead of moving within
  // the running app.
  await page.goto('about:blank')
  await page.goto(phone.home())
  await message(page, '网络连接失败，请检查网络')
  await touch(page.locator('.tab-bar').getByText('我的'))
  await tap(page, '退出登录')
  await tap(page, '确定')
  await page.getByPlaceholder('请输入您的帐号').waitFor()
})
