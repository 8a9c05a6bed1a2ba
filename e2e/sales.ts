import type { Page } from 'playwright'
import { field, touch } from './phone.ts'

// Helpers for the walks through sales.

export const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text }).first()

/** Number of the newest document in a list. After saving another one, waits until `previousNumber` is no longer on top. */
export async function newestNumber(page: Page, previousNumber?: string) {
  const newest = page
    .getByRole('article')
    .first()
    .filter({ hasText: /[A-Z]{2}\d+/, hasNotText: previousNumber })
  return (await newest.textContent())!.match(/[A-Z]{2}\d+/)![0]
}

export async function chooseCustomer(page: Page, name: RegExp) {
  await touch(field(page, '客户'))
  await touch(page.getByRole('radio', { name }))
}
