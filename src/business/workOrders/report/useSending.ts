import { useBooking } from '@/kit/booking'
import { isSameId } from '@/utils/tool'
import type { ReportOfSeveral, WorkOrderProcess, WorkOrderReport } from '../records'
import { workOrders } from '../service'
import { idOf } from './form'
import type { WorkOrderForm } from './useReportForm'

export const isReportOn = (step: WorkOrderProcess) => (report: WorkOrderForm) => isSameId(idOf(report.form.process), idOf(step))

/** Reloads the open quantities of steps of one order. */
export async function reloadOpenQuantities(reports: WorkOrderForm[]) {
  const { orderCode } = reports[0].form.process
  updateOpenQuantities(reports, (await workOrders.getProcessesQuietly({ orderCode })).data ?? [])
}
export function updateOpenQuantities(reports: WorkOrderForm[], steps: WorkOrderProcess[]) {
  for (const step of steps) reports.find(isReportOn(step))?.renewProcess(step)
}

/** Subject of a report for `useBooking`. Each step has its own subject, even if several are sent together. */
const subjectOf = ({ form: { process } }: WorkOrderForm) => `${process.orderCode} ${idOf(process)} 报工`

/** Sends reports on steps of one order in a single call. `send` returns whether they were stored. */
export function useSending() {
  const book = useBooking()

  return async function send(reports: WorkOrderForm[], bodies: (WorkOrderReport | ReportOfSeveral)[]): Promise<boolean> {
    try {
      if (!(await book(() => workOrders.report(bodies), reports.map(subjectOf)))) return false
      for (const report of reports) report.markUnchanged()
      return true
    } catch (error) {
      // A colleague may have reported on the steps in the meantime.
      void reloadOpenQuantities(reports)
      throw error
    }
  }
}
