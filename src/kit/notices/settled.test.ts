import { expect, test } from 'vitest'
import { duringLoading } from './loading'
import { settled } from './settled'
import { refuse, toast } from './toast'

test('a form that waits is not sent once something was refused; any other message does not stop it', async () => {
  for (const [tell, isSent] of [
    [() => toast('操作成功'), true],
    [() => refuse('暂无数据'), false],
  ] as const) {
    let arrive = () => {}
    const lookup = duringLoading(new Promise<void>(resolve => (arrive = resolve)))
    const ready = settled()
    tell()
    arrive()
    await lookup
    expect(await ready).toBe(isSent)
  }
})
