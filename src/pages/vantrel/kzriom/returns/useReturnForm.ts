/*
 * Holds one return from loading to sending, either a stored one or a new one that begins empty.
 * The draft owns the form, and the head, the choice of lines and the number work on that same
 * form. When a return has been taken, `open` asks for what writing it needs, or `close` is called
 * if it is no longer a draft. What is sent is created or updated depending on `id`.
 */
import { computed } from 'vue'
import { useCustomerHead } from '@/business/sales/deliveries/head/useCustomerHead'
import type { DeliveredFrom } from '@/business/sales/deliveries/records'
import { recogniser, saySame } from '@/business/sales/recognised'
import { useSendDocument } from '@/business/sales/useSendDocument'
import { useParts } from '@/components/useParts'
import { useDraft } from '@/kit/draft'
import { useReply } from '@/kit/reply'
import { returnBody } from './bodies'
import type { ReturnEdition } from './edition'
import { isDraft, newReturn, returnInHand, writtenIn, writtenInLine, type ReturnInHand } from './returnInHand'
import { returnFault } from './lines/rules'
import type { ReturnLine, StoredReturn } from './records'
import { useReturnChoice } from './useReturnChoice'

const unwritten = (): StoredReturn => ({ ...newReturn(), id: '' })

/** A return as it is written, kept and sent; a new one without `id`. `close`: it is only read by now. */
export function useReturnForm(edition: ReturnEdition, id: string, close: () => void) {
  const { service, sales } = edition
  const load = async (): Promise<StoredReturn | null> => (id ? (await service.queryReturnOrderInfo(id)).data : unwritten())

  const recognised = recogniser(writtenInLine)
  // `form` is declared only by the statement after this one, so this must not run before
  // `useDraft` has returned. That is why `start` is made without it.
  const inHand = (found: StoredReturn): ReturnInHand => recognised(returnInHand(found), form)
  const written = useDraft(load, inHand, {
    start: returnInHand(unwritten()),
    phaseOf: found => !found.id || isDraft(found),
    closed: '退货单已提交，不能再修改',
    keyOf: ({ row_id }: ReturnLine) => row_id,
    together: [edition.counting.figures],
    // `open` uses `head`, `choice` and `number`, which are declared further down, so this may run
    // only after they are set up.
    taken: found => void (!found.id || isDraft(found) ? open() : close()),
  })
  const { stored, draft: form, fill, wasKept } = written
  const head = useCustomerHead(form, { sales, service, fill })
  const choice = useReturnChoice(form, { edition, places: () => head.places.value, currencies: head.currencies })
  const number = useReply(
    async () => (await service.queryReturnOrderNo()).data,
    '',
    found => fill(() => (form.head.omReturnNo = found)),
  )
  function open() {
    if (!id) void number.ask()
    head.open()
    void choice.open()
  }

  const { part, refuseHead, refuseLines } = useParts()
  /** Whether it can be sent. Tells the user what he has to mend. */
  function isComplete() {
    // Only the first fault is told: the head, then its contact, then a return without lines, then
    // a line.
    const missing = head.fault() ?? head.contactFault()
    const found = returnFault(form.lines)
    if (missing) refuseHead(missing)
    else if (!form.lines.length) refuseLines('请选择产品信息')
    else if (found) refuseLines(found.fault, found.entry.row_id)
    else return true
    return false
  }

  const { sending, ...ways } = useSendDocument(form, {
    stored,
    load,
    // `writtenIn` leaves out `omState`, so a return that differs only in its state still counts as
    // the same.
    isKept: found => saySame(returnInHand(found), form, writtenIn),
    subject: () => `退货 ${form.head.custCode}`,
    isComplete,
    wasKept,
    needs: [...head.needs, ...choice.needs, number],
    asksApproval: () => service.queryRequiredApproval(),
    call(submits, approval) {
      // A return that is only saved stays a draft, whatever `approval` says.
      const sentAs = !submits ? 'draft' : approval ? 'waitAudit' : 'warehousing'
      return (id ? service.updateReturnOrder : service.createReturnOrder)(returnBody(form, edition, sentAs, approval))
    },
  })

  return {
    ...ways,
    stored,
    isUnsaved: written.isUnsaved,
    form,
    head,
    warehouses: choice.warehouses,
    completeWarehouses: choice.completeWarehouses,
    part,
    addLines: () => (form.head.custCode ? choice.addLines() : refuseHead('请先选择客户')),
    /** Lines that were chosen in another way do not stay. */
    async returnFrom(from: DeliveredFrom) {
      // The same choice again asks nothing. Otherwise the kind changes only once `beginsAnew` has
      // agreed, because it decides whether `addLines` offers orders or products.
      if (from !== form.head.omReturndiMension && (await head.beginsAnew())) form.head.omReturndiMension = from
    },
    busy: computed(() => choice.adding.value || sending.value),
  }
}

export type ReturnWork = ReturnType<typeof useReturnForm>
