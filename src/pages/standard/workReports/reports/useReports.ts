import { reactive, watch } from 'vue'
import { showInputError } from '@/components/form/showInputError'
import { sendAndVerify } from '@/kit/booking'
import { showError, toast } from '@/kit/notices/toast'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/mergeForm'
import { firstFailure } from '@/utils/rules'
import type { ReportRow, Staff } from '../records'
import { workReports } from '../service'
import {
  correctEntry,
  isPending,
  canReport,
  reportBody,
  reportRules,
  rowKey,
  initialEntry,
  reportNumber,
  type ReportEntry,
} from './reportEntry'

interface ReportOptions {
  rows: () => ReportRow[]
  orderCode: () => string
  scanCodeFlag: '1' | '2'
  /** The colleague for whom the user reports. Undefined for their own reports. */
  colleague?: () => Staff | undefined
  rules?: typeof reportRules
  /** Replies with the data of the rows. A report is only sent once they have come. */
  needs: Reply<unknown>[]
  /** Reloads the rows. */
  renew: () => Promise<unknown>
  /** Called after a report was sent. */
  onReported?: (colleague?: Staff) => unknown
}

const confirmedQuantities = ({ operateNumberConfirmSum: good, operateUnqualifiedConfirmNumber: bad }: ReportRow) => [
  good ?? 0,
  bad ?? 0,
]

/** Reports on the steps of an order. Each one is sent and withdrawn separately. Input stays when the rows are reloaded. */
export function useReports(options: ReportOptions) {
  const entries = reactive(new Map<string, ReportEntry>())
  const entryOf = (row: ReportRow): ReportEntry => (canReport(row) && entries.get(rowKey(row))) || initialEntry(row)
  const updateEntry = (row: ReportRow, changes: Partial<ReportEntry>) => entries.set(rowKey(row), { ...entryOf(row), ...changes })

  /** Called when the user leaves a quantity field. */
  function check(row: ReportRow, field: 'good' | 'bad') {
    const { entry, fault } = correctEntry(field, entryOf(row), row)
    entries.set(rowKey(row), entry)
    if (fault) showInputError(fault)
  }

  // A pending report was sent, even if its answer was lost: the next one starts without this input.
  watch(options.rows, rows => rows.filter(isPending).forEach(row => entries.delete(rowKey(row))))

  const currentRow = (row: ReportRow) => options.rows().find(other => rowKey(other) === rowKey(row))

  /** Sends a change, and reloads the rows. `isApplied`: whether a reloaded row shows the change. */
  async function change(row: ReportRow, send: () => Promise<{ msg: string }>, isApplied: (reloadedRow: ReportRow) => boolean) {
    const reply = await sendAndVerify(send, async () => {
      await options.renew()
      const reloadedRow = currentRow(row)
      return !!reloadedRow && isApplied(reloadedRow)
    })
    await options.renew()
    entries.delete(rowKey(row))
    toast(reply?.msg || '操作成功')
  }

  const submitting = useSubmit(async (tappedRow: ReportRow) => {
    // The row may have been reloaded since the tap.
    const row = currentRow(tappedRow) ?? tappedRow
    const entry = entryOf(row)
    const fault = firstFailure(options.rules ?? reportRules, { row, entry })
    if (fault) return showError(fault)
    if (!canReport(row)) return
    const body = reportBody(row, entry, options.scanCodeFlag)
    const colleague = options.colleague?.()
    // The group leader may have confirmed the report already.
    const isSent = (reloadedRow: ReportRow) => isPending(reloadedRow) || reportNumber(reloadedRow) > reportNumber(row)
    await change(row, () => workReports.report(body, options.orderCode(), colleague?.account), isSent)
    options.onReported?.(colleague)
  }, options.needs)

  /** Counts how often the input was cleared. */
  let clearCount = 0
  const withdrawing = useSubmit(async (row: ReportRow) => {
    if (!isPending(row)) return
    const countBefore = clearCount
    // A report that was confirmed meanwhile has not been withdrawn.
    const isWithdrawn = (reloadedRow: ReportRow) =>
      !isPending(reloadedRow) && isAlike(confirmedQuantities(reloadedRow), confirmedQuantities(row))
    await change(row, () => workReports.withdraw(row.fid!), isWithdrawn)
    // The withdrawn report stays in the form, to be corrected.
    if (countBefore === clearCount) entries.set(rowKey(row), initialEntry(row))
  }, options.needs)

  return {
    entryOf,
    updateEntry,
    check,
    submit: submitting.run,
    withdraw: withdrawing.run,
    isSubmitting: submitting.busy,
    isWithdrawing: withdrawing.busy,
    isUnsaved: () => options.rows().some(row => !isAlike(entryOf(row), initialEntry(row))),
    /** Drops all input, such as when another order is opened. */
    clear() {
      clearCount += 1
      entries.clear()
    },
  }
}

export type Reports = ReturnType<typeof useReports>
