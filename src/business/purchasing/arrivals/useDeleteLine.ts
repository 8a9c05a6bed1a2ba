import type { Ref } from 'vue'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import type { ArrivalLine, PurchaseArrival } from '../records'
import type { PurchasingService } from '../service'

/** Takes a line off an arrival. One that was never stored has no id, and only the form knows it. */
export const useDeleteLine = (service: Pick<PurchasingService, 'deleteLine'>, form: Ref<PurchaseArrival | undefined>) =>
  useSubmit(async ({ id, row_id }: ArrivalLine) => {
    if (id) {
      const { msg } = await service.deleteLine(id)
      toast(msg || '操作成功', { icon: 'success' })
    }
    const { purchaseArrivalDetailInfoVOS: lines = [] } = form.value!
    form.value!.purchaseArrivalDetailInfoVOS = lines.filter(line => line.id !== id || line.row_id !== row_id)
  })
