import { chromium, type Browser, type Locator, type Page } from 'playwright'
import { preview, type PreviewServer } from 'vite'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import { browserPath } from '../scripts/browser.mjs'
import { touch } from '../scripts/touch.mjs'
import { accessibleName } from '../src/testing/names.ts'
import { signIn, type Account } from './signIn.ts'

/**
 * Opens the built app with a backend of its own, so that other walks do not interfere. A walk fails if a screen raises an error
 * or a page is missing.
 */
export function usePhone() {
  let browser: Browser
  let server: PreviewServer
  const home = () => server.resolvedUrls!.local[0]
  const faults: string[] = []
  let isOffline = false

  beforeAll(async () => {
    // Serves the app like `npm start`.
    const root = `${import.meta.dirname}/..`
    server = await preview({ root, mode: 'embedded', preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
    browser = await chromium.launch({ executablePath: browserPath() })
  })
  afterAll(async () => {
    await browser.close()
    await server.close()
  })
  afterEach(async () => {
    await Promise.all(browser.contexts().map(context => context.close()))
    isOffline = false
    expect(faults.splice(0)).toEqual([])
  })

  async function open(address = '/') {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })
    const page = await context.newPage()
    page.setDefaultTimeout(120_000)
    page.on('pageerror', error => faults.push(error.message))
    page.on('console', entry => {
      if (entry.type() === 'error' && !(isOffline && entry.text().includes('net::ERR_'))) faults.push(entry.text())
    })
    await page.goto(home() + address.replace(/^\//, ''))
    return page
  }

  /** Opens the app without its launch screens, and signs in. */
  async function openSignedIn(account?: Account): Promise<Page> {
    const page = await open()
    await signIn(page, account)
    return page
  }

  /** Disconnects the page. Errors that the browser then logs for calls without a network are ignored. */
  async function goOffline(page: Page) {
    isOffline = true
    await page.context().setOffline(true)
  }

  return { home, open, signIn: openSignedIn, goOffline }
}

// Helpers with the names of src/testing/phone.ts, for the page of a phone.

export { touch }

type Name = string | RegExp

export const button = (page: Page, name: Name, at = 0) => page.getByRole('button', { name: accessibleName(name) }).nth(at)

export const tap = (page: Page, name: Name, at = 0) => touch(button(page, name, at))

export const field = (page: Page, label: Name, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)

export const message = (page: Page, text: Name) => page.getByText(text).waitFor()

/** Types codes like the built-in scanner of a handheld, with a pause between two scans. */
export async function scan(page: Page, ...codes: string[]) {
  for (const code of codes) {
    await page.waitForTimeout(200)
    await page.keyboard.type(code)
    await page.keyboard.press('Enter')
  }
}

export async function pick(page: Page, row: Locator, ...names: Name[]) {
  await touch(row)
  for (const name of names) {
    await tap(page, name)
    await tap(page, '确定')
  }
}

// Helpers that only the walks have.

export const tab = (page: Page, name: Name) => touch(page.getByRole('tab', { name }))

/** Runs `act`, and returns the body that it sends to an address with this ending. */
export async function sentTo(page: Page, ending: RegExp, act: () => Promise<unknown>) {
  const request = page.waitForRequest(candidate => candidate.method() !== 'GET' && ending.test(candidate.url()))
  await act()
  return (await request).postDataJSON()
}
