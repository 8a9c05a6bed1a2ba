// Lists load it when they are first drawn, for which a busy machine can need a while.
import 'sortablejs'
import type { Locator } from 'vitest/browser'
import { pause } from './phone'

/** A finger that takes a row, holds it for a time, and draws it onto another one. */
export async function drag(taken: Locator, hold: number, to: Locator) {
  const row = taken.element()
  const [start, end] = [row, to.element()].map(element => element.getBoundingClientRect())
  const touch = (type: string, y: number) =>
    (type === 'pointerdown' ? row : document).dispatchEvent(
      new PointerEvent(type, {
        pointerType: 'touch',
        clientX: start.left + 20,
        clientY: y,
        bubbles: true,
        cancelable: true,
        button: 0,
      }),
    )
  touch('pointerdown', start.top + 20)
  await pause(hold)
  for (let step = 1; step <= 5; step++) {
    touch('pointermove', start.top + 20 + ((end.top - start.top) * step) / 5)
    await pause(60)
  }
  touch('pointerup', end.top + 20)
  // The other rows slide to their places.
  await pause(600)
}
