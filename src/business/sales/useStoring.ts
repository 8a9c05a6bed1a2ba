import type { ApiResponse } from '@/api/request'
import { sendAndLook, useBooking } from '@/kit/booking'
import type { Reply } from '@/kit/reply'

/** A document as the service gives it. */
export interface Found {
  id: string
  omState: string
  approvalInstanceId?: string
}

/** How a document is found again, where it may be stored already. */
export interface Storing<Stored> {
  /** As it is stored, if it is. */
  stored?: Reply<Stored | null>
  load?: () => Promise<Stored | null>
  /** Where it can be kept as a draft: whether what was found has all that was written. */
  isKept?: (found: Stored) => boolean | Promise<boolean>
}
/** `subject`: what a new one is, and for whom, since it has no id yet. */
export interface Subject {
  subject: () => string
}

const progressOf = ({ omState, approvalInstanceId }: Found) => [omState, approvalInstanceId ?? ''].join()

/**
 * Gives a written document to the service by a call; nothing: the user does not want to send it once more. After a lost answer, a stored
 * one is looked up. `submits`: it goes on its way, and is not only kept.
 */
export function useStoring<Stored extends Found>({ stored, load, isKept = () => false, subject }: Storing<Stored> & Subject) {
  const book = useBooking()

  return async function store<Data>(
    call: () => Promise<ApiResponse<Data>>,
    submits: boolean,
  ): Promise<ApiResponse<Data | null> | undefined> {
    const before = stored?.data
    const name = before?.id || subject()
    let isLookedUp = false
    let isSentOn = false

    /** Somebody else may have sent it on meanwhile. */
    async function isThere() {
      const found = await load?.()
      if (!found) return false
      isLookedUp = true
      isSentOn = progressOf(found) !== progressOf(before!)
      return submits ? isSentOn : isKept(found)
    }
    const send = async () => (before?.id ? ((await sendAndLook(call, isThere)) ?? { code: 200, data: null, msg: '' }) : call())

    // It was asked for before this, and so says itself what has become of the last time.
    if (before?.id) book.settle(name)
    try {
      return await book(send, name)
    } catch (error) {
      if (isLookedUp) book.settle(name)
      if (isSentOn) await stored!.again()
      throw error
    }
  }
}
