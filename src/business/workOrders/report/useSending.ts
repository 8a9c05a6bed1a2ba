import { useBooking } from '@/kit/booking'
import { isSameId } from '@/utils/tool'
import type { ReportOfSeveral, WorkOrderProcess, WorkOrderReport } from '../records'
import { workOrders } from '../service'
import { idOf } from './form'
import type { WorkOrderForm } from './useReportForm'

export const reportsOn = (step: WorkOrderProcess) => (report: WorkOrderForm) => isSameId(idOf(report.form.process), idOf(step))

/** Shows how much is still open of steps of one order. */
export async function renewOpen(reports: WorkOrderForm[]) {
  const { orderCode } = reports[0].form.process
  takeOpen(reports, (await workOrders.getProcessesQuietly({ orderCode })).data ?? [])
}
export function takeOpen(reports: WorkOrderForm[], steps: WorkOrderProcess[]) {
  for (const step of steps) reports.find(reportsOn(step))?.renewProcess(step)
}

/** What is reported on, also where several steps are at once. */
const subjectOf = ({ form: { process } }: WorkOrderForm) => `${process.orderCode} ${idOf(process)} 报工`

/** Sends reports on steps of one order, all in one call. `send` says whether they were taken. */
export function useSending() {
  const book = useBooking()

  return async function send(reports: WorkOrderForm[], bodies: (WorkOrderReport | ReportOfSeveral)[]): Promise<boolean> {
    try {
      if (!(await book(() => workOrders.report(bodies), reports.map(subjectOf)))) return false
      for (const report of reports) report.rest()
      return true
    } catch (error) {
      // Somebody else may have been faster.
      void renewOpen(reports)
      throw error
    }
  }
}
