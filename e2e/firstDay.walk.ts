import { expect, inject, test } from 'vitest'
import { usePhone } from './phone.ts'

const phone = usePhone()

test('a newcomer gets from the first start to a decided approval, and the app starts without a network', async () => {
  const page = await phone.open()
  await page.getByRole('button', { name: '同意并继续' }).tap()
  await page.getByRole('button', { name: '跳过' }).tap()
  await page.getByPlaceholder('请输入您的帐号').fill('standard')
  await page.getByPlaceholder('请输入您的密码').fill('Factory-2026!')
  await page.getByRole('button', { name: '登录' }).tap()

  await page.getByRole('tab', { name: '审批' }).tap()
  await page.getByRole('button', { name: '待审批' }).tap()
  const cards = page.locator('.page:visible .record-card')
  await cards.first().waitFor()
  const before = await cards.count()
  await cards.first().tap()
  await page.getByRole('button', { name: '通过' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await page.getByText('操作成功').waitFor()
  await page.getByRole('heading', { name: '审批中心' }).waitFor()
  await expect.poll(() => cards.count(), { timeout: 10_000 }).toBe(before - 1)
  await page.goBack()
  await page.locator('.tab-bar').getByText('我的').tap()
  await page.getByText('陈立群').locator('visible=true').waitFor()

  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.context().setOffline(true)
  await page.goto('about:blank')
  await page.goto(inject('address'))
  await page.getByText('网络连接失败，请检查网络').waitFor()
  await page.locator('.tab-bar').getByText('我的').tap()
  await page.getByRole('button', { name: '退出登录' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await page.getByPlaceholder('请输入您的帐号').waitFor()
  // What the browser says of calls without a network.
  phone.faults.splice(0)
})
