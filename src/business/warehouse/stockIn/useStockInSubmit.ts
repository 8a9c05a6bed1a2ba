import type { ApiResponse } from '@/api/request'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse } from '@/kit/notices/toast'
import { linesIn } from '../documents/bookedLines'
import type { InventoryService, OperationType, StockInWorkRequest } from '../service'

type Send = (agreed: boolean) => Promise<ApiResponse | undefined>

/**
 * Books goods that come in. What the service has doubts about it answers with a question in place of data; once the user
 * agrees, the same goods are sent again. Without a reply nothing was booked.
 */
export async function sendOrAsk(send: Send): Promise<ApiResponse | undefined> {
  for (let agreed = false; ; agreed = true) {
    const reply = await send(agreed)
    if (!reply || reply.data) return reply
    if (!(await askUser(reply.msg))) return undefined
  }
}

/** Sends the work on a document, and tells what became of it. */
export function useStockInSubmit(service: InventoryService) {
  const book = useBooking()

  function sendWork(request: StockInWorkRequest) {
    const send = () => service.createStockInWork(request)
    // What is only kept for later brings nothing into the stock, however often it is sent.
    return request.operationType === 'draft' ? send() : book(send, linesIn(request.stockInWorkDetailCommandList))
  }

  /**
   * Whoever agrees to a question wants the goods booked, also where they were only to be kept for later: `fault` is what is
   * wrong with them then.
   */
  return async function submit(request: StockInWorkRequest, fault?: string) {
    let operationType: OperationType = request.operationType
    const reply = await sendOrAsk(async agreed => {
      if (!agreed) return sendWork(request)
      if (fault) return void refuse(fault, { duration: 2500 })
      operationType = 'confirmed'
      return sendWork({ ...request, canEditFlag: true, operationType })
    })
    return reply && { msg: reply.msg, operationType }
  }
}
