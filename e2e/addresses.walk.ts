import { execFileSync } from 'node:child_process'
import { expect, inject, test } from 'vitest'
import { writeAddress } from '../src/kit/pages/address.ts'
import { givenFields } from '../src/testing/givenFields.ts'
import { usePhone } from './phone.ts'

const phone = usePhone()

test('every component of the built app shows what it is given, and none of them raises an error', async () => {
  const command = ['scripts/addresses.mjs', '--one-each']
  const addresses = execFileSync('node', command, { cwd: `${import.meta.dirname}/..`, encoding: 'utf8' })
    .trim()
    .split('\n')
  const page = await phone.signIn()
  const ticket = await page.evaluate(() => JSON.parse(localStorage.getItem('st-flag')!) as string)
  const given = givenFields(async (ending, question) => {
    const answer = await page.request.post(`${inject('address')}backend/api/${ending}`, { headers: { ticket }, data: question })
    const { data, result } = await answer.json()
    return data ?? result
  })
  const order = (await given('/work-procedure/detail')).item
  await page.evaluate(sentOn => localStorage.setItem('CSTO_CONTINUE', JSON.stringify(sentOn)), order)

  const missing: string[] = []
  // Whoever has used the app is led on from the launch screens.
  for (const address of addresses.filter(known => !known.startsWith('/pages/launch/'))) {
    // An address typed by hand starts the app anew.
    await page.evaluate(typed => void (location.hash = typed), writeAddress(address, await given(address)))
    const shown = page.locator(`.page[data-page="${address}"]`)
    // A board shows its frame at once, and in it a sign for each part that is on its way.
    const textWhenLoaded = async () => ((await shown.getByLabel('加载中').count()) ? '' : shown.innerText())
    await expect.poll(textWhenLoaded, { interval: 20 }).not.toMatch(/^$|加载中/)
    const [fault] = /暂无数据|暂无此页面|页面出错了|页面加载失败/.exec(await shown.innerText()) ?? []
    if (fault) missing.push(`${address}: ${fault}`)
  }
  expect(missing).toEqual([])
}, 240_000)
