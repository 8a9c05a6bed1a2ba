import { chromium, type Browser, type Locator, type Page } from 'playwright'
import { preview, type PreviewServer } from 'vite'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import { browserPath } from '../scripts/browser.mjs'
import { touch } from '../scripts/touch.mjs'
import { called } from '../src/testing/names.ts'
import { signIn, type Account } from './signIn.ts'

/**
 * A phone with the built app, and a factory of its own, in which nobody else books anything meanwhile. Each walk fails on an error
 * that a screen raised and on a page that is missing.
 */
export function usePhone() {
  let browser: Browser
  let server: PreviewServer
  const home = () => server.resolvedUrls!.local[0]
  const faults: string[] = []
  let isOffline = false

  beforeAll(async () => {
    // As `npm start` does.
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
    page.on('console', told => {
      if (told.type() === 'error' && !(isOffline && told.text().includes('net::ERR_'))) faults.push(told.text())
    })
    await page.goto(home() + address.replace(/^\//, ''))
    return page
  }

  /** Opens the app as somebody who has used it before and signs in. */
  async function openSignedIn(account?: Account): Promise<Page> {
    const page = await open()
    await signIn(page, account)
    return page
  }

  /** What the browser says of calls without a network is no fault. */
  async function goOffline(page: Page) {
    isOffline = true
    await page.context().setOffline(true)
  }

  return { home, open, signIn: openSignedIn, goOffline }
}

// The words of src/testing/phone.ts, for the page of a phone.

export { touch }

type Name = string | RegExp

export const button = (page: Page, name: Name, at = 0) => page.getByRole('button', { name: called(name) }).nth(at)

export const tap = (page: Page, name: Name, at = 0) => touch(button(page, name, at))

export const field = (page: Page, label: Name, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)

export const message = (page: Page, text: Name) => page.getByText(text).waitFor()

/** As the built-in scanner of a handheld writes. Nobody presses its key twice in a blink. */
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

// What only the walks say.

export const tab = (page: Page, name: Name) => touch(page.getByRole('tab', { name }))

/** What is sent there once the user has done something. */
export async function sentTo(page: Page, ending: RegExp, act: () => Promise<unknown>) {
  const request = page.waitForRequest(sent => sent.method() !== 'GET' && ending.test(sent.url()))
  await act()
  return (await request).postDataJSON()
}
