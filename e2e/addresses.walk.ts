import { execFileSync } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { usePhone } from './phone.ts'

const root = `${import.meta.dirname}/..`
const addresses = execFileSync('node', ['scripts/addresses.mjs'], { cwd: root, encoding: 'utf8' }).trim().split('\n')
const phone = usePhone()

test('every address that the app knows opens, and none of them raises an error', async () => {
  const page = await phone.signIn()
  const missing: string[] = []
  // The launch screen leads on before anybody sees it.
  for (const address of addresses.filter(known => known !== '/pages/launch/index')) {
    // An address typed by hand starts the app anew.
    await page.evaluate(typed => void (location.hash = typed), address)
    await page.locator(`.page[data-page="${address}"]`).waitFor({ state: 'attached' })
    if (await page.getByText(/暂无此页面|页面出错了|页面加载失败/).count()) missing.push(address)
  }
  expect(missing).toEqual([])
}, 600_000)

/** Screens that are not built yet. An entry goes when its screen comes. */
const later = [
  /qr\/approval\/details\/index$/,
  /om\/approval\/order$/,
  /^\/pages\/_arvelin\/kzrcwm\/wmReport\//,
  // Forms that the server draws: the app has no screen for them, and says so.
  /^\/pages\/apply\/dynamicModel\/index$/,
]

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
  const unknown = written.filter(({ address }) => !addresses.includes(address))
  expect(written.length).toBeGreaterThan(5)
  expect(unknown.filter(({ address }) => !later.some(screen => screen.test(address)))).toEqual([])
  expect(later.filter(screen => !unknown.some(({ address }) => screen.test(address)))).toEqual([])
})
