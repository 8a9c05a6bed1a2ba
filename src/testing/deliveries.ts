import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { TestApp } from './app'
import { choice, field, tap } from './phone'
import { orderTab } from './sales'

/** Folder of the delivery screens of each edition. */
const folders = {
  vantrel: 'vantrel/kzriom',
  lumbrisk: 'lumbrisk/kzriom',
  quondel: '_quondel/kzrmom',
  bremoth: '_bremoth/kzrmom',
} as const
type Edition = keyof typeof folders
type RequestBody = Record<string, unknown>

/** Steps that the tests of sales deliveries share. */
export function useDeliveries(app: TestApp) {
  const openList = (edition: Edition) => app.open(`/pages/${folders[edition]}/order-deliver/index`, edition)
  return {
    sent: (ending: string) => app.backend.sent(`DeliverOrder/${ending}`) as RequestBody[],
    openList,
    async openDelivery(edition: Edition, number: string) {
      await openList(edition)
      await page.getByText(number).click()
      await expect.element(orderTab(/销售产品/)).toBeVisible()
    },
    /**
     * Begins a new delivery for a customer, due in the next days. `source`: the button for its source, where the list asks for it.
     */
    async writeDelivery(edition: Edition, customer: RegExp, source?: string) {
      await openList(edition)
      await tap('新增')
      for (const buttonName of source ? [source, '确定'] : []) await tap(buttonName)
      await field('客户名称').click()
      await page.getByRole('radio', { name: customer }).click()
      await field('需求发货日期').click()
      await tap('确定')
      await orderTab(/销售产品/).click()
    },
  }
}

/** Adds lines of orders or products to the delivery. */
export async function deliver(...lines: (string | RegExp)[]) {
  await tap('添加产品')
  for (const line of lines) await choice(line).click()
  await tap(/^确认/)
}
