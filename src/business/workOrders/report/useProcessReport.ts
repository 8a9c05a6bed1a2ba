import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { renew, untilAnswered, useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { processReport } from '../links'
import { finished, hasStatus } from '../statuses'
import { tellOtherStations } from './scannedStation'
import { useReportBasics } from './useReportBasics'
import { useReportForm, type ReportWays } from './useReportForm'
import { renewOpen, useSending } from './useSending'
import { useSharing } from './useSharing'

/** What an edition also enters with a report. */
interface More {
  isTouched(): boolean
  fault(): string | undefined
  body(): object
  /** What a button that sends it has to wait for. */
  needs: Reply<unknown>[]
}
const nothing: More = { isTouched: () => false, fault: () => undefined, body: () => ({}), needs: [] }

/** A report on one step of an order, by one worker or by several. */
export function useProcessReport(ways: ReportWays = {}) {
  const { query, leaveWith, onShow } = usePage(processReport)
  const process = query.list

  const basics = useReportBasics(process.productCode)
  void basics.ask()
  const report = useReportForm(process, basics, { stationCode: query.resCode, ...ways })
  const sharing = useSharing(report)
  tellOtherStations([process], query.resCode)
  /** Somebody may have reported since the order was opened, or the user himself. */
  const open = useReply(() => renewOpen([report]), undefined)
  onShow(() => {
    report.renewTimes()
    void renew(open)
  })

  /** The button that sends it. */
  function useSubmission(more: More = nothing) {
    const parts = [report, sharing, more]
    let isSent = false
    useUnsaved(() => !isSent && parts.some(part => part.isTouched()))

    const send = useSending()
    const { run: submit, busy } = useSubmit(async () => {
      if (hasStatus({ orderStatus: query.status }, finished)) return refuse('工单已完工，不能报工')
      // Without it the service decides.
      await untilAnswered(open)
      const fault = parts.map(part => part.fault()).find(Boolean)
      if (fault) return refuse(fault)
      isSent = await send([report], [{ ...sharing.body(), ...more.body() }])
      if (isSent) await leaveWith('报工成功')
    }, [...report.needs, ...more.needs])
    return { submit, busy }
  }

  return { query, process, report, sharing, useSubmission }
}
