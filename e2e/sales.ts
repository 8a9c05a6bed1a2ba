import type { Page } from 'playwright'
import { field, touch } from './phone.ts'

// The words of the walks through sales.

export const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text }).first()

/** The number of the newest document in a list. After one was written, the list has it on top, and not the one that was `known`. */
export async function newestNumber(page: Page, known?: string) {
  const newest = page
    .getByRole('article')
    .first()
    .filter({ hasText: /[A-Z]{2}\d+/, hasNotText: known })
  return (await newest.textContent())!.match(/[A-Z]{2}\d+/)![0]
}

export async function chooseCustomer(page: Page, name: RegExp) {
  await touch(field(page, '客户'))
  await touch(page.getByRole('radio', { name }))
}
