import { useBooking } from '@/kit/booking'
import { linesOut } from '../documents/bookedLines'
import type { InventoryService, StockOutWorkRequest } from '../service'

/** Sends the work on a document. Nothing: the user did not want to send it again. */
export function useStockOutSubmit(service: InventoryService) {
  const book = useBooking()
  return function submit(request: StockOutWorkRequest) {
    const send = () => service.stockOutWork(request)
    // What is only kept for later takes nothing from the stock, however often it is sent.
    return request.operationType === 'draft' ? send() : book(send, linesOut(request))
  }
}
