import { useBooking } from '@/kit/booking'
import { stockOutSubjects } from '../documents/bookedLines'
import type { InventoryService, StockOutWorkRequest } from '../service'

/**
 * Returns the function that saves or books a stock-out. Its result is undefined if the user declines to repeat a lost request.
 */
export function useStockOutSubmit(service: InventoryService) {
  const book = useBooking()
  return function submit(request: StockOutWorkRequest) {
    const send = () => service.stockOutWork(request)
    // Saving a draft does not change the stock, however often it is sent.
    return request.operationType === 'draft' ? send() : book(send, stockOutSubjects(request))
  }
}
