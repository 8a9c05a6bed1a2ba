import { onBeforeMount } from 'vue'
import { usePage } from './pages/usePage'
import { loadOrReload, useReply, type Reply } from './reply'
import { isAlike } from './mergeForm'

interface ProposalOptions<Proposal> {
  /** Whether the user has entered anything, including who did the work and when. */
  isTouched: () => boolean
  /**
   * Fills the form with the proposal: first, and again as long as the user has entered nothing. It must not switch the open tab.
   */
  applyProposal: (proposal: Proposal) => unknown
  /**
   * Called instead of `applyProposal` once the user has entered something: updates only the limits and what is shown beside the
   * input.
   */
  updateLimits: (proposal: Proposal, before: Proposal) => unknown
  /** Calls a handler each time the form comes into sight. Default: each time its page does. */
  registerOnShow?: (handler: () => unknown) => unknown
}

/**
 * Loads what a form proposes, such as the open quantity of the task in a report. It may change while the phone sleeps, so it is
 * loaded each time the form comes into sight. The `useSubmit` of the form is given this reply, and then waits for it.
 */
export function useProposals<Proposal extends object>(
  load: () => Promise<Proposal | null | undefined>,
  { isTouched, applyProposal, updateLimits, registerOnShow = usePage().onShow }: ProposalOptions<Proposal>,
): Reply<Proposal | null> & { ask(): Promise<boolean> } {
  let lastProposal: Proposal | undefined
  let wasTouched = false

  const reply = useReply<Proposal | null>(
    async () => {
      const proposal = await load()
      // Checked after the answer, since the user may have entered something while it was loading.
      wasTouched = isTouched()
      return proposal
    },
    null,
    () => {
      const proposal = reply.data as Proposal
      if (lastProposal && wasTouched) updateLimits(proposal, lastProposal)
      else applyProposal(proposal)
      lastProposal = proposal
    },
  )
  onBeforeMount(() => registerOnShow(() => void loadOrReload(reply)))

  return Object.assign(reply, { hasForm: true })
}

/**
 * Returns a function that updates fields such as day and shift until the user has changed one of them. Then all of them stay,
 * since they belong together.
 */
export function updateUntilEdited<Fields extends object>(form: () => Fields) {
  let lastProposal: Partial<Fields> | undefined
  return function propose(current: Partial<Fields>) {
    const fields = form()
    if (lastProposal && !isAlike({ ...fields, ...lastProposal }, fields)) return
    lastProposal = { ...current }
    Object.assign(fields, current)
  }
}
