import { expect } from 'vitest'
import { page, type Locator } from 'vitest/browser'
import { nextTick, watch } from 'vue'
import { dispatchScan } from '@/kit/device/scans'
import { popup } from '@/kit/notices/popup'
import { shownToast } from '@/kit/notices/toast'
import { appVisible } from '@/kit/pages/visible'
import { accessibleName } from './names'

// What the user sees and does, for all screen tests. The functions of the same names in e2e/phone.ts do the same in the built
// app.

type Name = string | RegExp

export const button = (name: Name, at = 0) => page.getByRole('button', { name: accessibleName(name) }).nth(at)

export const tap = (name: Name, at = 0) => button(name, at).click()

/** Clicks an element directly, even if something covers it or it is still moving. */
export const press = (target: Locator) => (target.element() as HTMLElement).click()

export function placeOf(target: Locator) {
  const { left, top, width, height } = target.element().getBoundingClientRect()
  return { x: left + width / 2, y: top + height / 2 }
}

/** Taps at a position, on whatever is there by now. The app considers the pace of taps only in tests that call `watchTaps`. */
export async function touch({ x: clientX, y: clientY }: { x: number; y: number }) {
  clearMessages()
  const event = new MouseEvent('click', { detail: 1, clientX, clientY, bubbles: true, cancelable: true })
  document.elementFromPoint(clientX, clientY)?.dispatchEvent(event)
  await nextTick()
}

/** A form row by its full label. */
export const field = (label: Name, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)

/** A row with a checkbox or radio button, by a part of its text. */
export const choice = (name: Name, at = 0) => page.getByRole('checkbox', { name }).or(page.getByRole('radio', { name })).nth(at)

/** A panel by its title. */
export const panel = (title: string) => page.getByRole('dialog', { name: title })

// All messages since the last tap: on a busy machine a toast may have gone before the test looks for it.
let recentMessages: string[] = []
const clearMessages = () => (recentMessages = [])
// A tap first takes the focus from a field, which may cause a message before the click.
addEventListener('pointerdown', clearMessages, true)
// Clicks of the keyboard or of the test itself have no pointer event.
addEventListener('click', ({ detail }) => detail || clearMessages(), true)
watch(
  () => shownToast.count,
  () => shownToast.text && recentMessages.push(shownToast.text),
  { flush: 'sync' },
)

// The messages at the top disappear as fast.
watch(
  () => popup.popup_list.length,
  (now, before) => now > before && recentMessages.push(popup.popup_list[now - 1].content),
  { flush: 'sync' },
)

/** Expects a text on the page, or in a message since the last tap or scan. */
export async function message(text: Name) {
  const isTold = () => recentMessages.some(recent => (typeof text === 'string' ? recent.includes(text) : text.test(recent)))
  const isShown = () => {
    const elements = page.getByText(text).elements()
    return (
      elements.length === 1 &&
      !elements[0].closest('.notice[role=alert], .my-popup') &&
      elements[0].checkVisibility({ visibilityProperty: true })
    )
  }
  // A toast may come and go between two checks. If the text is missing, the error shows the text of the page.
  await expect.poll(() => isTold() || isShown() || document.body.innerText, { message: `"${text}" is said` }).toBe(true)
}

export const pause = (time = 200) => new Promise(resolve => setTimeout(resolve, time))

/**
 * Scrolls an element into view, as a user does who sees the page. Until the browser has drawn a list for the first time, it only
 * estimates where its rows are.
 */
export async function scrollTo(target: Locator) {
  await expect.element(target).toBeInTheDocument()
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
  target.element().scrollIntoView()
}

/** Presses the back key, after a pause as between two presses of a person. Ends once the app has received it. */
export async function back() {
  await pause()
  const received = new Promise(resolve => window.addEventListener('popstate', resolve, { once: true }))
  history.back()
  await received
}

/** Puts the app in the background, calls `meanwhile` and brings it back. */
export async function sleep(meanwhile: () => unknown = () => {}) {
  appVisible.value = false
  await nextTick()
  await meanwhile()
  appVisible.value = true
  await nextTick()
}

/** Pulls the page down, which reloads its data. `target`: the element below the finger. */
export async function pullDown(target = document.querySelector('.page-pull .van-pull-refresh__track')!) {
  target.closest('.page-content')!.scrollTo(0, 0)
  for (const [type, clientY] of [
    ['touchstart', 0],
    ['touchmove', 20],
    ['touchmove', 200],
    ['touchend', 200],
  ] as const) {
    const touches = type === 'touchend' ? [] : [new Touch({ identifier: 1, target, clientX: 0, clientY })]
    target.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
    await new Promise(requestAnimationFrame)
  }
}

/** Scans codes one after the other, as fast as the scan key allows. */
export async function scan(...codes: string[]) {
  clearMessages()
  for (const code of codes) {
    await pause(160)
    dispatchScan(code)
  }
  // The next tap must be a separate event.
  await pause(0)
}

/** Opens a form row, and picks one option in each picker that follows. */
export async function pick(row: Locator, ...names: Name[]) {
  await row.click()
  for (const name of names) {
    await tap(name)
    await tap('确定')
  }
}
