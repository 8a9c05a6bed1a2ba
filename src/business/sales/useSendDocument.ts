import { computed, ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import type { ApprovalChoice } from '@/components/approval/flow'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { usePage } from '@/kit/pages/usePage'
import { useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { warningCode } from './service'
import { useStoring, type StoredDocument, type StoredLookup, type Subject } from './useStoring'
import type { warningConsent } from './warning'

export interface DocumentToSend<Stored> extends StoredLookup<Stored> {
  /** Whether the document can be sent. Shows the user the first error if not. */
  isComplete: () => boolean
  /** Replies that are required before the document can be sent. */
  needs: Reply<unknown>[]
  markSaved: () => void
  /** Options for leaving the page after the document was sent. */
  leaveOptions?: { delay: number }
}
interface Options<Stored> extends DocumentToSend<Stored>, Subject {
  /** Asks the service whether the document needs an approval. Omitted if it never does. */
  queryRequiredApproval?: () => Promise<{ data: boolean | null }>
  /** Sends the document to the service. `isSubmission`: submits it instead of saving a draft. */
  call: (isSubmission: boolean, approval?: ApprovalChoice) => Promise<ApiResponse<string[] | string | null>>
  /** Asks the user about warnings of the service. Omitted if it never warns. */
  consent?: ReturnType<typeof warningConsent>
}

/** Saves a delivery or a return as a draft, or submits it, with an approval if one is required. */
export function useSendDocument<Stored extends StoredDocument>(
  form: object,
  { isComplete, needs, markSaved, leaveOptions, queryRequiredApproval, call, consent, ...storing }: Options<Stored>,
) {
  const { toastAndGoBack } = usePage()
  const store = useStoring(storing)

  async function send(isSubmission: boolean, approval?: ApprovalChoice): Promise<unknown> {
    const reply = await store(() => call(isSubmission, approval), isSubmission)
    // The user has declined to send the document again after a lost answer, or in spite of a warning.
    if (!reply || (consent && !(await consent.canContinue(reply)))) return
    if (reply.code === warningCode) return send(isSubmission, approval)
    markSaved()
    return toastAndGoBack(reply.msg || '操作成功', leaveOptions)
  }

  const allNeeds = storing.stored ? [storing.stored, ...needs] : needs
  // Files are ignored: a photo whose upload ends after the tap is no change that the user has to review.
  const isReady = async () => (await waitForLookups(() => ({ ...form, files: [] }))) && isComplete()
  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(false), allNeeds)

  const needsApproval = useReply(async () => (await queryRequiredApproval!()).data, false)
  if (queryRequiredApproval) void needsApproval.ask()
  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (!(await isReady())) return
      if (needsApproval.data && !approval) isApproving.value = true
      else await send(true, approval)
    },
    [...allNeeds, needsApproval],
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
