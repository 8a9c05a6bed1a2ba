import { computed } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { useParts } from '@/components/useParts'
import { useDraft } from '@/kit/draft'
import { ignoreReportedError } from '@/kit/reportedError'
import type { SalesEdition } from '../edition'
import type { Places } from '../lines/currency'
import { passToLines } from '../lines/followHead'
import { lineFault } from '../lines/rules'
import { createLineMatcher } from '../lineMatching'
import type { SalesOrder, SalesOrderLine, StoredOrder } from '../records'
import type { OrderFormData } from './bodies'
import { newHead } from './head/newHead'
import { volatileOrderFields, lineFigures, orderFormData, orderLineContent } from './orderFormData'
import { hasOpenLines, isInApproval } from './orderState'

interface Options {
  edition: SalesEdition
  /** Loads the stored order, or returns an empty one without an `id`. */
  load: () => Promise<StoredOrder | null>
  /** Called each time the order was loaded and can be changed. */
  open: (order: StoredOrder) => unknown
  /** Called if the order is in approval, and so read-only. */
  close: () => unknown
}

/** State of an order form: the stored order with the user's changes, and the open tab. */
export function useOrderDraft({ edition, load, open, close }: Options) {
  /** The state in which the order is edited, or false if it is read-only. Changes made in another state are discarded. */
  const phaseOf = (loaded: StoredOrder) => !isInApproval(loaded) && (loaded.id ? String(loaded.omState) : 'new')
  const matchLines = createLineMatcher(orderLineContent, 'omProductinfoid')
  const formDataOf = (loaded: StoredOrder): OrderFormData => matchLines(orderFormData(loaded, edition), draft)
  const { stored, draft, fill, isUnsaved, markSaved } = useDraft(load, formDataOf, {
    start: { head: newHead(), lines: [], files: [] },
    phaseOf,
    closedMessage: '订单已提交审批，不能再修改',
    keyOf: ({ row_id }: SalesOrderLine) => row_id,
    fieldGroups: [lineFigures],
    ignoredFields: volatileOrderFields,
    onLoaded: loaded => void (phaseOf(loaded) ? open(loaded) : close()),
  })

  /** Whether the lines can be changed. In other states the service would ignore the changes. */
  const canChangeLines = computed(() => !draft.head.id || hasOpenLines(draft.head))
  const { part, refuseHead, refuseLines } = useParts()

  return {
    order: stored,
    form: draft,
    fill,
    isUnsaved,
    markSaved,
    canChangeLines,
    part,
    /** Applies a change in the head to the lines. */
    passToLines: (field: SalesEdition['fieldsPassedToLines'][number], places: Places, previousHead?: Partial<SalesOrder>) =>
      canChangeLines.value && passToLines(draft, field, edition, places, previousHead).catch(ignoreReportedError),
    appendLines(newLines: SalesOrderLine[]) {
      draft.lines.push(...newLines)
      void showLine(newLines[0].row_id, { block: 'start' })
    },
    /** Whether the order can be sent. Shows the user the first error if not. */
    isComplete(headFault: string | undefined, needsPrice = false) {
      const fault = canChangeLines.value && lineFault(draft.lines, edition, needsPrice)
      if (headFault) refuseHead(headFault)
      else if (!draft.lines.length) refuseLines('请选择产品信息')
      else if (fault) refuseLines(fault.text, fault.line.row_id)
      else return true
      return false
    },
  }
}
