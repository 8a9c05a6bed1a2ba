import { chromium, type Browser, type Page } from 'playwright'
import { afterAll, afterEach, beforeAll, expect, inject } from 'vitest'
import { accounts } from '../backend/accounts.ts'
import { browserPath } from '../scripts/browser.mjs'

/** A phone with the built app. Each walk fails on an error that a screen raised and on a page that is missing. */
export function usePhone() {
  let browser: Browser
  const faults: string[] = []

  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: browserPath() })
  })
  afterAll(() => browser.close())
  afterEach(async () => {
    await Promise.all(browser.contexts().map(context => context.close()))
    expect(faults.splice(0)).toEqual([])
  })

  async function open(address = '/') {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })
    const page = await context.newPage()
    page.setDefaultTimeout(15_000)
    page.on('pageerror', error => faults.push(error.message))
    page.on('console', message => message.type() === 'error' && faults.push(message.text()))
    await page.goto(inject('address') + address.replace(/^\//, ''))
    return page
  }

  /** Opens the app as somebody who has used it before and signs in. */
  async function signIn(account: (typeof accounts)[number]['account'] = 'standard'): Promise<Page> {
    const page = await open()
    await page.evaluate(() => localStorage.setItem('launchFlag', 'true'))
    await page.reload()
    await page.getByPlaceholder('请输入您的帐号').fill(account)
    await page.getByPlaceholder('请输入您的密码').fill(accounts.find(known => known.account === account)!.password)
    await page.getByRole('button', { name: '登录' }).click()
    await page.getByText('待审批').or(page.getByText('业务')).first().waitFor()
    return page
  }

  return { open, signIn, faults }
}

/** As the built-in scanner of a handheld writes. Nobody presses its key twice in a blink. */
export async function scan(page: Page, code: string) {
  await page.waitForTimeout(200)
  await page.keyboard.type(code)
  await page.keyboard.press('Enter')
}

export const field = (page: Page, label: string) => page.getByRole('textbox', { name: label }).locator('visible=true')
