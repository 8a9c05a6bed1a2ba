import { expect } from 'vitest'
import { page } from 'vitest/browser'
import type { TestApp } from './app'
import { field, message, tap } from './phone'
import type { Account } from './signInAs'

// What the tests of several stock screens do first.

/** Opens a purchase of screws, bearings and motors that waits to be put away. */
export async function openReceipt(app: TestApp, folder = 'kzrim', account: Account = 'standard') {
  await app.open(`/pages/${folder}/purchase/index`, account)
  await page.getByText('宁波紧固件有限公司').click()
  await expect.element(field('本次入库数量', 1)).toBeVisible()
}

/** Opens a sale of 30 stands and 3 cabinets. The cabinets, M-3001, lie in batches: 4 of P26120017, 5 of P26120018. */
export async function openDelivery(app: TestApp, folder = 'kzrim', account: Account = 'standard') {
  await app.open(`/pages/${folder}/shipment/index`, account)
  await page.getByText('XS26121022').click()
  await message('变频控制柜')
}

/** Takes the first document that waits for the scanned material, without waiting for its lines. */
export async function takeDocument() {
  await field('单据类型').click()
  await tap('确定')
  await tap('确定')
}

export const label = (record: object) => JSON.stringify(record)
