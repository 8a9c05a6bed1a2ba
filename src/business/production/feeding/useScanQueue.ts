import { nextTick, onScopeDispose, watch } from 'vue'
import { toast } from '@/kit/notices/toast'
import { ignoreRefusal } from '@/kit/refused'

interface Scan {
  code: string
  /** Whether a panel opened for it. */
  isTaken: Promise<boolean>
  end: (isTaken: boolean) => void
}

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
  /** The first one is in hand. */
  const scans: Scan[] = []
  const drop = () => scans.splice(0).forEach(({ end }) => end(false))
  onScopeDispose(drop)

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
    try {
      while (scans.length) {
        const [{ code, end }] = scans
        await closed()
        const found = await find(code).catch(ignoreRefusal)
        await closed()
        end(scans.length > 0 && found !== undefined && open(found))
        await closed()
        scans.shift()
      }
    } finally {
      drop()
    }
  }

  return {
    /** Answers whether a panel opened for it. */
    take(code: string): Promise<boolean> {
      // The finger was slow on the scan key.
      const known = scans.find(scan => scan.code === code)
      if (known) return known.isTaken
      let end!: Scan['end']
      const isTaken = new Promise<boolean>(resolve => (end = resolve))
      scans.push({ code, isTaken, end })
      if (isOpen()) toast('完成当前操作后，将处理刚才扫描的批次', { duration: 2500 })
      if (scans.length === 1) void work()
      return isTaken
    },
    isLooking: () => scans.length > 0,
  }
}
