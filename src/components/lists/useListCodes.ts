import { watch } from 'vue'
import { usePdaScan } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { actionQueueOf } from '@/kit/actionQueue'

type ReadCode = (code: string) => Promise<(() => unknown) | undefined>

/**
 * Scanned codes that open a record of a list, such as a task, handled in the order of the scans. `read` returns what to do for a
 * code. While a record opens, other codes are discarded: they were meant for that record. `isOpen`: whether codes are accepted,
 * which is not the case while an input panel covers the list.
 */
export function useListCodes(read: ReadCode, isOpen?: () => boolean) {
  const { isShown } = usePage()
  const queue = actionQueueOf({})
  watch(isShown, now => now || queue.dropEntries())

  let isOpening = false
  const tellMissed = () => void showError('刚才的条码未生效，请重新扫描')
  const handle = (code: string, readCode: ReadCode, onMissed: () => unknown) =>
    queue.addEntry(
      () => readCode(code),
      act => void (isOpening ? onMissed() : act()),
      onMissed,
    )
  const scan = usePdaScan(code => handle(code, read, tellMissed), isOpen)

  return {
    /** Wraps a promise that opens a page. Other codes are discarded until it is settled. */
    dropCodesDuring<Result>(pageOpened: Promise<Result>) {
      isOpening = true
      return pageOpened.finally(() => (isOpening = false))
    },
    /** Discards the codes that are still being handled, since the user has started something else. */
    dropCodes: queue.dropEntries,
    scan,
    /** Handles a typed text that may be such a code. The user is not told if it is discarded. */
    handleTyped: (code: string, readCode: ReadCode) => handle(code, readCode, () => {}),
  }
}
