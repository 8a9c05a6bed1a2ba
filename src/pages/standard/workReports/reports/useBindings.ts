import { computed } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { sendAndVerify } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { toastAndReload } from '@/kit/toastAndReload'
import { firstFailure } from '@/utils/rules'
import type { OrderProcess, ReportRow } from '../records'
import { workReports } from '../service'
import { bindingRules, isSameBinding, linesOf, maxLines, newLine, type BindingLine } from './bindingLines'
import { rowKey } from './reportEntry'

interface BoundRows {
  orderCode: string
  rows: ReportRow[]
}

interface BindingOptions {
  /** Undefined while no order is open. */
  orderCode: () => string | undefined
  /** Called each time the bindings were loaded. */
  onLoaded: (rows: ReportRow[]) => unknown
  onSaved: () => unknown
  /** Called after the last line was removed, stored or not. */
  onEmptied: () => unknown
}

const unbindSuccess = '取消绑定成功'

/** The bindings of the user to steps and stations of an order, and the rows on which they can report there. */
export function useBindings({ orderCode, onLoaded, onSaved, onEmptied }: BindingOptions) {
  const steps = Object.assign(
    useReply<OrderProcess[], string>(async code => (await workReports.getProcesses(code)).data, []),
    { hasForm: true },
  )
  const { stored, draft, isUnsaved, isStored, markSaved, fill } = useDraft<BoundRows, { lines: BindingLine[] }>(
    async () => {
      const code = orderCode()!
      return { orderCode: code, rows: (await workReports.getOwnRows(code)).data ?? [] }
    },
    ({ rows }) => ({ lines: linesOf(rows) }),
    {
      start: { lines: [] },
      phaseOf: record => record.orderCode,
      // Changes with each report of a colleague. A report is checked against the open quantity when it is sent.
      ignoredFields: ['availableConfirmNum'],
      onLoaded: record => onLoaded(record.rows),
      // The page loads the bindings each time it has loaded the order.
      registerOnShow: () => undefined,
    },
  )
  const rows = computed(() => stored.data?.rows ?? [])
  const isBound = (row: ReportRow) => rows.value.some(other => rowKey(other) === rowKey(row))

  /** Removes a binding. Returns the message of the service, which tells whether that succeeded. */
  async function unbind(row: ReportRow) {
    const binding = { processId: row.processId, stationId: row.stationId ?? '', workOrderSn: row.workOrderSn ?? orderCode()! }
    const reply = await sendAndVerify(
      () => workReports.unbind(binding),
      async () => (await stored.reload()) && !isBound(row),
    )
    return reply ? reply.msg : unbindSuccess
  }

  const removing = useSubmit(
    async (line: BindingLine) => {
      if (!(await askUser('确认删除？'))) return
      const isLast = draft.lines.length === 1
      const row = rows.value.find(boundRow => rowKey(boundRow) === line.id)
      const text = row ? await unbind(row) : '删除成功'
      if (row && text !== unbindSuccess) {
        showError(text, { duration: 2000 })
        return stored.reload()
      }
      if (isLast || !row) toast(text, { duration: 2000 })
      if (isLast) return onEmptied()
      fill(() => (draft.lines = draft.lines.filter(({ row_id }) => row_id !== line.row_id)))
      // The remaining lines are all stored.
      if (isStored()) markSaved()
      if (row) await toastAndReload(text, stored)
    },
    [stored],
  )

  const saving = useSubmit(async () => {
    const lines = draft.lines.filter(({ processId }) => processId !== '')
    const fault = firstFailure(bindingRules, lines)
    if (fault) return showError(fault)
    const newBindings = lines.map(({ processId, stationId }) => ({ processId, stationId }))
    /** Stored bindings that the user has changed. */
    const replacedRows = rows.value.filter(
      row => lines.some(({ id }) => id === rowKey(row)) && !newBindings.some(binding => isSameBinding(binding, row)),
    )
    const reply = await sendAndVerify(
      () => workReports.bind(newBindings),
      async () => (await stored.reload()) && newBindings.every(binding => rows.value.some(row => isSameBinding(binding, row))),
    )
    markSaved()
    await stored.reload()
    let text = reply?.msg
    for (const row of replacedRows.filter(isBound)) {
      const unbindText = await unbind(row)
      if (unbindText !== unbindSuccess) text = unbindText
      await stored.reload()
    }
    toast(text || '操作成功')
    // The user may have opened another order meanwhile.
    if (rows.value.length) onSaved()
  }, [stored, steps])

  return {
    steps,
    stored,
    rows,
    draft,
    isUnsaved,
    add() {
      if (draft.lines.length >= maxLines(steps.data)) return showError('已达到上限无法继续新增')
      const line = newLine()
      fill(() => draft.lines.push(line))
      void showLine(line)
    },
    remove: removing.run,
    save: saving.run,
    isSaving: saving.busy,
    /** Loads the bindings of another order. Without a code, no order is open. Unsaved input is dropped. */
    openOrder(code?: string) {
      markSaved()
      stored.reset()
      steps.reset()
      if (!code) return
      void stored.ask()
      void steps.ask(code)
    },
  }
}

export type Bindings = ReturnType<typeof useBindings>
