import { useTicks } from '@/components/lists/useTicks'
import { refuseTyped } from '@/components/form/refuseTyped'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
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

const told = { duration: 3000 }

/** The material that somebody asks for a task. What others have asked for meanwhile counts, and what he has typed stays. */
export function useMaterialRequest({ edition, service, basis, onTab, holdTyped }: TaskWork) {
  const task = () => basis.data!.task
  const mayExceed = () => !!edition.mayRequestMore?.(basis.data!.settings)

  const { stored, draft, wasKept, isUnsaved } = useDraft<RouteMaterial[], { rows: MaterialRow[] }>(
    async () => (await service.getRouteOpMaterial(processOf(task()))).data ?? [],
    found => ({ rows: materialRows(found) }),
    {
      start: { rows: [] },
      whenShown: handler => onTab('feeding', handler),
      // It is only proposed, and what the warehouse has issued of earlier requests changes nothing for this one.
      besides: ['quantity', 'stockOutQty', 'lastestPickTime'],
      // An emptied quantity is none that was typed.
      taken(): void {
        for (const row of draft.rows) if (row.quantity === '') row.quantity = proposedQuantity(row.material)
      },
    },
  )
  holdTyped(isUnsaved)

  const ticks = useTicks(() => draft.rows, undefined, { keyOf: ({ id }) => id })
  const chosen = () => (ticks.ticked.value.length ? ticks.ticked.value : draft.rows)
  function requested() {
    const wanted = edition.skipsRequested && !ticks.ticked.value.length ? draft.rows.filter(isWanted) : []
    return wanted.length ? wanted : chosen()
  }

  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await settled(() => draft))) return
    const rows = requested()
    const fault = requestFault(rows, mayExceed())
    if (fault) return refuse(fault, told)
    try {
      const request = pickRequest(task(), rows, { isChecked: ticks.ticked.value.length > 0, mayExceed: mayExceed() })
      const sent = await book(() => service.requestMaterial(request), `${task().productionOrderCode} 领料`)
      if (!sent) return
      ticks.clear()
      wasKept()
      toast('领料成功!', { icon: 'success' })
    } finally {
      await stored.again()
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
      if (fault) refuseTyped(fault, told)
    },
    fillForSets(sets: number) {
      const refused = takeSets(chosen(), sets, mayExceed())
      if (refused.length) refuse(`${refused.join(',')}${beyondPlan}!`, told)
    },
  }
}
