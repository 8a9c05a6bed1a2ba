import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import type { InventoryService, StockInWorkRequest } from '../service'

/**
 * Books goods that come in. What the service has doubts about it answers with a question in place of data; once the user
 * agrees, the same goods are sent again. Without a reply nothing was booked.
 */
export async function sendOrAsk(send: (agreed: boolean) => Promise<ApiResponse>): Promise<ApiResponse | undefined> {
  for (let agreed = false; ; agreed = true) {
    const reply = await send(agreed)
    if (reply.data) return reply
    if (!(await askUser(reply.msg))) return undefined
  }
}

/** Whoever agrees to a question wants the goods booked, also where they were only to be kept for later. */
export const bookWork = (service: InventoryService, request: StockInWorkRequest) =>
  sendOrAsk(agreed => service.createStockInWork(agreed ? { ...request, canEditFlag: true, operationType: 'confirmed' } : request))
