/*
 * Compares the addresses that the app uses with those in its tables of screens. One test collects
 * addresses from the source text, the other asks the handlers of the backend for the menus and
 * links of each account. Both rely on `knownAddresses`, which is loaded once before them.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { createFactory, type UserCall } from '@backend/factory'
import { trades } from '@backend/trades'
import { beforeAll, expect, test } from 'vitest'
import { addresses } from './addresses'
import type { AppHyperlink, AppMenuGroup } from './api/permissions'
import { menuTarget } from './pages/home/application/menuTarget'

const root = `${import.meta.dirname}/..`

/** Screens that do not exist yet. Remove an entry when its screen is built. */
const missingScreens = [
  // Forms that the server draws: the app has no screen for them, and says so.
  /^\/pages\/apply\/dynamicModel\/index$/,
]

let knownAddresses: string[]
beforeAll(async () => {
  knownAddresses = await addresses()
}, 60_000)

test('every address in the code is in a table of screens', () => {
  const files = (readdirSync(`${root}/src`, { recursive: true }) as string[]).filter(
    file => /(?<!\.test)\.(ts|vue)$/.test(file) && !file.startsWith('testing'),
  )
  // The query is cut off: `'/pages/a/b?id=1'` gives `/pages/a/b`. An address with an inserted
  // value in its path does not match and is not checked.
  const writtenAddresses = files.flatMap(file =>
    [...readFileSync(`${root}/src/${file}`, 'utf8').matchAll(/['"`](\/pages\/[\w/-]+)[?'"`]/g)].map(([, address]) => ({
      file,
      address,
    })),
  )
  const unknownAddresses = writtenAddresses.filter(({ address }) => !knownAddresses.includes(address))
  // Guards against a pattern that finds nothing, with which the next check would pass.
  expect(writtenAddresses.length).toBeGreaterThan(5)
  expect(unknownAddresses.filter(({ address }) => !missingScreens.some(screen => screen.test(address)))).toEqual([])
  // An exception that no unknown address needs any more fails here, so the list cannot become
  // outdated.
  expect(missingScreens.filter(screen => !unknownAddresses.some(({ address }) => screen.test(address)))).toEqual([])
})

test('every entry of the menus leads to a screen, for each account', () => {
  const factory = createFactory()
  // Merges the handlers of all trades into one object, keyed by the ending of the path, so they
  // can be called without a server.
  const replies = Object.assign({}, ...trades.map(trade => trade(factory)))
  const deadLinks = factory.people.flatMap(user => {
    const ask = (ending: string, data = {}) => replies[ending](data, { user } as UserCall)
    const groups: AppMenuGroup[] = ask('upc/queryAppMenu')
    const links: AppHyperlink[] = ask('upc/queryHyperlinksList', { sign: '0'.repeat(32) })
    const pages = [
      ...groups.flatMap(({ children = [] }) => children.map(entry => menuTarget(entry, []).page!)),
      ...links.map(({ appUrl }) => `/pages/${appUrl}`),
    ]
    // Names the account as well, since menus can differ between users.
    return pages.filter(page => !knownAddresses.includes(page.split('?')[0])).map(page => `${user.account} ${page}`)
  })
  expect(deadLinks).toEqual([])
})
