/*
 * Loads an order under approval, keeps a draft of its product lines that an approver can change,
 * and saves that draft back. load supplies the stored order to useDraft, and formDataOf turns it
 * into draft lines. mayChange decides, both for the draft and for the check after a save, whether
 * the order is still open to changes. canSwitchTo ties the parts of the page together by holding
 * the user at the lines while they have unsaved changes.
 */
import { computed, ref, watch } from 'vue'
import { currentUser } from '@/api/userInfo'
import { applicationPage } from '@/components/approval/flow'
import { useApplication } from '@/components/approval/useApplication'
import { sendAndVerify } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { usePageBusy, useSubmit } from '@/kit/submit'
import { toastAndReload } from '@/kit/toastAndReload'
import { isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import { orderPlaces } from '../lines/currency'
import { linesOf } from '../lines/newLine'
import { saveBody, withoutFiles } from '../orders/bodies'
import { volatileOrderFields, lineFigures, orderLineContent } from '../orders/orderFormData'
import { isUndecided } from '../orders/orderState'
import { createLineMatcher } from '../lineMatching'
import type { Currency, SalesOrderLine, StoredOrder } from '../records'
import { findApplication } from './application'

export type ApprovalPart = 'application' | 'head' | 'lines' | 'decision'

/** State of the approval page of an order. Approvers may change the lines before they decide. */
export function useOrderApproval(edition: SalesEdition) {
  const { service } = edition
  const { query } = usePage(applicationPage)
  const part = ref<ApprovalPart>('application')
  const application = useApplication(query.processInstanceId, id => findApplication(edition, id))

  // Compared as a string, so 0 and '0' both count. A missing applyType becomes 'undefined', which
  // leaves the page without editing.
  const isApprover = String(query.applyType) === '0'
  /** Needed to round changed prices. Without the currencies, the lines are read-only. */
  const currencies = useReply<Currency[]>(async () => (await service.queryCurrencyList()).data, [])
  // Only an approver needs the currencies, and hasAnswer keeps a later load of the order from
  // asking for them again.
  async function load() {
    const [{ data }] = await Promise.all([
      service.auditDetail({ approvalInstanceId: query.processInstanceId, ecid: currentUser().ecid }),
      isApprover && !currencies.hasAnswer && currencies.ask(),
    ])
    return data
  }
  // A failed currency request would keep the lines locked, so opening them tries again.
  watch(part, to => to === 'lines' && currencies.state === 'failed' && currencies.reload())
  // order is returned by the useDraft call further down, so this and places can only be evaluated
  // once that call has returned. Reading it earlier would throw.
  const currency = () => currencies.data.find(({ currencyCode }) => isSameId(currencyCode, order.data?.omSettlcurrency))
  const places = computed(() => orderPlaces(edition, order.data, currency()))

  const matchLines = createLineMatcher(orderLineContent, 'omProductinfoid')
  const formDataOf = ({ omProductInfoList }: StoredOrder): { lines: SalesOrderLine[] } =>
    matchLines({ lines: linesOf(omProductInfoList, edition) }, draft)
  const mayChange = (stored: StoredOrder) => isApprover && isUndecided(stored)
  const {
    stored: order,
    draft,
    isUnsaved,
    markSaved,
  } = useDraft(load, formDataOf, {
    start: { lines: [] as SalesOrderLine[] },
    phaseOf: mayChange,
    closedMessage: '订单已审批，不能再修改',
    keyOf: ({ row_id }: SalesOrderLine) => row_id,
    fieldGroups: [lineFigures],
    ignoredFields: volatileOrderFields,
  })
  // Even an undecided order is locked once its application has ended.
  const editable = computed(() => !!order.data && mayChange(order.data) && currencies.hasAnswer && !application.data?.isEnded)

  /** Request body that leaves files and copy recipients unchanged. */
  const bodyWith = (lines: SalesOrderLine[]) => ({
    ...withoutFiles(saveBody({ head: order.data!, lines, files: [] }, edition, 'updateorder')),
    ccUsers: application.data?.variables?.ccUserList ?? [],
  })

  const { run: save, busy } = useSubmit(async () => {
    const reply = await sendAndVerify(
      () => service.orderSave(bodyWith(draft.lines)),
      async () => {
        // Another approver may have decided meanwhile.
        void application.reload()
        // The reload has to come first, because both checks after it depend on the fresh order.
        // The result is true only if the order was loaded, is still undecided and the draft has no
        // unsaved changes left.
        return (await order.reload()) && mayChange(order.data!) && !isUnsaved()
      },
    )
    markSaved()
    await toastAndReload(reply?.msg, order)
  }, [order, application])

  const isBusy = usePageBusy()
  /** Requires that changed lines are saved before the decision, which applies to the stored order. */
  function canSwitchTo(to: ApprovalPart) {
    if (isBusy()) return false
    if (to !== 'decision' || !isUnsaved()) return true
    // Shows the lines that still need saving. The false below then keeps the caller from going on
    // to the decision.
    part.value = 'lines'
    showError('销售产品有改动，请先提交')
    return false
  }

  return { query, part, canSwitchTo, application, order, draft, isUnsaved, places, editable, save, busy }
}
