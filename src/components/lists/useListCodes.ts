import { watch } from 'vue'
import { usePdaScan } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { turnsOf } from '@/kit/turns'

type Read = (code: string) => Promise<(() => unknown) | undefined>

/**
 * Codes that lead from a list to one of its records, such as a task, taken in the order of the scans. `read` gives what is to be
 * done about one. As soon as a record opens, no other code opens a second one: what was scanned since was meant for the first.
 * `isOpen`: as long as nothing lies on the list in which something is entered.
 */
export function useListCodes(read: Read, isOpen?: () => boolean) {
  const { shown } = usePage()
  const turns = turnsOf({})
  watch(shown, now => now || turns.leave())

  let isOpening = false
  const missed = () => void refuse('刚才的条码未生效，请重新扫描')
  const take = (code: string, reads: Read, left: () => unknown) =>
    turns.add(
      () => reads(code),
      act => void (isOpening ? left() : act()),
      left,
    )
  const scan = usePdaScan(code => take(code, read, missed), isOpen)

  return {
    /** To be put around whatever opens a page. */
    opening<Result>(opened: Promise<Result>) {
      isOpening = true
      return opened.finally(() => (isOpening = false))
    },
    /** The user looks for something else: what is still under way does not count. */
    forget: turns.leave,
    scan,
    /** For what was typed and may be such a code. Nobody misses it once he has gone on. */
    takeTyped: (code: string, reads: Read) => take(code, reads, () => {}),
  }
}
