import type { PageLink } from '@/kit/pages/link'
import { usePage } from '@/kit/pages/usePage'

/**
 * What was deleted on the service is gone, also for a user who leaves without "确定": the page below must not send it again.
 * `left` gives what else it had.
 */
export function useDeletedAtOnce<Given extends object, Answer>(link: PageLink<Given, Answer>, left: () => Answer) {
  const { answer, onBack } = usePage(link)
  let isDeleted = false
  onBack(() => {
    if (!isDeleted) return false
    isDeleted = false
    // Once the back key has been dealt with.
    void Promise.resolve().then(() => answer(left()))
    return true
  })
  return () => (isDeleted = true)
}
