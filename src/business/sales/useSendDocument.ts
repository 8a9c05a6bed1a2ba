import { computed, ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import type { ApprovalChoice } from '@/components/approval/flow'
import { settled } from '@/kit/notices/settled'
import { usePage } from '@/kit/pages/usePage'
import { useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { warned } from './service'
import { useStoring, type Found, type Storing, type Subject } from './useStoring'
import type { acceptedOf } from './warning'

export interface SentDocument<Stored> extends Storing<Stored> {
  /** Whether it can be sent as it is. Tells the user what he has to mend. */
  isComplete: () => boolean
  /** Replies without which it cannot be sent. */
  needs: Reply<unknown>[]
  wasKept: () => void
  /** How the page is left once it was sent. */
  leaving?: { delay: number }
}
interface Ways<Stored> extends SentDocument<Stored>, Subject {
  /** Whether it has to go through an approval, where that may be. */
  asksApproval?: () => Promise<{ data: boolean | null }>
  /** Gives it to the service. `submits`: it is not only kept as a draft. */
  call: (submits: boolean, approval?: ApprovalChoice) => Promise<ApiResponse<string[] | string | null>>
  /** Where the service may warn of something: what the user has accepted. */
  accepted?: ReturnType<typeof acceptedOf>
}

/** Keeps what is delivered or returned as a draft, or sends it: then it goes through an approval where it needs one. */
export function useSendDocument<Stored extends Found>(
  form: object,
  { isComplete, needs, wasKept, leaving, asksApproval, call, accepted, ...storing }: Ways<Stored>,
) {
  const { leaveWith } = usePage()
  const store = useStoring(storing)

  async function send(submits: boolean, approval?: ApprovalChoice): Promise<unknown> {
    const reply = await store(() => call(submits, approval), submits)
    // The user does not want to send it once more, or not against a warning.
    if (!reply || (accepted && !(await accepted.goesOn(reply)))) return
    if (reply.code === warned) return send(submits, approval)
    wasKept()
    return leaveWith(reply.msg || '操作成功', leaving)
  }

  const allNeeds = storing.stored ? [storing.stored, ...needs] : needs
  // A photo that arrives after the tap is the user's own.
  const isReady = async () => (await settled(() => ({ ...form, files: [] }))) && isComplete()
  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(false), allNeeds)

  const needsApproval = useReply(async () => (await asksApproval!()).data, false)
  if (asksApproval) void needsApproval.ask()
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
