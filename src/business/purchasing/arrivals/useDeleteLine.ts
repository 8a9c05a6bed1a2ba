import type { Ref } from 'vue'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { deleteAndLook } from '../deleteAndLook'
import type { ArrivalLine, PurchaseArrival } from '../records'
import type { PurchasingService } from '../service'

/** Takes a line off an arrival. One that was never stored has no id, and only the form knows it. */
export const useDeleteLine = (
  service: Pick<PurchasingService, 'deleteLine'>,
  form: Ref<PurchaseArrival | undefined>,
  arrival: Reply<unknown>,
) =>
  useSubmit(async ({ id, row_id }: ArrivalLine) => {
    const lines = () => form.value?.purchaseArrivalDetailInfoVOS ?? []
    const isIt = (line: ArrivalLine) => line.id === id && line.row_id === row_id
    if (id)
      await deleteAndLook(
        () => service.deleteLine(id),
        arrival.again,
        () => lines().some(isIt),
      )
    form.value!.purchaseArrivalDetailInfoVOS = lines().filter(line => !isIt(line))
  })
