import { computed } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { sendAndLook } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { tellAndRenew } from '@/kit/tellAndRenew'
import { firstFailure } from '@/utils/rules'
import type { OrderProcess, ReportRow } from '../records'
import { workReports } from '../service'
import { bindingRules, isAt, linesOf, mostLines, newLine, type BindingLine } from './bindingLines'
import { rowKey } from './entered'

interface Bound {
  orderCode: string
  rows: ReportRow[]
}

interface Ways {
  /** Nothing: there is no order. */
  orderCode: () => string | undefined
  /** What the user is bound to has come, also anew. */
  came: (rows: ReportRow[]) => unknown
  saved: () => unknown
  /** No binding is left. */
  emptied: () => unknown
}

const unbound = '取消绑定成功'

/** The steps and stations of an order to which the user binds himself, and with them what he can report there. */
export function useBindings({ orderCode, came, saved, emptied }: Ways) {
  const steps = Object.assign(
    useReply<OrderProcess[], string>(async code => (await workReports.getProcesses(code)).data, []),
    { holdsWork: true },
  )
  const { stored, draft, isUnsaved, isStored, wasKept, fill } = useDraft<Bound, { lines: BindingLine[] }>(
    async () => {
      const code = orderCode()!
      return { orderCode: code, rows: (await workReports.getOwnRows(code)).data ?? [] }
    },
    ({ rows }) => ({ lines: linesOf(rows) }),
    {
      start: { lines: [] },
      phaseOf: bound => bound.orderCode,
      // Colleagues report on the same steps. A report is held against what is open when it is sent.
      besides: ['availableConfirmNum'],
      taken: bound => came(bound.rows),
      // The page asks for them each time the order has come.
      whenShown: () => undefined,
    },
  )
  const rows = computed(() => stored.data?.rows ?? [])
  const isBound = (row: ReportRow) => rows.value.some(other => rowKey(other) === rowKey(row))

  /** Gives the service's words, which say whether it is done. */
  async function unbind(row: ReportRow) {
    const binding = { processId: row.processId, stationId: row.stationId ?? '', workOrderSn: row.workOrderSn ?? orderCode()! }
    const reply = await sendAndLook(
      () => workReports.unbind(binding),
      async () => (await stored.again()) && !isBound(row),
    )
    return reply ? reply.msg : unbound
  }

  const removing = useSubmit(
    async (line: BindingLine) => {
      if (!(await askUser('确认删除？'))) return
      const isLast = draft.lines.length === 1
      const row = rows.value.find(known => rowKey(known) === line.id)
      const text = row ? await unbind(row) : '删除成功'
      if (row && text !== unbound) {
        refuse(text, { duration: 2000 })
        return stored.again()
      }
      if (isLast || !row) toast(text, { duration: 2000 })
      if (isLast) return emptied()
      fill(() => (draft.lines = draft.lines.filter(({ row_id }) => row_id !== line.row_id)))
      // Nothing is left of what was entered.
      if (isStored()) wasKept()
      if (row) await tellAndRenew(text, stored)
    },
    [stored],
  )

  const saving = useSubmit(async () => {
    const lines = draft.lines.filter(({ processId }) => processId !== '')
    const fault = firstFailure(bindingRules, lines)
    if (fault) return refuse(fault)
    const wanted = lines.map(({ processId, stationId }) => ({ processId, stationId }))
    /** The user has chosen others in their place. */
    const replaced = rows.value.filter(
      row => lines.some(({ id }) => id === rowKey(row)) && !wanted.some(binding => isAt(binding, row)),
    )
    const reply = await sendAndLook(
      () => workReports.bind(wanted),
      async () => (await stored.again()) && wanted.every(binding => rows.value.some(row => isAt(binding, row))),
    )
    wasKept()
    await stored.again()
    let text = reply?.msg
    for (const row of replaced.filter(isBound)) {
      const told = await unbind(row)
      if (told !== unbound) text = told
      await stored.again()
    }
    toast(text || '操作成功')
    // He may have turned to another order.
    if (rows.value.length) saved()
  }, [stored, steps])

  return {
    steps,
    stored,
    rows,
    draft,
    isUnsaved,
    add() {
      if (draft.lines.length >= mostLines(steps.data)) return refuse('已达到上限无法继续新增')
      const line = newLine()
      fill(() => draft.lines.push(line))
      void showLine(line)
    },
    remove: removing.run,
    save: saving.run,
    saves: saving.busy,
    /** Turns to another order, or to none: nothing counts any more of what was entered for the one before. */
    turnTo(code?: string) {
      wasKept()
      stored.reset()
      steps.reset()
      if (!code) return
      void stored.ask()
      void steps.ask(code)
    },
  }
}

export type Bindings = ReturnType<typeof useBindings>
