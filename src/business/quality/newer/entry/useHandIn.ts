import { ref } from 'vue'
import { useBooking } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { askToSubmitPatrol } from '../../entry/askToSubmitPatrol'
import type { InspectionEdition } from '../edition'
import { resultOf } from '../kinds'
import { itemEntry } from '../links'
import type { InspectionResult } from '../records'

/** Hands in an inspection, or one period of a patrol, and goes back. `findBad` gives what then still has to be handled. */
export function useHandIn({ service }: InspectionEdition, findBad: () => Promise<string[]>) {
  const { query, goBack, leaveWith } = usePage(itemEntry)
  const { type, timeCount, dataInfo: patrol } = query
  const book = useBooking()
  /** Stands above the page while the user reads it. */
  const bad = ref<string[]>([])

  /** `wasKept`: the form in which the result was entered learns that the service has it. */
  async function submitInspection(result: InspectionResult, wasKept?: () => unknown) {
    if (!(await book(() => service.submit(result), resultOf(query)))) return
    wasKept?.()
    toast('提交成功', { icon: 'success' })
    bad.value = await findBad().catch(error => {
      ignoreRefusal(error)
      return []
    })
    // The inspection that lies below still says that it is to be done.
    await (bad.value.length ? leaveWith('', { pages: 2, delay: 2000 }) : leaveWith('提交成功', { pages: 2 }))
  }

  async function submitPeriod(result: InspectionResult, wasKept?: () => unknown) {
    if (!(await book(() => service.submitPeriod(result), resultOf(query)))) return
    wasKept?.()
    const isLast = patrol && Number(timeCount) <= 1
    const submitPatrol = () => book(() => service.complete(patrol!), resultOf(patrol!)).catch(ignoreRefusal)
    // The period is in all the same, so nothing can be mended here, and its patrol can be handed in from the list.
    if (isLast && (await askToSubmitPatrol()) && !(await submitPatrol())) return goBack()
    await leaveWith('提交成功')
  }

  return { bad, submit: type === 'ipqc' ? submitPeriod : submitInspection }
}
