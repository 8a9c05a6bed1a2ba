/*
 * Runs a chosen operation on a safety check: it asks for confirmation where needed, calls the
 * server and then tells the page through `onChanged` or `onDeleted`. Checking a place only opens
 * the `entry` panel and changes no status here.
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

/** Runs the operations on safety checks. `entry`: panel in which a place is checked. */
export function useOperations(pageType: '1' | '3', onChanged: () => unknown, onDeleted: (message: string) => unknown) {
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
      // Only "delete" gets here, being the one remaining operation without a status. It ends with
      // `onDeleted`, so the deleted check is not reloaded.
      if (!status) return await onDeleted((await safety.deleteRecord({ id })).msg || '操作成功')
      toast((await safety.updateStatus({ id, status })).msg || '操作成功', { icon: 'success' })
    } catch (error) {
      // A colleague may have changed the check meanwhile.
      void onChanged()
      // Passed on so that the failure still reaches `useSubmit`; the reload is not awaited.
      throw error
    }
    await onChanged()
  })
  return { entry, enterNext, run, busy }
}
