import type { ApiResponse } from '@/api/request'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import { stockInSubjects } from '../documents/bookedLines'
import type { InventoryService, OperationType, StockInWorkRequest } from '../service'

type Send = (isConfirmed: boolean) => Promise<ApiResponse | undefined>

/**
 * Sends a stock-in request. An answer without data is a warning: if the user confirms it, the request is sent once more. Returns
 * undefined if nothing was booked.
 */
export async function sendWithConfirmation(send: Send): Promise<ApiResponse | undefined> {
  for (let isConfirmed = false; ; isConfirmed = true) {
    const reply = await send(isConfirmed)
    if (!reply || reply.data) return reply
    if (!(await askUser(reply.msg))) return undefined
  }
}

/** Returns the function that saves or books the lines of a stock-in document. */
export function useStockInSubmit(service: InventoryService) {
  const book = useBooking()

  function sendWork(request: StockInWorkRequest) {
    const send = () => service.createStockInWork(request)
    // Saving a draft does not change the stock, however often it is sent.
    return request.operationType === 'draft' ? send() : book(send, stockInSubjects(request.stockInWorkDetailCommandList))
  }

  /**
   * Confirming a warning books the goods, even if they were only to be saved as a draft. `fault`: the reason why they cannot be
   * booked yet.
   */
  return async function submit(request: StockInWorkRequest, fault?: string) {
    let operationType: OperationType = request.operationType
    const reply = await sendWithConfirmation(async isConfirmed => {
      if (!isConfirmed) return sendWork(request)
      if (fault) return void showError(fault, { duration: 2500 })
      operationType = 'confirmed'
      return sendWork({ ...request, canEditFlag: true, operationType })
    })
    return reply && { msg: reply.msg, operationType }
  }
}
