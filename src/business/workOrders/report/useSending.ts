import { useBooking } from '@/kit/booking'
import { isSameId } from '@/utils/tool'
import type { ReportOfSeveral, WorkOrderReport } from '../records'
import { workOrders } from '../service'
import { idOf } from './form'
import type { WorkOrderForm } from './useReportForm'

/** Shows how much is still open of steps of one order. */
export async function renewOpen(reports: WorkOrderForm[]) {
  const { orderCode } = reports[0].form.process
  const { data } = await workOrders.getProcessesQuietly({ orderCode })
  for (const report of reports) {
    const now = data?.find(process => isSameId(idOf(process), idOf(report.form.process)))
    if (now) report.renewProcess(now)
  }
}

/** Sends reports on steps of one order, all in one call. `send` says whether they were taken. */
export function useSending() {
  const book = useBooking()

  return async function send(reports: WorkOrderForm[], bodies: (WorkOrderReport | ReportOfSeveral)[]): Promise<boolean> {
    try {
      if (!(await book(() => workOrders.report(bodies)))) return false
      for (const report of reports) report.rest()
      return true
    } catch (error) {
      // Somebody else may have been faster.
      void renewOpen(reports)
      throw error
    }
  }
}
