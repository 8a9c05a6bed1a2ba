import { expect } from 'vitest'
import { page } from 'vitest/browser'
import { storage } from '@/kit/storage'
import { answerFor, type TestApp } from './app'
import { field, message, panel, tap } from './phone'
import type { Account } from './signInAs'

// Steps that the tests of several stock screens share.

/** Opens a purchase of screws, bearings and motors that has to be put into stock. */
export async function openReceipt(app: TestApp, folder = 'kzrim', account: Account = 'standard') {
  await app.open(`/pages/${folder}/purchase/index`, account)
  await page.getByText('宁波紧固件有限公司').click()
  await expect.element(field('本次入库数量', 1)).toBeVisible()
}

/**
 * Opens a delivery of 30 stands and 3 cabinets. The cabinets, M-3001, are stored in batches: 4 pieces of P26120017, 5 of
 * P26120018.
 */
export async function openDelivery(app: TestApp, folder = 'kzrim', account: Account = 'standard') {
  await app.open(`/pages/${folder}/shipment/index`, account)
  await page.getByText('XS26121022').click()
  await message('变频控制柜')
}

/** Picks the first document for the scanned material, without waiting for its lines. */
export async function takeDocument() {
  await field('单据类型').click()
  await tap('确定')
  await tap('确定')
}

export const label = (record: object) => JSON.stringify(record)

/** Calls a service as a colleague who works at the same time. */
export async function callAsColleague(app: TestApp, ending: string, body: object): Promise<unknown> {
  const headers = { ticket: storage.get<string>('st-flag')! }
  const answer = await app.backend.handle({ method: 'POST', path: `/gw/${ending}`, query: {}, headers, body })
  const { code, data } = JSON.parse(String(answer.body))
  expect(code).toBe(200)
  return data
}

/** Calls `then` as soon as the next call with this ending has taken effect. */
export function afterNextCall(app: TestApp, ending: string, then: () => unknown) {
  const end = answerFor(app, ending, async ask => {
    const answer = await ask()
    end()
    then()
    return answer
  })
}

/** Changes all answers to calls with this ending: lines in another order and a new time, although nobody has changed anything. */
export function reorderAnswers(app: TestApp, ending: string) {
  let answerCount = 0
  function rewritten(value: unknown): unknown {
    if (Array.isArray(value)) return (answerCount % 2 ? [...value].reverse() : value).map(rewritten)
    if (typeof value !== 'object' || value === null) return value
    const fields = Object.entries(value).map(([name, entry]) => [name, rewritten(entry)])
    return { ...Object.fromEntries(fields), updateTime: answerCount }
  }
  answerFor(app, ending, async ask => {
    const answer = await ask()
    if (typeof answer.body !== 'string') return answer
    answerCount += 1
    return { ...answer, body: JSON.stringify(rewritten(JSON.parse(answer.body))) }
  })
}

/** The record as a colleague gets it who opens the same one as the user. */
export async function loadAsColleague(app: TestApp, ending: string) {
  // The services of an edition use a base path of their own.
  const sentBodies = () => app.backend.sent(ending.split('/').pop()!)
  await expect.poll(sentBodies).not.toHaveLength(0)
  return callAsColleague(app, ending, sentBodies()[0] as object)
}

/** Opens a document of the newer warehouse pages, as a user who has not chosen a warehouse yet. */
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

/** Picks a warehouse of the first factory. */
export async function chooseWarehouse(name: string) {
  await panel('选择工厂/仓库').getByRole('button', { name: '第一工厂' }).click()
  await panel('选择工厂/仓库').getByRole('button', { name }).click()
}
