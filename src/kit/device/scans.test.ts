/*
 * Checks on a fake clock which scans `dispatchScan` passes to a handler of `usePdaScan`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { dispatchScan, usePdaScan } from './scans'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('drops a repeat within 150 ms, and a dropped one does not extend that time', async () => {
  const codes: string[] = []
  const scope = effectScope()
  // `inject` needs the context of an app outside a component.
  scope.run(() => createApp({}).runWithContext(() => usePdaScan(code => codes.push(code))))
  // A sets the limit to 150 ms, which drops A at 100 and B at 149. C at exactly 150 passes and
  // moves it to 300, so D at 250 is dropped.
  for (const [code, wait] of [
    ['A', 0],
    ['A', 100],
    ['B', 49],
    ['C', 1],
    ['D', 100],
  ] as const) {
    vi.advanceTimersByTime(wait)
    expect(dispatchScan(code)).toBe(true)
  }
  await vi.advanceTimersByTimeAsync(0)
  expect(codes).toEqual(['A', 'C'])

  // Two labels scanned one after the other reach a busy page at once.
  const now = performance.now()
  dispatchScan('D', now + 200)
  dispatchScan('E', now + 600)
  await vi.advanceTimersByTimeAsync(0)
  expect(codes).toEqual(['A', 'C', 'D', 'E'])
  scope.stop()
  expect(dispatchScan('E')).toBe(false)
})
