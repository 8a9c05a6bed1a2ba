import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import type { Reply } from '@/kit/reply'

interface Form<Stored> {
  /** The field that has another value once the record was submitted. */
  state: keyof Stored & string
  submits: boolean
  /** Whether the record has what was entered. To read a record may change its state too, so that alone does not tell. */
  holds: (now: Stored) => boolean
}

/** Sends the form over a record that is stored already. Where the answer is lost, the record tells whether it took effect. */
export function sendStored<Stored extends object>(
  stored: Reply<Stored | null>,
  send: () => Promise<ApiResponse>,
  { state, submits, holds }: Form<Stored>,
) {
  const before = stored.data?.[state]
  return sendAndLook(send, async () => {
    const now = (await stored.again()) && stored.data
    return !!now && (!submits || String(now[state]) !== String(before)) && holds(now)
  })
}
