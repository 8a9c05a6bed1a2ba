import { deleteFromForm } from '@/components/lists/deleteAndLook'
import { useSubmit } from '@/kit/submit'
import type { ArrivalLine } from '../records'
import type { PurchasingService } from '../service'
import type { ArrivalDraft } from './useArrivalDraft'

/** Takes a line off an arrival. One that was never stored has no id, and only the form knows it. */
export const useDeleteLine = (service: Pick<PurchasingService, 'deleteLine'>, { arrival, form, fill }: ArrivalDraft) =>
  useSubmit(async ({ id, row_id }: ArrivalLine) => {
    const isIt = (line: ArrivalLine) => line.id === id && line.row_id === row_id
    if (id)
      await deleteFromForm({ stored: arrival, fill }, form, 'purchaseArrivalDetailInfoVOS', isIt, () => service.deleteLine(id))
    else form.purchaseArrivalDetailInfoVOS = form.purchaseArrivalDetailInfoVOS?.filter(line => !isIt(line))
  })
