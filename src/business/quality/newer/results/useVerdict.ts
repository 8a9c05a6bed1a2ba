import { shallowRef } from 'vue'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import { isDone } from '../kinds'
import type { InspectionResult } from '../records'
import { doubtOf, verdictFault } from './rules'
import { sentResult, verdictOf } from './verdict'
import type { ResultWay } from './way'

/** Sends a result. `wasKept` is to be called as soon as the service has it, before the page goes. */
export type SendResult = (result: InspectionResult, wasKept: () => unknown) => Promise<unknown>

/** What an inspector says of a whole inspection: from the stored record until it is sent. `close`: what he leaves, if it is only a panel. */
export function useVerdict(
  way: ResultWay,
  ask: () => Promise<InspectionResult | null | undefined>,
  send: SendResult,
  close?: () => unknown,
) {
  const {
    stored,
    draft: verdict,
    isOpen,
    wasKept,
  } = useDraft(ask, record => verdictOf(record, way), {
    phaseOf: record => !isDone(record),
    closed: '该检验单已完成，不能再修改',
    isToChange: true,
    close,
  })

  /** Why it was not sent, anew for each try. Then all that is wrong shows at the fields. */
  const refusal = shallowRef<{ fault: string }>()
  const { run: submit, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!(await settled())) return
    const fault = verdictFault(verdict, way)
    refusal.value = fault ? { fault } : undefined
    if (fault) return refuse(fault, { duration: 2500 })
    const doubt = doubtOf(verdict)
    if (doubt && !(await askUser(doubt))) return undefined
    return send(sentResult(stored.data!, verdict), wasKept)
  }, [stored])

  return { stored, isOpen, verdict, refusal, submit, busy }
}
