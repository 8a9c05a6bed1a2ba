import { computed, ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import type { ApprovalChoice } from '@/components/approval/flow'
import { sendAndLook, useBooking } from '@/kit/booking'
import { leaveField } from '@/kit/leaveField'
import { settled } from '@/kit/notices/settled'
import { useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'

/** Gives a document to the service by a call; nothing: the user does not want to send it once more. */
export type Store = <Data>(call: () => Promise<ApiResponse<Data>>) => Promise<ApiResponse<Data | null> | undefined>

export interface SentDocument<Stored> {
  /** As it is stored, where that may be. */
  stored?: Reply<Stored | null>
  load?: () => Promise<Stored | null>
  /** Whether it can be sent as it is. Tells the user what he has to mend. */
  isComplete: () => boolean
  /** Replies without which it cannot be sent. */
  needs: Reply<unknown>[]
}
interface Ways<Stored> extends SentDocument<Stored> {
  /** Whether it has to go through an approval, where that may be. */
  asksApproval?: () => Promise<{ data: boolean | null }>
  /** Sends it, and leaves. `saves`: it is only kept as a draft. */
  send: (store: Store, saves: boolean, approval?: ApprovalChoice) => Promise<unknown>
}

/** Keeps what is delivered or returned as a draft, or sends it: then it goes through an approval where it needs one. */
export function useSendDocument<Stored extends { omState: string }>(
  form: { head: { id?: string; omState?: string } },
  { stored, load, isComplete, needs, asksApproval, send }: Ways<Stored>,
) {
  const book = useBooking()
  const allNeeds = stored ? [stored, ...needs] : needs
  /** A stored one can be looked up after a lost answer. It may also have gone on from elsewhere, and is then only read. */
  async function storeAgain<Data>(call: () => Promise<ApiResponse<Data>>): Promise<ApiResponse<Data | null>> {
    let hasGoneOn = false
    const look = async () => {
      const found = await load?.()
      return (hasGoneOn = !!found && found.omState !== form.head.omState)
    }
    try {
      return (await sendAndLook(call, look)) ?? { code: 200, data: null, msg: '' }
    } catch (error) {
      if (hasGoneOn) await stored?.again()
      throw error
    }
  }
  const store: Store = call => (form.head.id ? storeAgain(call) : book(call))

  const isReady = async () => leaveField() && (await settled(() => form)) && isComplete()
  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(store, true), allNeeds)

  const needsApproval = useReply(async () => (await asksApproval!()).data, false)
  if (asksApproval) void needsApproval.ask()
  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (!(await isReady())) return
      if (needsApproval.data && !approval) isApproving.value = true
      else await send(store, false, approval)
    },
    [...allNeeds, needsApproval],
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
