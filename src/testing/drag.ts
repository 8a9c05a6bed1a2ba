// Loaded here, since lists load it only when they are first drawn, which can take long on a busy machine.
import 'sortablejs'
import type { Locator } from 'vitest/browser'
import { pause } from './phone'

/** Drags a row onto another one, after holding it for `hold` milliseconds. */
export async function drag(source: Locator, hold: number, target: Locator) {
  const row = source.element()
  const [start, end] = [row, target.element()].map(element => element.getBoundingClientRect())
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
  // The other rows move to their places in an animation.
  await pause(600)
}
