import { nextTick, onScopeDispose, watch } from 'vue'
import { toast } from '@/kit/notices/toast'
import { ignoreRefusal } from '@/kit/refused'

/**
 * Codes that are scanned one after the other, each of which opens a panel. The next one is looked up only when that is closed: it may
 * be the same batch, of which less is left by then. Nothing that was entered gives way to it.
 */
export function useScanQueue<Found>(
  find: (code: string) => Promise<Found | undefined>,
  /** False: it was refused. */
  open: (found: Found) => boolean,
  isOpen: () => boolean,
) {
  /** Each stays until its panel is closed, and says whether one opened for it. */
  const scans = new Map<string, Promise<boolean>>()
  let last: Promise<unknown> = Promise.resolve()
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  /** A panel has to be seen closed before it opens for something else. */
  const closed = () =>
    new Promise<void>(resolve => {
      if (!isOpen()) return resolve()
      const stop = watch(isOpen, () => {
        stop()
        void nextTick(() => resolve())
      })
    })

  async function show(code: string): Promise<boolean> {
    await closed()
    const found = isLeft ? undefined : await find(code).catch(ignoreRefusal)
    await closed()
    return !isLeft && found !== undefined && open(found)
  }

  return {
    /** Answers whether a panel opened for it. */
    take(code: string): Promise<boolean> {
      // The finger was slow on the scan key.
      const known = scans.get(code)
      if (known) return known
      if (isOpen()) toast('完成当前操作后，将处理刚才扫描的批次', { duration: 2500 })
      const isTaken = last.then(() => show(code))
      scans.set(code, isTaken)
      last = isTaken
        .catch(() => {})
        .then(closed)
        .then(() => scans.delete(code))
      return isTaken
    },
    isLooking: () => scans.size > 0,
  }
}
