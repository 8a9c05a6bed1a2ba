import { nextTick, onScopeDispose, watch } from 'vue'
import { toast } from '@/kit/notices/toast'
import { ignoreRefusal } from '@/kit/refused'

/**
 * Codes that are scanned one after the other, each of which opens a panel. The next one is looked up only when that is closed: it may
 * be the same batch, of which less is left by then. Nothing that was entered gives way to it.
 */
export function useScanQueue<Found>(
  find: (code: string) => Promise<Found | undefined>,
  open: (found: Found) => unknown,
  isOpen: () => boolean,
) {
  /** The first one is in hand. */
  const codes: string[] = []
  onScopeDispose(() => codes.splice(0))

  /** A panel has to be seen closed before it opens for something else. */
  const closed = () =>
    new Promise<void>(resolve => {
      if (!isOpen()) return resolve()
      const stop = watch(isOpen, () => {
        stop()
        void nextTick(() => resolve())
      })
    })

  async function work() {
    while (codes.length) {
      await closed()
      const found = await find(codes[0]).catch(ignoreRefusal)
      await closed()
      if (found && codes.length) open(found)
      await closed()
      codes.shift()
    }
  }

  return function take(code: string) {
    // The finger was slow on the scan key.
    if (codes.includes(code)) return
    codes.push(code)
    if (isOpen()) toast('完成当前操作后，将处理刚才扫描的批次', { duration: 2500 })
    if (codes.length === 1) void work()
  }
}
