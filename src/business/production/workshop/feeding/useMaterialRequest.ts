/*
 * Holds the rows of the feeding tab and sends them as a request. The material of the task is
 * loaded into `stored`, and `draft` keeps one editable row for each. Typing and sets change the
 * rows in place through the functions of `materials`, and `submit` checks them once more before it
 * books the request. The task and the settings are read from `basis` at each use, so `basis.data`
 * must be loaded before.
 */
import { useTicks } from '@/components/lists/useTicks'
import { showInputError } from '@/components/form/showInputError'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import type { TaskWork } from '../task/useTaskWork'
import {
  beyondPlan,
  isWanted,
  materialRows,
  pickRequest,
  processOf,
  proposedQuantity,
  requestFault,
  takeQuantity,
  takeSets,
  type MaterialRow,
} from './materials'
import type { RouteMaterial } from './service'

const toastOptions = { duration: 3000 }

/** Request for the material of a task. Later requests by others are taken into account, and typed quantities stay. */
export function useMaterialRequest({ edition, service, basis, onTab, registerUnsaved }: TaskWork) {
  const task = () => basis.data!.task
  // An edition without `mayRequestMore` lets nobody exceed the plan.
  const mayExceed = () => !!edition.mayRequestMore?.(basis.data!.settings)

  const { stored, draft, markSaved, isUnsaved } = useDraft<RouteMaterial[], { rows: MaterialRow[] }>(
    async () => (await service.getRouteOpMaterial(processOf(task()))).data ?? [],
    materials => ({ rows: materialRows(materials) }),
    {
      start: { rows: [] },
      registerOnShow: handler => onTab('feeding', handler),
      // Changes of these fields do not count: the quantity is only proposed, and material issued for earlier requests does not
      // matter for this one.
      ignoredFields: ['quantity', 'stockOutQty', 'lastestPickTime'],
      // A cleared quantity does not count as typed.
      onLoaded(): void {
        for (const row of draft.rows) if (row.quantity === '') row.quantity = proposedQuantity(row.material)
      },
    },
  )
  registerUnsaved(isUnsaved)

  // Keyed by the row's id, since two rows of one material share their item code.
  const ticks = useTicks(() => draft.rows, undefined, { keyOf: ({ id }) => id })
  const selectedRows = () => (ticks.ticked.value.length ? ticks.ticked.value : draft.rows)
  function rowsToRequest() {
    const openRows = edition.omitsRequested && !ticks.ticked.value.length ? draft.rows.filter(isWanted) : []
    // Without open rows all rows are taken, so that `requestFault` can report their zero
    // quantities.
    return openRows.length ? openRows : selectedRows()
  }

  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await waitForLookups(() => draft))) return
    const rows = rowsToRequest()
    const fault = requestFault(rows, mayExceed())
    if (fault) return showError(fault, toastOptions)
    try {
      // Built before the ticks are cleared below, as `isChecked` depends on them.
      const request = pickRequest(task(), rows, { isChecked: ticks.ticked.value.length > 0, mayExceed: mayExceed() })
      const reply = await book(() => service.requestMaterial(request), `${task().productionOrderCode} 领料`)
      if (!reply) return
      ticks.clear()
      markSaved()
      toast('领料成功!', { icon: 'success' })
    } finally {
      // Also runs after a failure or without a reply, since the request may have taken effect all
      // the same.
      await stored.reload()
    }
  }, [stored])

  return {
    stored,
    draft,
    ticks,
    busy,
    submit,
    checkQuantity(row: MaterialRow) {
      const fault = takeQuantity(row, mayExceed())
      if (fault) showInputError(fault, toastOptions)
    },
    fillForSets(sets: number) {
      // Fills the ticked rows, or all if none is ticked. Refused rows are cleared, the others keep
      // their new quantity.
      const refusedNames = takeSets(selectedRows(), sets, mayExceed())
      if (refusedNames.length) showError(`${refusedNames.join(',')}${beyondPlan}!`, toastOptions)
    },
  }
}
