import { usePage } from '@/kit/pages/usePage'

/**
 * What was deleted on the service is gone, also for a user who leaves without "确定": the page below must not send it again.
 * `left` gives what else it had.
 */
export function useDeletedAtOnce(event: string, left: () => unknown) {
  const { goBack, onBack } = usePage()
  let isDeleted = false
  onBack(() => {
    if (!isDeleted) return false
    isDeleted = false
    // Once the back key has been dealt with.
    void Promise.resolve().then(() => goBack(event, left()))
    return true
  })
  return () => (isDeleted = true)
}
