import type { ApiResponse } from '@/api/request'
import { sendAndVerify } from '@/kit/booking'
import type { Reply } from '@/kit/reply'

interface SendOptions<Stored> {
  /** Field whose value changes when the record is submitted. */
  state: keyof Stored & string
  isSubmission: boolean
  /** Whether the stored record has all entries. A new state alone does not prove it, since reading a record may change it too. */
  isStored: (storedRecord: Stored) => boolean
}

/** Sends the form of a stored record. If the answer is lost, the record is reloaded to see whether the call has taken effect. */
export function sendStored<Stored extends object>(
  stored: Reply<Stored | null>,
  send: () => Promise<ApiResponse>,
  { state, isSubmission, isStored }: SendOptions<Stored>,
) {
  const stateBefore = stored.data?.[state]
  return sendAndVerify(send, async () => {
    const storedRecord = (await stored.reload()) && stored.data
    return !!storedRecord && (!isSubmission || String(storedRecord[state]) !== String(stateBefore)) && isStored(storedRecord)
  })
}
