import type { Page } from 'playwright'
import { field, touch } from './phone.ts'

// The words of the walks through sales.

export const tab = (page: Page, name: RegExp) => touch(page.getByRole('tab', { name }))
export const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text }).first()

/** The number of the newest document in a list. After one was written, the list has it on top, and not the one that was `known`. */
export async function newestNumber(page: Page, known?: string) {
  const newest = page
    .getByRole('article')
    .first()
    .filter({ hasText: /[A-Z]{2}\d+/, hasNotText: known })
  return (await newest.textContent())!.match(/[A-Z]{2}\d+/)![0]
}

/** What is sent there once the user has done something. */
export async function sentTo(page: Page, ending: RegExp, act: () => Promise<unknown>) {
  const request = page.waitForRequest(sent => sent.method() !== 'GET' && ending.test(sent.url()))
  await act()
  return (await request).postDataJSON()
}

export async function chooseCustomer(page: Page, name: RegExp) {
  await touch(field(page, '客户'))
  await touch(page.getByRole('radio', { name }))
}
