/*
 * Keeps the state of the form in which a return is edited, from loading to sending. The draft
 * loads the return and converts it to form data, and the customer head and the choice of lines
 * then work on that same form object. A new return or a draft starts the requests that editing
 * needs, whereas a return in another state closes the form. Before sending, the head and the lines
 * are checked, and the body is built from the form as it is then.
 */
import { computed } from 'vue'
import { useCustomerHead } from '@/business/sales/deliveries/head/useCustomerHead'
import type { LineOrigin } from '@/business/sales/deliveries/records'
import { createLineMatcher, hasSameContent } from '@/business/sales/lineMatching'
import { useSendDocument } from '@/business/sales/useSendDocument'
import { useParts } from '@/components/useParts'
import { useDraft } from '@/kit/draft'
import { useReply } from '@/kit/reply'
import { returnBody } from './bodies'
import type { ReturnEdition } from './edition'
import { isDraft, newReturn, returnFormData, returnContent, returnLineContent, type ReturnFormData } from './returnFormData'
import { returnFault } from './lines/rules'
import type { ReturnLine, StoredReturn } from './records'
import { useReturnChoice } from './useReturnChoice'

const emptyReturn = (): StoredReturn => ({ ...newReturn(), id: '' })

/** Form of a return. Without `id`, a new one. `close` is called if the return can no longer be edited. */
export function useReturnForm(edition: ReturnEdition, id: string, close: () => void) {
  const { service, sales } = edition
  // Without an id there is no request; the empty return takes the same path through the draft as a
  // loaded one.
  const load = async (): Promise<StoredReturn | null> => (id ? (await service.queryReturnOrderInfo(id)).data : emptyReturn())

  // The conversion below reads `form`, which is declared only after it, so it must not run before
  // `useDraft` has returned. For that reason the start value is converted without the matcher.
  const matchLines = createLineMatcher(returnLineContent)
  const toFormData = (storedReturn: StoredReturn): ReturnFormData => matchLines(returnFormData(storedReturn), form)
  const draft = useDraft(load, toFormData, {
    start: returnFormData(emptyReturn()),
    phaseOf: storedReturn => !storedReturn.id || isDraft(storedReturn),
    closedMessage: '退货单已提交，不能再修改',
    keyOf: ({ row_id }: ReturnLine) => row_id,
    fieldGroups: [edition.counting.figures],
    // Uses the same condition as `phaseOf`; the two must agree, or a return could count as
    // editable and still be closed.
    onLoaded: storedReturn => void (!storedReturn.id || isDraft(storedReturn) ? startEditing() : close()),
  })
  const { stored, draft: form, fill, markSaved } = draft
  const head = useCustomerHead(form, { sales, service, fill })
  const choice = useReturnChoice(form, { edition, places: () => head.places.value, currencies: head.currencies })
  const returnNumber = useReply(
    async () => (await service.queryReturnOrderNo()).data,
    '',
    omReturnNo => fill(() => (form.head.omReturnNo = omReturnNo)),
  )
  // Only a new return asks for a number, since a stored one would have its own overwritten.
  // Opening the choice does nothing while the form has no lines.
  function startEditing() {
    if (!id) void returnNumber.ask()
    head.open()
    void choice.open()
  }

  const { part, refuseHead, refuseLines } = useParts()
  /** Whether the return can be sent. If not, shows the user what is missing. */
  function isComplete() {
    // The contact is checked only if the rest of the head has no fault. The head comes before the
    // lines, so one refusal is shown at a time.
    const headFault = head.fault() ?? head.contactFault()
    const lineFault = returnFault(form.lines)
    if (headFault) refuseHead(headFault)
    else if (!form.lines.length) refuseLines('请选择产品信息')
    else if (lineFault) refuseLines(lineFault.fault, lineFault.entry.row_id)
    else return true
    return false
  }

  const { sending, ...actions } = useSendDocument(form, {
    stored,
    load,
    hasFormContent: storedReturn => hasSameContent(returnFormData(storedReturn), form, returnContent),
    subject: () => `退货 ${form.head.custCode}`,
    isComplete,
    markSaved,
    needs: [...head.needs, ...choice.needs, returnNumber],
    queryRequiredApproval: () => service.queryRequiredApproval(),
    call(isSubmission, approval) {
      // Saving gives 'draft' even if an approval is passed. A submission gives 'waitAudit' with an
      // approval and 'warehousing' without one.
      const state = !isSubmission ? 'draft' : approval ? 'waitAudit' : 'warehousing'
      return (id ? service.updateReturnOrder : service.createReturnOrder)(returnBody(form, edition, state, approval))
    },
  })

  return {
    ...actions,
    stored,
    isUnsaved: draft.isUnsaved,
    form,
    head,
    warehouses: choice.warehouses,
    completeWarehouses: choice.completeWarehouses,
    part,
    // The query for the lines contains the customer code, so a customer has to be chosen first.
    addLines: () => (form.head.custCode ? choice.addLines() : refuseHead('请先选择客户')),
    /** Changes whether order lines or products are returned. This clears the lines that were chosen before. */
    async changeOrigin(origin: LineOrigin) {
      // The dimension changes only after the lines were cleared, so lines of orders and of
      // products don't mix. Choosing the present dimension again asks nothing.
      if (origin !== form.head.omReturndiMension && (await head.confirmAndClearLines())) form.head.omReturndiMension = origin
    },
    busy: computed(() => choice.adding.value || sending.value),
  }
}

export type ReturnWork = ReturnType<typeof useReturnForm>
