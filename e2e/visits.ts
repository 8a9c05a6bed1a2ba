import type { Page } from 'playwright'
import { accounts } from '../backend/accounts.ts'
import { writeAddress } from '../src/kit/pages/address.ts'
import { givenFields } from '../src/testing/givenFields.ts'

export type Account = (typeof accounts)[number]['account']

/** Signs in as somebody who has used the app before. */
export async function signIn(page: Page, account: Account = 'standard') {
  await page.evaluate(() => localStorage.setItem('launchFlag', 'true'))
  await page.reload()
  await page.getByPlaceholder('请输入您的帐号').fill(account)
  await page.getByPlaceholder('请输入您的密码').fill(accounts.find(known => known.account === account)!.password)
  await page.getByRole('button', { name: '登录' }).tap()
  await page.getByText('待审批').or(page.getByText('业务')).first().waitFor()
}

/**
 * Opens screens by their addresses, each with the record that the page before would hand over. Answers with the screen, which may
 * still be waiting for what it shows.
 */
export async function useVisits(page: Page, server: string) {
  const ticket = await page.evaluate(() => JSON.parse(localStorage.getItem('st-flag')!) as string)
  const given = givenFields(async (ending, question) => {
    const answer = await page.request.post(`${server}backend/api/${ending}`, { headers: { ticket }, data: question })
    const { data, result } = await answer.json()
    return data ?? result
  })
  // Where a receipt is sent on, it waits in the store.
  const order = (await given('/work-procedure/detail')).item
  await page.evaluate(sentOn => localStorage.setItem('CSTO_CONTINUE', JSON.stringify(sentOn)), order)

  return async (address: string) => {
    // An address typed by hand starts the app anew.
    await page.evaluate(typed => void (location.hash = typed), writeAddress(address, await given(address)))
    return page.locator(`.page[data-page="${address}"]`)
  }
}
