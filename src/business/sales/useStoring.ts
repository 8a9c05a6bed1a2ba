import type { ApiResponse } from '@/api/request'
import { sendAndVerify, useBooking } from '@/kit/booking'
import type { Reply } from '@/kit/reply'

/** A document as the service returns it. */
export interface StoredDocument {
  id: string
  omState: string
  approvalInstanceId?: string
}

/** How to find out whether a document is stored already. */
export interface StoredLookup<Stored> {
  /** The document as it was last loaded. Its data has no `id` for a new document. */
  stored?: Reply<Stored | null>
  load?: () => Promise<Stored | null>
  /** For documents with drafts: whether the stored document contains everything that the user has entered. */
  hasFormContent?: (storedDocument: Stored) => boolean | Promise<boolean>
}
/** `subject`: identifies a new document, which has no id yet, by its type and customer. */
export interface Subject {
  subject: () => string
}

const progressOf = ({ omState, approvalInstanceId }: StoredDocument) => [omState, approvalInstanceId ?? ''].join()

/**
 * Sends a document to the service. Returns undefined if an earlier answer was lost and the user declines to send
 * again. If the answer for a stored document is lost, the document is loaded to see whether the call took effect.
 * `isSubmission`: submits it instead of saving a draft.
 */
export function useStoring<Stored extends StoredDocument>({
  stored,
  load,
  hasFormContent = () => false,
  subject,
}: StoredLookup<Stored> & Subject) {
  const book = useBooking()

  return async function store<Data>(
    call: () => Promise<ApiResponse<Data>>,
    isSubmission: boolean,
  ): Promise<ApiResponse<Data | null> | undefined> {
    const loadedDocument = stored?.data
    const name = loadedDocument?.id || subject()
    let isLookedUp = false
    let hasProgressed = false

    /** Whether the document is stored as it was sent. A colleague may also have submitted it meanwhile. */
    async function hasTakenEffect() {
      const storedDocument = await load?.()
      if (!storedDocument) return false
      isLookedUp = true
      hasProgressed = progressOf(storedDocument) !== progressOf(loadedDocument!)
      return isSubmission ? hasProgressed : hasFormContent(storedDocument)
    }
    const send = async () =>
      loadedDocument?.id ? ((await sendAndVerify(call, hasTakenEffect)) ?? { code: 200, data: null, msg: '' }) : call()

    // A stored document was loaded just before, and shows whether an earlier call with a lost answer took effect.
    if (loadedDocument?.id) book.settle(name)
    try {
      return await book(send, name)
    } catch (error) {
      if (isLookedUp) book.settle(name)
      if (hasProgressed) await stored!.reload()
      throw error
    }
  }
}
