import { deleteFromForm } from '@/components/lists/deleteEntries'
import { useSubmit } from '@/kit/submit'
import type { ArrivalLine } from '../records'
import type { PurchasingService } from '../service'
import type { ArrivalDraft } from './useArrivalDraft'

/** Deletes a line of an arrival. A line without an id was never stored and only exists in the form. */
export const useDeleteLine = (service: Pick<PurchasingService, 'deleteLine'>, { arrival, form, fill }: ArrivalDraft) =>
  useSubmit(async ({ id, row_id }: ArrivalLine) => {
    const isDeletedLine = (line: ArrivalLine) => line.id === id && line.row_id === row_id
    if (id)
      await deleteFromForm({ stored: arrival, fill }, form, 'purchaseArrivalDetailInfoVOS', isDeletedLine, () =>
        service.deleteLine(id),
      )
    else form.purchaseArrivalDetailInfoVOS = form.purchaseArrivalDetailInfoVOS?.filter(line => !isDeletedLine(line))
  })
