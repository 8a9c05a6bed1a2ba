/*
 * Checks that `waitForLookups` tells an error from a plain toast while a lookup is still open.
 */
import { expect, test } from 'vitest'
import { trackCall } from './loading'
import { waitForLookups } from './waitForLookups'
import { showError, toast } from './toast'

test('a form that waits is not sent once an error was shown; any other message does not stop it', async () => {
  for (const [tell, isSent] of [
    [() => toast('操作成功'), true],
    [() => showError('暂无数据'), false],
  ] as const) {
    let finishLookup = () => {}
    const lookup = trackCall(new Promise<void>(resolve => (finishLookup = resolve)))
    // The error count is read at once, so an error shown before this call would go unnoticed.
    const ready = waitForLookups()
    tell()
    finishLookup()
    await lookup
    expect(await ready).toBe(isSent)
  }
})
