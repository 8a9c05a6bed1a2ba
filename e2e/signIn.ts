/*
 * Logs in through the form with an account from the backend's list, and returns once the start
 * screen shows.
 */
import type { Page } from 'playwright'
import { accounts } from '../backend/accounts.ts'

export type Account = (typeof accounts)[number]['account']

/** Signs in without the launch screens. */
export async function signIn(page: Page, account: Account = 'standard') {
  await page.evaluate(() => localStorage.setItem('launchFlag', 'true'))
  // The page loads again so that the app starts with the flag set.
  await page.reload()
  await page.getByPlaceholder('请输入您的帐号').fill(account)
  await page.getByPlaceholder('请输入您的密码').fill(accounts.find(entry => entry.account === account)!.password)
  await page.getByRole('button', { name: '登录' }).tap()
  await page.getByText('待审批').or(page.getByText('业务')).first().waitFor()
}
