import { reactive, watch } from 'vue'
import { refuseTyped } from '@/components/form/refuseTyped'
import { sendAndLook } from '@/kit/booking'
import { refuse, toast } from '@/kit/notices/toast'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/typed'
import { firstFailure } from '@/utils/rules'
import type { ReportRow, Staff } from '../records'
import { workReports } from '../service'
import { afterTyping, isPending, mayReport, reportBody, reportRules, rowKey, startOf, timesOf, type Entered } from './entered'

interface Host {
  rows: () => ReportRow[]
  orderCode: () => string
  scanCodeFlag: '1' | '2'
  /** For whom it is reported, if not for the user himself. */
  colleague?: () => Staff | undefined
  rules?: typeof reportRules
  /** What the rows come with. */
  needs: Reply<unknown>[]
  /** Asks for the rows anew. */
  renew: () => Promise<unknown>
  /** A report was sent. */
  reported?: (colleague?: Staff) => unknown
}

const confirmedOn = ({ operateNumberConfirmSum: good, operateUnqualifiedConfirmNumber: bad }: ReportRow) => [good ?? 0, bad ?? 0]

/** Reports on the steps of an order, each sent and taken back on its own. What was typed stays when the rows come anew. */
export function useReports(host: Host) {
  const typed = reactive(new Map<string, Entered>())
  const enteredOn = (row: ReportRow): Entered => (mayReport(row) && typed.get(rowKey(row))) || startOf(row)
  const enter = (row: ReportRow, now: Partial<Entered>) => typed.set(rowKey(row), { ...enteredOn(row), ...now })

  /** The user is done with a quantity. */
  function check(row: ReportRow, field: 'good' | 'bad') {
    const { entered, fault } = afterTyping(field, enteredOn(row), row)
    typed.set(rowKey(row), entered)
    if (fault) refuseTyped(fault)
  }

  // It was sent, also where its answer was lost: the next report begins anew.
  watch(host.rows, rows => rows.filter(isPending).forEach(row => typed.delete(rowKey(row))))

  const rowNow = (row: ReportRow) => host.rows().find(other => rowKey(other) === rowKey(row))

  /** `isThere`: whether the row as it came anew shows the change. */
  async function change(row: ReportRow, send: () => Promise<{ msg: string }>, isThere: (now: ReportRow) => boolean) {
    const reply = await sendAndLook(send, async () => {
      await host.renew()
      const now = rowNow(row)
      return !!now && isThere(now)
    })
    await host.renew()
    typed.delete(rowKey(row))
    toast(reply?.msg || '操作成功')
  }

  const submitting = useSubmit(async (tapped: ReportRow) => {
    // It may have come anew since the tap.
    const row = rowNow(tapped) ?? tapped
    const entered = enteredOn(row)
    const fault = firstFailure(host.rules ?? reportRules, { row, entered })
    if (fault) return refuse(fault)
    if (!mayReport(row)) return
    const body = reportBody(row, entered, host.scanCodeFlag)
    const colleague = host.colleague?.()
    // The group leader may have been faster than the look.
    const isSent = (now: ReportRow) => isPending(now) || timesOf(now) > timesOf(row)
    await change(row, () => workReports.report(body, host.orderCode(), colleague?.account), isSent)
    host.reported?.(colleague)
  }, host.needs)

  /** Each time something else is reported on. */
  let turns = 0
  const withdrawing = useSubmit(async (row: ReportRow) => {
    if (!isPending(row)) return
    const turn = turns
    // Confirmed meanwhile, it is not taken back.
    const isBack = (now: ReportRow) => !isPending(now) && isAlike(confirmedOn(now), confirmedOn(row))
    await change(row, () => workReports.withdraw(row.fid!), isBack)
    // It was taken back to be mended.
    if (turn === turns) typed.set(rowKey(row), startOf(row))
  }, host.needs)

  return {
    enteredOn,
    enter,
    check,
    submit: submitting.run,
    withdraw: withdrawing.run,
    submits: submitting.busy,
    withdraws: withdrawing.busy,
    isUnsaved: () => host.rows().some(row => !isAlike(enteredOn(row), startOf(row))),
    /** Nothing of it counts for what comes next. */
    forget() {
      turns += 1
      typed.clear()
    },
  }
}

export type Reports = ReturnType<typeof useReports>
