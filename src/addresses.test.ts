import { execFileSync } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const root = `${import.meta.dirname}/..`

/** Screens that are not built yet. An entry goes when its screen comes. */
const later = [
  // Forms that the server draws: the app has no screen for them, and says so.
  /^\/pages\/apply\/dynamicModel\/index$/,
]

test('every address written in the code stands in a table', () => {
  const known = execFileSync('node', ['scripts/addresses.mjs'], { cwd: root, encoding: 'utf8' }).trim().split('\n')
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
}, 60_000)
