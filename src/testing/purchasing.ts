import { page, userEvent } from 'vitest/browser'
import type { PurchaseArrival } from '@/business/purchasing/records'
import type { TestApp } from './app'
import { callAsColleague } from './warehouse'

const folder = '/pages/_arvelin/kzrcmc'

/** Steps that the tests of purchasing share, in an edition without special rules. */
export const usePurchasing = (app: TestApp) => ({
  open: (screen: string) => app.open(`${folder}/${screen}`, 'arvelin'),
  /** The stored arrivals, the newest first. A user must be signed in. */
  async arrivals() {
    const { list } = (await callAsColleague(app, 'purchaseArrival/getList', { currentPage: 1, pageSize: 50 })) as {
      list: PurchaseArrival[]
    }
    return list
  },
  /** A row by its order number or content. */
  line: (text: string, at = 0) => page.getByRole('checkbox', { name: text }).nth(at),
})

/** Searches the order lines for a text. */
export async function searchLines(text: string) {
  await page.getByPlaceholder('采购单号/物料').fill(text)
  await userEvent.keyboard('{Enter}')
}
