/*
 * Asks the user to confirm an order action, sends it and then reloads the page data. Approval and
 * the last inspection leave early to handlers of their own, without the question asked here. The
 * other actions go through `send`, by the name in `does` or, without one, as a change of status.
 */
import { sendAndVerify, useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import type { OrderReportQuery } from '../records'
import { workOrders } from '../service'
import { hasStatus, statusOf, type OrderAction } from '../statuses'
import { useLastInspection } from '../useLastInspection'
import type { OrderWork } from './useOrderWork'

/** Runs the actions on a whole order. */
export function useOrderActions({ order, renewAll }: OrderWork, approve: (query: OrderReportQuery) => void) {
  const { run: inspectLast } = useLastInspection(renewAll)
  const book = useBooking()

  const send = {
    async change(orderCode: string, orderStatus: number, text: string) {
      // The second function reloads the order and looks for the requested status, so `order.data`
      // is read only after a reload that gave a result.
      await sendAndVerify(
        () => workOrders.changeStatus({ orderCode, orderStatus }),
        async () => (await order.reload()) && hasStatus(order.data!, orderStatus),
      )
      toast(`${text}成功`, { icon: 'success' })
    },
    async inspectFirst(orderCode: string) {
      const reply = await book(() => workOrders.firstInspection([orderCode]), `${orderCode} 首检`)
      if (reply) toast('首检成功', { icon: 'success' })
    },
    async derive(orderCode: string) {
      const reply = await book(() => workOrders.derive({ orderCode }), `${orderCode} 派生`)
      if (reply) toast(`派生成功，新工单 ${reply.data ?? ''}`, { icon: 'success', duration: 4000 })
    },
  }

  return useSubmit(
    async ({ text, status, does }: OrderAction) => {
      const { orderCode } = order.data!
      if (does === 'approve') return approve({ orderCode })
      if (does === 'inspectLast') return inspectLast(order.data!)
      // Only a plain change of status can name the next status in the question.
      const nextStatusText = does ? '' : ` 将变为“${statusOf({ orderCode, orderStatus: status }).text || '未发布'}”`
      if (!(await askUser(`确定${text}吗？\n工单 ${orderCode}${nextStatusText}`))) return
      try {
        await (does ? send[does](orderCode) : send.change(orderCode, status, text))
      } finally {
        // Also runs after a failure, since a request may have taken effect although its answer was
        // lost.
        await renewAll()
      }
    },
    [order],
  )
}
