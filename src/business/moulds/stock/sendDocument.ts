import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import type { Reply } from '@/kit/reply'

/**
 * Sends the form over a stored document. Where the answer is lost, the document tells whether it took effect: once submitted it has
 * another state, and one that was only saved `holds` what was entered.
 */
export function sendDocument<Document extends { status?: string }>(
  stored: Reply<Document | null>,
  send: () => Promise<ApiResponse>,
  submits: boolean,
  holds: (now: Document) => boolean,
) {
  const before = stored.data?.status
  return sendAndLook(send, async () => {
    const now = (await stored.again()) && stored.data
    return !!now && (submits ? now.status !== before : holds(now))
  })
}
