import { showError } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { loadOrReload, waitOrRetry, useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { processReport } from '../links'
import { finished, hasStatus } from '../statuses'
import { warnOfOtherStations } from './scannedStation'
import { useReportBasics } from './useReportBasics'
import { useReportForm, type ReportOptions } from './useReportForm'
import { reloadOpenQuantities, useSending } from './useSending'
import { useSharing } from './useSharing'

/** An additional part of the form in an edition. */
interface FormPart {
  isTouched(): boolean
  fault(): string | undefined
  body(): object
  /** Data that a submission has to wait for. */
  needs: Reply<unknown>[]
}
const emptyPart: FormPart = { isTouched: () => false, fault: () => undefined, body: () => ({}), needs: [] }

/** State of the page for a report on one step of an order, by one worker or by several. */
export function useProcessReport(options: ReportOptions = {}) {
  const { query, toastAndGoBack, onShow } = usePage(processReport)
  const process = query.list

  const basics = useReportBasics(process.productCode)
  void basics.ask()
  const report = useReportForm(process, basics, { stationCode: query.resCode, ...options })
  const sharing = useSharing(report)
  warnOfOtherStations([process], query.resCode)
  /** Reloads the open quantity, since there may be new reports since the order was opened. */
  const openQuantity = useReply(() => reloadOpenQuantities([report]), undefined)
  onShow(() => {
    report.renewTimes()
    void loadOrReload(openQuantity)
  })

  /** The submission of the report. `extraPart`: additional part of the form. */
  function useSubmission(extraPart: FormPart = emptyPart) {
    const parts = [report, sharing, extraPart]
    let isSent = false
    useUnsaved(() => !isSent && parts.some(part => part.isTouched()))

    const send = useSending()
    const { run: submit, busy } = useSubmit(async () => {
      if (hasStatus({ orderStatus: query.status }, finished)) return showError('工单已完工，不能报工')
      // If the open quantity cannot be loaded, the service checks the report.
      await waitOrRetry(openQuantity)
      const fault = parts.map(part => part.fault()).find(Boolean)
      if (fault) return showError(fault)
      isSent = await send([report], [{ ...sharing.body(), ...extraPart.body() }])
      if (isSent) await toastAndGoBack('报工成功')
    }, [...report.needs, ...extraPart.needs])
    return { submit, busy }
  }

  return { query, process, report, sharing, useSubmission }
}
