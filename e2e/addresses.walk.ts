import { expect, test } from 'vitest'
import { addresses } from '../src/addresses.ts'
import { usePhone } from './phone.ts'
import { useVisits } from './visits.ts'

const phone = usePhone()

test('every component of the built app shows its data without an error', async () => {
  const visit = await useVisits(await phone.signIn(), phone.home())

  const missing: string[] = []
  // The launch screens redirect users who have already opened the app.
  for (const address of (await addresses(true)).filter(path => !path.startsWith('/pages/launch/'))) {
    const screen = await visit(address)
    // A board is shown at once, with a loading indicator for each part that is not loaded yet.
    const textWhenLoaded = async () => ((await screen.getByLabel('加载中').count()) ? '' : screen.innerText())
    await expect.poll(textWhenLoaded, { interval: 20 }).not.toMatch(/^$|加载中/)
    const [fault] = /暂无数据|暂无此页面|页面出错了|页面加载失败/.exec(await screen.innerText()) ?? []
    if (fault) missing.push(`${address}: ${fault}`)
  }
  expect(missing).toEqual([])
})
