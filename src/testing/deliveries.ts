import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { TestApp } from './app'
import { choice, field, tap } from './phone'
import { orderTab } from './sales'

/** Where the deliveries of an edition stand. */
const folders = {
  vantrel: 'vantrel/kzriom',
  lumbrisk: 'lumbrisk/kzriom',
  quondel: '_quondel/kzrmom',
  bremoth: '_bremoth/kzrmom',
} as const
type Edition = keyof typeof folders
type Sent = Record<string, unknown>

/** The words of the tests about sales deliveries. */
export function useDeliveries(app: TestApp) {
  const openList = (edition: Edition) => app.open(`/pages/${folders[edition]}/order-deliver/index`, edition)
  return {
    sent: (ending: string) => app.backend.sent(`DeliverOrder/${ending}`) as Sent[],
    openList,
    async openDelivery(edition: Edition, number: string) {
      await openList(edition)
      await page.getByText(number).click()
      await expect.element(orderTab(/销售产品/)).toBeVisible()
    },
    /** A new one for a customer, who wants it in the next days. `way`: where the list asks from what it is delivered. */
    async writeDelivery(edition: Edition, customer: RegExp, way?: string) {
      await openList(edition)
      await tap('新增')
      for (const asked of way ? [way, '确定'] : []) await tap(asked)
      await field('客户名称').click()
      await page.getByRole('radio', { name: customer }).click()
      await field('需求发货日期').click()
      await tap('确定')
      await orderTab(/销售产品/).click()
    },
  }
}

/** From the page on which lines of orders or products are chosen. */
export async function deliver(...lines: (string | RegExp)[]) {
  await tap('添加产品')
  for (const line of lines) await choice(line).click()
  await tap(/^确认/)
}
