import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import type { Reply } from '@/kit/reply'
import type { RepairOrder } from '../records'

interface StoredForm {
  stored: Reply<Partial<RepairOrder> | null>
  isStored: () => boolean
}

/**
 * Sends the form over an order that is stored already. Where the answer is lost, the order tells whether it took effect: saved, it
 * holds what was typed; submitted, it has another state.
 */
export function sendStored({ stored, isStored }: StoredForm, send: () => Promise<ApiResponse>, submits: boolean) {
  const before = stored.data?.repairStatus
  return sendAndLook(send, async () => (await stored.again()) && (submits ? stored.data?.repairStatus !== before : isStored()))
}
