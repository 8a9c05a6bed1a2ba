import { reactive, ref, shallowRef } from 'vue'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { InspectionResult } from '../records'
import { verdictFault } from './rules'
import { sentResult, verdictOf, type Verdict } from './verdict'
import type { ResultWay } from './way'

/** What an inspector says of a whole inspection: from the stored record until it is sent. */
export function useVerdict(
  way: ResultWay,
  ask: () => Promise<InspectionResult | null | undefined>,
  send: (result: InspectionResult) => Promise<unknown>,
) {
  const verdict = reactive({}) as Verdict
  const known = ref('')
  const stored = useReply<InspectionResult | null>(ask, null, record => {
    Object.assign(verdict, verdictOf(record, way))
    known.value = JSON.stringify(verdict)
  })
  void stored.ask()

  /** Why it was not sent, anew for each try. Then all that is wrong shows at the fields. */
  const refusal = shallowRef<{ fault: string }>()
  const { run: submit, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!(await settled())) return
    const fault = verdictFault(verdict, way)
    refusal.value = fault ? { fault } : undefined
    if (fault) return refuse(fault, { duration: 2500 })
    return send(sentResult(stored.data!, verdict))
  }, [stored])

  return { stored, verdict, refusal, submit, busy, isUnsaved: () => !!stored.data && known.value !== JSON.stringify(verdict) }
}
