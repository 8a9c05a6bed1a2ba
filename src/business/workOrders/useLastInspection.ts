import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import type { WorkOrder } from './records'
import { workOrders } from './service'

/** Requests the final inspection of an order. `reload`: reloads the order or its list afterwards. */
export function useLastInspection(reload: () => unknown) {
  const book = useBooking()
  return useSubmit(async ({ orderCode }: WorkOrder) => {
    if (!(await askUser(`确定终检吗？\n工单 ${orderCode}`))) return
    try {
      const send = () => workOrders.lastInspection([orderCode])
      if (await book(send, `${orderCode} 终检`)) toast('终检 成功!', { icon: 'success' })
    } finally {
      await reload()
    }
  })
}
