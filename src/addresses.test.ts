import { readdirSync, readFileSync } from 'node:fs'
import { createFactory, type UserCall } from '@backend/factory'
import { trades } from '@backend/trades'
import { beforeAll, expect, test } from 'vitest'
import { addresses } from './addresses'
import type { AppHyperlink, AppMenuGroup } from './api/permissions'
import { menuTarget } from './pages/kzrhome/application/menuTarget'

const root = `${import.meta.dirname}/..`

/** Screens that are not built yet. An entry goes when its screen comes. */
const later = [
  // Forms that the server draws: the app has no screen for them, and says so.
  /^\/pages\/apply\/dynamicModel\/index$/,
]

let known: string[]
beforeAll(async () => {
  known = await addresses()
}, 60_000)

test('every address written in the code stands in a table', () => {
  const files = (readdirSync(`${root}/src`, { recursive: true }) as string[]).filter(
    file => /(?<!\.test)\.(ts|vue)$/.test(file) && !file.startsWith('testing'),
  )
  const written = files.flatMap(file =>
    [...readFileSync(`${root}/src/${file}`, 'utf8').matchAll(/['"`](\/pages\/[\w/-]+)[?'"`]/g)].map(([, address]) => ({
      file,
      address,
    })),
  )
  const unknown = written.filter(({ address }) => !known.includes(address))
  expect(written.length).toBeGreaterThan(5)
  expect(unknown.filter(({ address }) => !later.some(screen => screen.test(address)))).toEqual([])
  expect(later.filter(screen => !unknown.some(({ address }) => screen.test(address)))).toEqual([])
})

test('every entry of the menus leads to a screen, for each account', () => {
  const factory = createFactory()
  const replies = Object.assign({}, ...trades.map(trade => trade(factory)))
  const lost = factory.people.flatMap(user => {
    const ask = (ending: string, data = {}) => replies[ending](data, { user } as UserCall)
    const groups: AppMenuGroup[] = ask('upc/queryAppMenu')
    const links: AppHyperlink[] = ask('upc/queryHyperlinksList', { sign: '0'.repeat(32) })
    const pages = [
      ...groups.flatMap(({ children = [] }) => children.map(entry => menuTarget(entry, []).page!)),
      ...links.map(({ appUrl }) => `/pages/${appUrl}`),
    ]
    return pages.filter(page => !known.includes(page.split('?')[0])).map(page => `${user.account} ${page}`)
  })
  expect(lost).toEqual([])
})
