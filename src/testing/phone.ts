import { expect } from 'vitest'
import { page, type Locator } from 'vitest/browser'
import { nextTick, watch } from 'vue'
import { takeScan } from '@/kit/device/scans'
import { popup } from '@/kit/notices/popup'
import { shownToast } from '@/kit/notices/toast'
import { appVisible } from '@/kit/pages/visible'
import { called } from './names'

// What the user sees and does, in the words of all screen tests. Those of e2e/phone.ts mean the same in the built app.

type Name = string | RegExp

export const button = (name: Name, at = 0) => page.getByRole('button', { name: called(name) }).nth(at)

export const tap = (name: Name, at = 0) => button(name, at).click()

/** A tap at once, whatever lies above or is still moving. */
export const press = (found: Locator) => (found.element() as HTMLElement).click()

export function placeOf(found: Locator) {
  const { left, top, width, height } = found.element().getBoundingClientRect()
  return { x: left + width / 2, y: top + height / 2 }
}

/** A finger comes down there, on whatever lies at that place by now. Only where a test watches taps does the app mind how fast. */
export async function touch({ x: clientX, y: clientY }: { x: number; y: number }) {
  forgetTold()
  const event = new MouseEvent('click', { detail: 1, clientX, clientY, bubbles: true, cancelable: true })
  document.elementFromPoint(clientX, clientY)?.dispatchEvent(event)
  await nextTick()
}

/** A form row by its whole label. */
export const field = (label: Name, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)

/** A row that can be ticked, by a part of what it says. */
export const choice = (name: Name, at = 0) => page.getByRole('checkbox', { name }).or(page.getByRole('radio', { name })).nth(at)

/** What has slid in, by its title. */
export const panel = (title: string) => page.getByRole('dialog', { name: title })

// On a busy machine a test learns late that its tap is done with: the toast may have gone by then.
let toldSince: string[] = []
const forgetTold = () => (toldSince = [])
// A finger that comes down also ends what was typed, and the user may be told of that before his tap counts.
addEventListener('pointerdown', forgetTold, true)
// No finger comes down where a key or a test itself clicks.
addEventListener('click', ({ detail }) => detail || forgetTold(), true)
watch(
  () => shownToast.count,
  () => shownToast.text && toldSince.push(shownToast.text),
  { flush: 'sync' },
)

// What the messages at the top say is gone as fast.
watch(
  () => popup.popup_list.length,
  (now, before) => now > before && toldSince.push(popup.popup_list[now - 1].content),
  { flush: 'sync' },
)

/** Something stands on the page, or was told since the last tap or the last scans: what was told before says nothing of them. */
export async function message(text: Name) {
  const isTold = () => toldSince.some(told => (typeof text === 'string' ? told.includes(text) : text.test(told)))
  const isShown = () => {
    const found = page.getByText(text).elements()
    return (
      found.length === 1 &&
      !found[0].closest('.notice[role=alert], .my-popup') &&
      found[0].checkVisibility({ visibilityProperty: true })
    )
  }
  // A toast may come and go between two looks. What stands there instead is what a failure has to tell.
  await expect.poll(() => isTold() || isShown() || document.body.innerText, { message: `"${text}" is said` }).toBe(true)
}

export const pause = (time = 200) => new Promise(resolve => setTimeout(resolve, time))

/** The back key of the phone. Nobody presses it twice in a blink. */
export async function back() {
  await pause()
  history.back()
}

/** The phone lies in a pocket, and somebody looks at it again. */
export async function sleep(meanwhile: () => unknown = () => {}) {
  appVisible.value = false
  await nextTick()
  await meanwhile()
  appVisible.value = true
  await nextTick()
}

/** The finger pulls the page down, which asks anew for what it shows. `target`: what lies under it. */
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

/** Codes one after the other, as fast as the scan key takes them. */
export async function scan(...codes: string[]) {
  forgetTold()
  for (const code of codes) {
    await pause(160)
    takeScan(code)
  }
  // A tap that follows is an event of its own.
  await pause(0)
}

/** Opens a row and takes one entry of each picker that follows. */
export async function pick(row: Locator, ...names: Name[]) {
  await row.click()
  for (const name of names) {
    await tap(name)
    await tap('确定')
  }
}
