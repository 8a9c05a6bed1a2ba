import { shallowRef } from 'vue'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import { isDone } from '../kinds'
import type { InspectionResult } from '../records'
import { doubtOf, verdictFault } from './rules'
import { resultBody, verdictOf } from './verdict'
import type { VerdictFormSettings } from './formSettings'

/** Sends a result. `markSaved` has to be called once the service has stored it, before the page closes. */
export type SendResult = (result: InspectionResult, markSaved: () => unknown) => Promise<unknown>

/** Form for the overall result of an inspection. `close` closes the form, if it is a panel on a page. */
export function useVerdict(
  settings: VerdictFormSettings,
  ask: () => Promise<InspectionResult | null | undefined>,
  send: SendResult,
  close?: () => unknown,
) {
  const {
    stored,
    draft: verdict,
    isOpen,
    markSaved,
  } = useDraft(ask, record => verdictOf(record, settings), {
    phaseOf: record => !isDone(record),
    closedMessage: '该检验单已完成，不能再修改',
    isForEditing: true,
    closePanel: close,
  })

  /** Fault that kept the form from being sent: a new object for each attempt, so that the form scrolls to the fault again. */
  const refusal = shallowRef<{ fault: string }>()
  const { run: submit, busy } = useSubmit(async () => {
    // Waits for uploads that are still running, since the files are sent too.
    if (!(await waitForLookups())) return
    const fault = verdictFault(verdict, settings)
    refusal.value = fault ? { fault } : undefined
    if (fault) return showError(fault, { duration: 2500 })
    const doubt = doubtOf(verdict)
    if (doubt && !(await askUser(doubt))) return undefined
    return send(resultBody(stored.data!, verdict), markSaved)
  }, [stored])

  return { stored, isOpen, verdict, refusal, submit, busy }
}
