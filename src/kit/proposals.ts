import { onBeforeMount } from 'vue'
import { usePage } from './pages/usePage'
import { renew, useReply, type Reply } from './reply'
import { isAlike } from './typed'

interface Ways<Basis> {
  /** Whether the user has entered something, also who did it and when. */
  isTouched: () => boolean
  /** The form begins with what is proposed now: at first, and anew as long as nothing was entered. The user stays on his tab. */
  begin: (basis: Basis) => unknown
  /** Something was entered: only what limits it, and what is shown beside it, is taken over. */
  limit: (basis: Basis, before: Basis) => unknown
  /** Has it asked for each time the form comes into sight: with its page, if nothing else is said. */
  whenShown?: (handler: () => unknown) => unknown
}

/**
 * What a form proposes, such as a report what is still open of its task. That changes while the phone sleeps, so it is asked for each
 * time the form comes into sight. A button that sends the form names it, and then waits for what is on its way.
 */
export function useProposals<Basis extends object>(
  ask: () => Promise<Basis | null | undefined>,
  { isTouched, begin, limit, whenShown = usePage().onShow }: Ways<Basis>,
): Reply<Basis | null> & { ask(): Promise<boolean> } {
  let before: Basis | undefined
  let wasTouched = false

  const reply = useReply<Basis | null>(
    async () => {
      const found = await ask()
      // By now: something may have been entered since it was asked for.
      wasTouched = isTouched()
      return found
    },
    null,
    () => {
      const basis = reply.data as Basis
      if (before && wasTouched) limit(basis, before)
      else begin(basis)
      before = basis
    },
  )
  onBeforeMount(() => whenShown(() => void renew(reply)))

  return Object.assign(reply, { holdsWork: true })
}

/**
 * For fields that speak of the present, such as day and shift: they follow it until the user has chosen one of them. What was chosen
 * belongs together.
 */
export function untilChosen<Fields extends object>(form: () => Fields) {
  let proposed: Partial<Fields> | undefined
  return function propose(now: Partial<Fields>) {
    const shown = form()
    if (proposed && !isAlike({ ...shown, ...proposed }, shown)) return
    proposed = { ...now }
    Object.assign(shown, now)
  }
}
