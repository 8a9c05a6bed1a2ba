import { deleteAndLook } from '@/components/lists/deleteAndLook'
import { useSubmit } from '@/kit/submit'
import type { ArrivalLine } from '../records'
import type { PurchasingService } from '../service'
import type { ArrivalDraft } from './useArrivalDraft'

/** Takes a line off an arrival. One that was never stored has no id, and only the form knows it. */
export const useDeleteLine = (service: Pick<PurchasingService, 'deleteLine'>, { arrival, form, fill }: ArrivalDraft) =>
  useSubmit(async ({ id, row_id }: ArrivalLine) => {
    const lines = () => form.purchaseArrivalDetailInfoVOS ?? []
    const isIt = (line: ArrivalLine) => line.id === id && line.row_id === row_id
    const remove = () => (form.purchaseArrivalDetailInfoVOS = lines().filter(line => !isIt(line)))
    if (!id) return void remove()
    await deleteAndLook(
      () => service.deleteLine(id),
      arrival.again,
      () => lines().some(isIt),
    )
    fill(remove)
    // The form has to come without it: lines added in place of its only one would count as that one, and stay away.
    await arrival.again()
  })
