/*
 * Runs an operation on a whole safety check: asks first where the operation has a question, sends
 * it, then tells the page through `deleted` or `changed`. Entering a place goes another way,
 * through `findPlace` into the `entry` sheet.
 */
import { useSheet } from '@/components/useSheet'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import type { PlaceEntry } from '../entry/placeCheck'
import type { SafetyCheck } from '../records'
import { safety } from '../service'
import { useNextPlace } from '../useNextPlace'
import { operationOf, type OperationName } from './operations'

/** What the user does with whole safety checks. `entry`: the panel in which a place is entered. */
export function useOperations(pageType: '1' | '3', changed: () => unknown, deleted: (told: string) => unknown) {
  const entry = useSheet<PlaceEntry>()
  const findPlace = useNextPlace(pageType)

  async function enterNext(check: Partial<SafetyCheck>) {
    const form = await findPlace(check)
    if (form) entry.open(form)
  }

  const { run, busy } = useSubmit(async (name: OperationName, check: SafetyCheck) => {
    if (name === 'check') return enterNext(check)
    const { question, status } = operationOf(name)
    if (question && !(await askUser(question[1], question[0]))) return
    const { id } = check
    try {
      // An operation without a `status` is the deletion. It returns here, so `changed` is not
      // called after it succeeds.
      if (!status) return await deleted((await safety.deleteRecord({ id })).msg || '操作成功')
      toast((await safety.updateStatus({ id, status })).msg || '操作成功', { icon: 'success' })
    } catch (error) {
      // Somebody else may have been faster.
      void changed()
      // Thrown on so that `useSubmit` learns of the failure; the reload above is not awaited and
      // does not delay it.
      throw error
    }
    await changed()
  })
  return { entry, enterNext, run, busy }
}
