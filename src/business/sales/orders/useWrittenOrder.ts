import { computed } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { useParts } from '@/components/useParts'
import { useDraft } from '@/kit/draft'
import { ignoreRefusal } from '@/kit/refused'
import type { SalesEdition } from '../edition'
import type { Places } from '../lines/currency'
import { passOn } from '../lines/followHead'
import { lineFault } from '../lines/rules'
import { recogniser } from '../recognised'
import type { SalesOrder, SalesOrderLine, StoredOrder } from '../records'
import type { OrderInHand } from './bodies'
import { newHead } from './head/newHead'
import { besidesOrder, lineFigures, orderInHand, writtenInLine } from './orderInHand'
import { hasOpenLines, isInApproval } from './orderState'

interface Ways {
  edition: SalesEdition
  /** As the service has it, or a new one, which has no `id` yet. */
  load: () => Promise<StoredOrder | null>
  /** It has come, and can be changed. */
  open: (order: StoredOrder) => unknown
  /** It is in approval, and only read. */
  close: () => unknown
}

/** An order with what was typed over it, in its two parts. */
export function useWrittenOrder({ edition, load, open, close }: Ways) {
  /** What was typed for another state does not count. */
  const phaseOf = (found: StoredOrder) => !isInApproval(found) && (found.id ? String(found.omState) : 'new')
  const recognised = recogniser(writtenInLine, 'omProductinfoid')
  const inHand = (found: StoredOrder): OrderInHand => recognised(orderInHand(found, edition), draft)
  const { stored, draft, fill, isUnsaved, wasKept } = useDraft(load, inHand, {
    start: { head: newHead(), lines: [], files: [] },
    phaseOf,
    closed: '订单已提交审批，不能再修改',
    keyOf: ({ row_id }: SalesOrderLine) => row_id,
    together: [lineFigures],
    besides: besidesOrder,
    taken: found => void (phaseOf(found) ? open(found) : close()),
  })

  /** Where the service takes none, a change of them would be lost. */
  const takesChanges = computed(() => !draft.head.id || hasOpenLines(draft.head))
  const { part, refuseHead, refuseLines } = useParts()

  return {
    order: stored,
    form: draft,
    fill,
    isUnsaved,
    wasKept,
    takesChanges,
    part,
    /** The lines follow what has changed in the head. */
    passOn: (field: SalesEdition['passedOn'][number], places: Places, before?: Partial<SalesOrder>) =>
      takesChanges.value && passOn(draft, field, edition, places, before).catch(ignoreRefusal),
    take(chosen: SalesOrderLine[]) {
      draft.lines.push(...chosen)
      void showLine(chosen[0].row_id, { block: 'start' })
    },
    /** Whether it can be sent. Tells the user what he has to mend. `missing`: what is wrong with its head. */
    isComplete(missing: string | undefined, needsPrice = false) {
      const fault = takesChanges.value && lineFault(draft.lines, edition, needsPrice)
      if (missing) refuseHead(missing)
      else if (!draft.lines.length) refuseLines('请选择产品信息')
      else if (fault) refuseLines(fault.text, fault.line.row_id)
      else return true
      return false
    },
  }
}
