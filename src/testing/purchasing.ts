import { page, userEvent } from 'vitest/browser'
import type { PurchaseArrival } from '@/business/purchasing/records'
import type { TestApp } from './app'
import { colleague } from './warehouse'

const folder = '/pages/_arvelin/kzrcmc'

/** The words of the tests about purchasing, in an edition that has it as most do. */
export const usePurchasing = (app: TestApp) => ({
  open: (screen: string) => app.open(`${folder}/${screen}`, 'arvelin'),
  /** The arrivals as they are stored, the newest first. The user is signed in. */
  async arrivals() {
    const { list } = (await colleague(app, 'purchaseArrival/getList', { currentPage: 1, pageSize: 50 })) as {
      list: PurchaseArrival[]
    }
    return list
  },
  /** A row by its order and what it holds. */
  line: (text: string, at = 0) => page.getByRole('checkbox', { name: text }).nth(at),
})

/** Narrows the lines of orders to those with a text. */
export async function searchLines(text: string) {
  await page.getByPlaceholder('采购单号/物料').fill(text)
  await userEvent.keyboard('{Enter}')
}
