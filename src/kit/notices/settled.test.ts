/*
 * Keeps a lookup open while `settled` waits and a message appears, so that the message alone
 * decides the result.
 */
import { expect, test } from 'vitest'
import { duringLoading } from './loading'
import { settled } from './settled'
import { refuse, toast } from './toast'

test('a form that waits is not sent once an error was shown; any other message does not stop it', async () => {
  for (const [tell, isSent] of [
    [() => toast('操作成功'), true],
    [() => refuse('暂无数据'), false],
  ] as const) {
    let finishLookup = () => {}
    const lookup = duringLoading(new Promise<void>(resolve => (finishLookup = resolve)))
    // Has to start before `tell`, to note the earlier error count.
    const ready = settled()
    tell()
    finishLookup()
    await lookup
    expect(await ready).toBe(isSent)
  }
})
