import { computed, ref, shallowRef } from 'vue'
import { useTicks } from '@/components/lists/useTicks'
import { leaveField } from '@/kit/leaveField'
import { refuse, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useProposals } from '@/kit/proposals'
import { neededIf, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isBlocked, stepOf } from '../detail/steps'
import { batchReport } from '../links'
import type { WorkOrderProcess } from '../records'
import { workOrders } from '../service'
import { idOf } from './form'
import { tellOtherStations } from './scannedStation'
import { useReportBasics } from './useReportBasics'
import { useReportForm, type ReportWays, type WorkOrderForm } from './useReportForm'
import { renewOpen, reportsOn, takeOpen, useSending } from './useSending'

/** The name of a report's tab. Plain numbers would stand in another order than the steps. */
export const tabOf = ({ form }: WorkOrderForm) => `step-${idOf(form.process)}`

/** Reports on several steps of an order, of which those that the user ticks are sent together. */
export function useBatchReport(ways: ReportWays = {}) {
  const { query, leaveWith } = usePage(batchReport)
  const reports = shallowRef<WorkOrderForm[]>([])
  const tab = ref('')
  /** The list of what is about to be sent. */
  const listed = ref(false)

  const steps = useProposals<WorkOrderProcess[]>(
    async () => {
      const asked = { orderCode: query.order }
      const { data } = await workOrders.getProcesses(asked)
      const isWhole = data?.every(({ productCode }) => productCode)
      const order = (!isWhole && (await workOrders.getOrder(asked)).data) || asked
      return data?.map(step => stepOf(order, step))
    },
    {
      // What he is about to send may need nothing more than a tick.
      isTouched: () => listed.value || reports.value.some(report => report.isTouched()),
      begin(found) {
        const isFirst = !reports.value.length
        const open = found.filter(step => !isBlocked(step))
        takeOpen(reports.value, open)
        for (const report of reports.value) report.renewTimes()
        reports.value = open.map(step => reports.value.find(reportsOn(step)) ?? newReportOn(step))
        if (!(tab.value in tabs.value)) tab.value = Object.keys(tabs.value)[0] ?? ''
        if (!isFirst) return
        void basics.units.ask()
        tellOtherStations(open, query.resCode)
      },
      limit: found => takeOpen(reports.value, found),
    },
  )
  const basics = useReportBasics(() => steps.data?.[0]?.productCode)
  void basics.ask()
  useUnsaved(() => reports.value.some(report => report.isTouched()))

  const ticks = useTicks(() => reports.value)
  /** On which steps something was entered when they were listed last. */
  let entered: WorkOrderForm[] = []
  /** Some steps were sent since then. */
  let isNext = false
  /**
   * Ticks the steps on which something is entered, and no others. A tick that the user has set or taken away himself stays so until he
   * enters something on that step, or empties it. Once the ticked steps are sent, those that he had left out are the next to go: they
   * are ticked, unless he has entered something on yet another one.
   */
  function list() {
    if (!leaveField()) return
    const now = reports.value.filter(report => report.isTouched())
    for (const report of reports.value) {
      const isEntered = now.includes(report)
      if (isEntered !== entered.includes(report) && isEntered !== ticks.isTicked(report)) ticks.toggle(report)
    }
    if (isNext && !ticks.ticked.value.length) now.forEach(ticks.toggle)
    isNext = false
    entered = now
    listed.value = true
  }

  const needs: Reply<unknown>[] = [steps]
  function newReportOn(step: WorkOrderProcess) {
    const report = useReportForm(step, basics, { stationCode: query.resCode, ...ways })
    // A step that is not sent needs nothing.
    needs.push(...report.needs.map(need => neededIf(() => ticks.isTicked(report), need)))
    return report
  }
  const send = useSending()
  const { run: submit, busy } = useSubmit(async () => {
    const sent = ticks.ticked.value
    const faulty = sent.find(report => report.fault())
    if (faulty) {
      listed.value = false
      tab.value = tabOf(faulty)
      return refuse(faulty.fault()!)
    }
    const bodies = sent.map(report => report.body())
    if (!(await send(sent, bodies))) return
    if (!reports.value.some(report => report.isTouched())) return leaveWith('报工成功')
    // He has entered something on others, which he may still want to send.
    reports.value = reports.value.filter(report => !sent.includes(report))
    entered = reports.value.filter(report => report.isTouched())
    isNext = true
    listed.value = false
    tab.value = tabOf(reports.value[0])
    // More may have come to them from the steps that were just reported.
    void renewOpen(reports.value)
    toast('报工成功', { icon: 'success' })
  }, needs)

  const tabs = computed(() => Object.fromEntries(reports.value.map(report => [tabOf(report), report.form.process.processName])))
  return { steps, reports, tabs, tab, ticks, list, listed, submit, busy }
}
export type BatchReporting = ReturnType<typeof useBatchReport>
