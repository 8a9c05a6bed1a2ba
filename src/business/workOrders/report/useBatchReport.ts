import { computed, ref, shallowRef } from 'vue'
import { useTicks } from '@/components/lists/useTicks'
import { commitField } from '@/kit/commitField'
import { showError, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useProposals } from '@/kit/proposals'
import { replyIfNeeded, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isBlocked, stepOf } from '../detail/steps'
import { batchReport } from '../links'
import type { WorkOrderProcess } from '../records'
import { workOrders } from '../service'
import { idOf } from './form'
import { warnOfOtherStations } from './scannedStation'
import { useReportBasics } from './useReportBasics'
import { useReportForm, type ReportOptions, type WorkOrderForm } from './useReportForm'
import { isReportOn, reloadOpenQuantities, updateOpenQuantities, useSending } from './useSending'

/** Name of the tab of a report. It is not a plain number, since object keys that are numbers would be sorted. */
export const tabOf = ({ form }: WorkOrderForm) => `step-${idOf(form.process)}`

/** State of the page for reports on several steps of an order. Ticked reports are sent together. */
export function useBatchReport(options: ReportOptions = {}) {
  const { query, toastAndGoBack } = usePage(batchReport)
  const reports = shallowRef<WorkOrderForm[]>([])
  const tab = ref('')
  /** Whether the panel with the reports to send is open. */
  const isPanelOpen = ref(false)

  const steps = useProposals<WorkOrderProcess[]>(
    async () => {
      const orderQuery = { orderCode: query.order }
      const { data } = await workOrders.getProcesses(orderQuery)
      const isWhole = data?.every(({ productCode }) => productCode)
      const order = (!isWhole && (await workOrders.getOrder(orderQuery)).data) || orderQuery
      return data?.map(step => stepOf(order, step))
    },
    {
      // The open panel counts as an entry, since a report that is paid by the hour may need nothing more than a tick.
      isTouched: () => isPanelOpen.value || reports.value.some(report => report.isTouched()),
      applyProposal(loadedSteps) {
        const isFirst = !reports.value.length
        const openSteps = loadedSteps.filter(step => !isBlocked(step))
        updateOpenQuantities(reports.value, openSteps)
        for (const report of reports.value) report.renewTimes()
        reports.value = openSteps.map(step => reports.value.find(isReportOn(step)) ?? newReportOn(step))
        if (!(tab.value in tabs.value)) tab.value = Object.keys(tabs.value)[0] ?? ''
        if (!isFirst) return
        void basics.units.ask()
        warnOfOtherStations(openSteps, query.resCode)
      },
      updateLimits: loadedSteps => updateOpenQuantities(reports.value, loadedSteps),
    },
  )
  const basics = useReportBasics(() => steps.data?.[0]?.productCode)
  void basics.ask()
  useUnsaved(() => reports.value.some(report => report.isTouched()))

  const ticks = useTicks(() => reports.value)
  /** Reports with entries when the panel was opened last. */
  let enteredReports: WorkOrderForm[] = []
  /** Whether reports were sent since the panel was opened last. */
  let hasSentReports = false
  /**
   * Opens the panel, and ticks the reports with entries. A tick that the user has set or removed stays that way until the report
   * gets its first entry, or loses its last one. After some reports were sent, the remaining ones with entries are ticked, unless
   * one is ticked already because it has got entries since.
   */
  function openPanel() {
    if (!commitField()) return
    const enteredNow = reports.value.filter(report => report.isTouched())
    for (const report of reports.value) {
      const hasEntries = enteredNow.includes(report)
      if (hasEntries !== enteredReports.includes(report) && hasEntries !== ticks.isTicked(report)) ticks.toggle(report)
    }
    if (hasSentReports && !ticks.ticked.value.length) enteredNow.forEach(ticks.toggle)
    hasSentReports = false
    enteredReports = enteredNow
    isPanelOpen.value = true
  }

  const needs: Reply<unknown>[] = [steps]
  function newReportOn(step: WorkOrderProcess) {
    const report = useReportForm(step, basics, { stationCode: query.resCode, ...options })
    // A report that is not ticked does not have to wait for its data.
    needs.push(...report.needs.map(need => replyIfNeeded(() => ticks.isTicked(report), need)))
    return report
  }
  const sendReports = useSending()
  const { run: submit, busy } = useSubmit(async () => {
    const sentReports = ticks.ticked.value
    const faulty = sentReports.find(report => report.fault())
    if (faulty) {
      isPanelOpen.value = false
      tab.value = tabOf(faulty)
      return showError(faulty.fault()!)
    }
    const bodies = sentReports.map(report => report.body())
    if (!(await sendReports(sentReports, bodies))) return
    if (!reports.value.some(report => report.isTouched())) return toastAndGoBack('报工成功')
    // The remaining reports have entries too, which the user may want to send next.
    reports.value = reports.value.filter(report => !sentReports.includes(report))
    enteredReports = reports.value.filter(report => report.isTouched())
    hasSentReports = true
    isPanelOpen.value = false
    tab.value = tabOf(reports.value[0])
    // Reporting a step may have increased the open quantity of the next ones.
    void reloadOpenQuantities(reports.value)
    toast('报工成功', { icon: 'success' })
  }, needs)

  const tabs = computed(() => Object.fromEntries(reports.value.map(report => [tabOf(report), report.form.process.processName])))
  return { steps, reports, tabs, tab, ticks, openPanel, isPanelOpen, submit, busy }
}
export type BatchReporting = ReturnType<typeof useBatchReport>
