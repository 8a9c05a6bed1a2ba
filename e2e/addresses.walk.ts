import { expect, test } from 'vitest'
import { addresses } from '../src/addresses.ts'
import { usePhone } from './phone.ts'
import { useVisits } from './visits.ts'

const phone = usePhone()

test('every component of the built app shows what it is given, and none of them raises an error', async () => {
  const visit = await useVisits(await phone.signIn(), phone.home())

  const missing: string[] = []
  // Whoever has used the app is led on from the launch screens.
  for (const address of (await addresses(true)).filter(known => !known.startsWith('/pages/launch/'))) {
    const shown = await visit(address)
    // A board shows its frame at once, and in it a sign for each part that is on its way.
    const textWhenLoaded = async () => ((await shown.getByLabel('加载中').count()) ? '' : shown.innerText())
    await expect.poll(textWhenLoaded, { interval: 20 }).not.toMatch(/^$|加载中/)
    const [fault] = /暂无数据|暂无此页面|页面出错了|页面加载失败/.exec(await shown.innerText()) ?? []
    if (fault) missing.push(`${address}: ${fault}`)
  }
  expect(missing).toEqual([])
})
