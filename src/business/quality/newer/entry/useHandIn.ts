import { ref } from 'vue'
import { useBooking } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { askToSubmitPatrol } from '../../entry/askToSubmitPatrol'
import type { InspectionEdition } from '../edition'
import { resultSubject } from '../kinds'
import { itemEntry } from '../links'
import type { InspectionResult } from '../records'

/** Submits an inspection, or one period of a patrol, and leaves the page. `findBad` returns the names of the NG items. */
export function useHandIn({ service }: InspectionEdition, findBad: () => Promise<string[]>) {
  const { query, goBack, toastAndGoBack } = usePage(itemEntry)
  const { type, timeCount, dataInfo: patrol } = query
  const book = useBooking()
  /** Names of the NG items, shown in a dialog until the page closes. */
  const badNames = ref<string[]>([])

  /** `markSaved` tells the result form that the service has stored it. */
  async function submitInspection(result: InspectionResult, markSaved?: () => unknown) {
    if (!(await book(() => service.submit(result), resultSubject(query)))) return
    markSaved?.()
    toast('提交成功', { icon: 'success' })
    badNames.value = await findBad().catch(error => {
      ignoreReportedError(error)
      return []
    })
    // Closes two pages, since the detail page below still shows the inspection as open.
    await (badNames.value.length ? toastAndGoBack('', { pages: 2, delay: 2000 }) : toastAndGoBack('提交成功', { pages: 2 }))
  }

  async function submitPeriod(result: InspectionResult, markSaved?: () => unknown) {
    if (!(await book(() => service.submitPeriod(result), resultSubject(query)))) return
    markSaved?.()
    const isLast = patrol && Number(timeCount) <= 1
    const submitPatrol = () => book(() => service.complete(patrol!), resultSubject(patrol!)).catch(ignoreReportedError)
    // The period is submitted in any case, so the page closes. The patrol can be submitted from the list.
    if (isLast && (await askToSubmitPatrol()) && !(await submitPatrol())) return goBack()
    await toastAndGoBack('提交成功')
  }

  return { badNames, submit: type === 'ipqc' ? submitPeriod : submitInspection }
}
