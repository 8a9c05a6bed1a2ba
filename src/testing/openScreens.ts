import { accounts } from '@backend/accounts'
import { expect, test, vi } from 'vitest'
import { writeAddress } from '@/kit/pages/address'
import { allScreens } from '@/kit/pages/screens'
import { closeLayer, topPage } from '@/kit/pages/stack'
import { storage } from '@/kit/storage'
import { useApp } from './app'
import { createFixtureFinder } from './givenTo'
import { pause } from './phone'
import type { Account } from './signInAs'

// Without the launch screen, which opens the next one before anybody sees it.
const screens = (await allScreens()).filter(({ address }) => address !== '/pages/launch/index')

/** The account whose menu leads to an address. */
const ownerOf = (address: string): Account =>
  accounts.find(({ account, folder }) => account !== 'standard' && address.startsWith(`/pages/${folder.split('/')[0]}/`))
    ?.account ?? 'standard'
const owners = [...new Set(screens.map(({ address }) => ownerOf(address)))]

/** Opens every address of some editions, with the fields that it gets from the previous page. */
export function testScreensOf(isMeant: (owner: Account) => boolean) {
  const app = useApp()
  const findFields = createFixtureFinder(async (ending, body) => {
    const headers = { ticket: storage.get<string>('st-flag')! }
    const answer = await app.backend.handle({ method: 'POST', path: `/api/${ending}`, query: {}, headers, body })
    const { data, result } = JSON.parse(String(answer.body))
    return data ?? result
  })

  async function openAll(account: Account) {
    const faults: string[] = []
    let current = ''
    const note = (...messages: unknown[]) =>
      void faults.push([current, ...messages.map(part => (part instanceof PromiseRejectionEvent ? part.reason : part))].join(' '))
    for (const level of ['error', 'warn', 'info'] as const) vi.spyOn(console, level).mockImplementation(note)

    await app.open('/pages/kzrhome/workbench/index', account)
    const { handle } = app.backend
    let openCalls = 0
    app.backend.handle = async call => {
      openCalls += 1
      const answer = await handle(call)
      openCalls -= 1
      const { code, msg } = JSON.parse(String(answer.body))
      if (code !== 200) note(call.path, msg)
      return answer
    }
    // The screen for forwarding a receipt reads it from the storage.
    if (account === 'arvelin')
      storage.set('CSTO_CONTINUE', (await findFields('/pages/_arvelin/kzrcsto/work-procedure/detail')).item)

    for (const { address } of screens.filter(screen => ownerOf(screen.address) === account)) {
      current = address
      const fields = await findFields(address).catch(note)
      if (!fields) continue
      await app.open(writeAddress(address, fields), null)
      const screen = () => document.querySelector(`.page[data-page="${address}"]`)
      const screenText = () => screen()?.textContent ?? ''
      // Some parts of a page show only an icon while they load.
      const isLoading = () => screenText().includes('加载中') || !!screen()?.querySelector('[aria-label="加载中"]')
      const isBusy = () => pause(10).then(() => openCalls > 0 || isLoading())
      await expect.poll(async () => (await isBusy()) || isBusy(), { interval: 0, message: address }).toBe(false)
      const fault = /暂无数据|暂无此页面|页面出错了|页面加载失败/.exec(screenText() || '暂无此页面')
      if (fault) note(fault[0])
      // Nothing has been entered, so the back key must not be held back.
      if (closeLayer(topPage.value!)) note('holds back the back key')
    }
    expect(faults).toEqual([])
  }

  const title = 'every screen of %s shows what it is given, and neither an error nor a refusal'
  test.each(owners.filter(isMeant))(title, openAll, 300_000)
}
