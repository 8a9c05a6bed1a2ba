import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { TestApp } from './app'
import { button, field, tap } from './phone'

/** Folder of the order screens of each edition. */
const lists = {
  arvelin: '_arvelin/kzrcom/order-list',
  vantrel: 'vantrel/kzriom/order-list',
  lumbrisk: 'lumbrisk/kzriom/order-list',
  quondel: '_quondel/kzrmom/order-list',
  kelvarn: '_kelvarn/kzrom/salesOrders',
} as const
type Edition = keyof typeof lists
type RequestBody = Record<string, unknown>

export const orderTab = (name: RegExp) => page.getByRole('tab', { name })
/** The id of the order that is open. */
export const shownOrder = () => new URLSearchParams(location.hash.split('?')[1]).get('id')!

/** Steps that the tests of sales orders share. */
export const useSales = (app: TestApp) => ({
  sent: (ending: string) => app.backend.sent(`Order/${ending}`) as RequestBody[],
  /** Request bodies of all changes to stored orders. */
  saved: () => app.backend.calls.filter(({ method }) => method === 'PUT').map(({ body }) => body as RequestBody),
  async openOrder(edition: Edition, omOrder: string) {
    await app.open(`/pages/${lists[edition]}/index`, edition)
    await page.getByText(omOrder).click()
    await expect.element(button(/合计/)).toBeVisible()
  },
  async writeOrder(edition: Edition) {
    await app.open(`/pages/${lists[edition]}/index`, edition)
    await tap('新增')
  },
})

export async function chooseCustomer(name: RegExp) {
  await field('客户').click()
  await page.getByRole('radio', { name }).click()
}

/** Adds three pieces of a product to the order. */
export async function addProduct(code: string) {
  await tap('添加产品')
  await page.getByText(code, { exact: true }).click()
  await field(/数量/).first().fill('3')
  await tap('确定')
  await tap('选好了')
}
