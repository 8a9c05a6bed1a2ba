import { nextTick, onScopeDispose, watch } from 'vue'
import { toast } from '@/kit/notices/toast'
import { ignoreReportedError } from '@/kit/reportedError'

/**
 * Queue of scanned codes, each of which opens a panel. The next code is looked up only after the panel is closed, because less
 * may be needed or left by then. An open panel is never replaced.
 */
export function useScanQueue<Result>(
  find: (code: string) => Promise<Result | undefined>,
  /** Returns false if the result was refused. */
  open: (result: Result) => boolean,
  isOpen: () => boolean,
) {
  /** Codes whose panel is not closed yet, each with whether a panel opened. */
  const scans = new Map<string, Promise<boolean>>()
  let lastScan: Promise<unknown> = Promise.resolve()
  let isDisposed = false
  onScopeDispose(() => (isDisposed = true))

  /** Resolves when the panel is closed and has been rendered as closed. */
  const untilClosed = () =>
    new Promise<void>(resolve => {
      if (!isOpen()) return resolve()
      const stop = watch(isOpen, () => {
        stop()
        void nextTick(() => resolve())
      })
    })

  async function processCode(code: string): Promise<boolean> {
    await untilClosed()
    const result = isDisposed ? undefined : await find(code).catch(ignoreReportedError)
    await untilClosed()
    return !isDisposed && result !== undefined && open(result)
  }

  return {
    /** Resolves with whether a panel opened for the code. */
    handleCode(code: string): Promise<boolean> {
      // A code that is scanned again before its panel is closed is handled only once.
      const runningScan = scans.get(code)
      if (runningScan) return runningScan
      if (isOpen()) toast('完成当前操作后，将处理刚才扫描的批次', { duration: 2500 })
      const hasOpened = lastScan.then(() => processCode(code))
      scans.set(code, hasOpened)
      lastScan = hasOpened
        .catch(() => {})
        .then(untilClosed)
        .then(() => scans.delete(code))
      return hasOpened
    },
    isSearching: () => scans.size > 0,
  }
}
