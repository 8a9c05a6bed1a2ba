import { expect } from 'vitest'
import { page } from 'vitest/browser'
import { storage } from '@/kit/storage'
import { answerFor, type TestApp } from './app'
import { field, message, panel, tap } from './phone'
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

/** What somebody else does meanwhile. */
export async function colleague(app: TestApp, ending: string, body: object): Promise<unknown> {
  const headers = { ticket: storage.get<string>('st-flag')! }
  const answer = await app.backend.handle({ method: 'POST', path: `/gw/${ending}`, query: {}, headers, body })
  const { code, data } = JSON.parse(String(answer.body))
  expect(code).toBe(200)
  return data
}

/** Something happens as soon as the next call that ends so has taken effect. */
export function onceTaken(app: TestApp, ending: string, then: () => unknown) {
  const end = answerFor(app, ending, async ask => {
    const answer = await ask()
    end()
    then()
    return answer
  })
}

/** Each answer to the calls that end so has its lines in another order and a time of its own, though nobody has changed anything. */
export function answerAnew(app: TestApp, ending: string) {
  let answered = 0
  function anew(value: unknown): unknown {
    if (Array.isArray(value)) return (answered % 2 ? [...value].reverse() : value).map(anew)
    if (typeof value !== 'object' || value === null) return value
    const fields = Object.entries(value).map(([name, entry]) => [name, anew(entry)])
    return { ...Object.fromEntries(fields), updateTime: answered }
  }
  answerFor(app, ending, async ask => {
    const answer = await ask()
    if (typeof answer.body !== 'string') return answer
    answered += 1
    return { ...answer, body: JSON.stringify(anew(JSON.parse(answer.body))) }
  })
}

/** What a colleague gets who opens the same record as the user. */
export async function sameRecord(app: TestApp, ending: string) {
  // The services of an edition have a way of their own to it.
  const asked = () => app.backend.sent(ending.split('/').pop()!)
  await expect.poll(asked).not.toHaveLength(0)
  return colleague(app, ending, asked()[0] as object)
}

/** Opens a document of the newer warehouse as somebody who has not said yet where he works. */
export async function openInWarehouse(
  app: TestApp,
  list: string,
  document: string,
  warehouse = '原料仓',
  account: 'vantrel' | 'lumbrisk' = 'vantrel',
) {
  await app.open(`/pages/${account}/kzriim/${list}/index`, account)
  await page.getByText(document).first().click()
  await chooseWarehouse(warehouse)
}

/** Picks one of the first factory. */
export async function chooseWarehouse(name: string) {
  await panel('选择工厂/仓库').getByRole('button', { name: '第一工厂' }).click()
  await panel('选择工厂/仓库').getByRole('button', { name }).click()
}
