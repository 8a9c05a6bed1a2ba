/*
 * Ties the draft of an order to its prices, its head selections and the actions of the page.
 * Loading fetches the currency before the order, then begin starts the prices and, for a new
 * order, the check of the buyer. Saving and submitting both pass through isComplete and send;
 * submitting also has to know whether an approval is required. A stored order that is no longer
 * 'newing' is handed to close instead of being edited.
 */
import { computed, ref } from 'vue'
import { materialChoice } from '@/business/purchasing/links'
import type { ApprovalChoice } from '@/components/approval/flow'
import { showLine } from '@/components/lists/showLine'
import { useParts } from '@/components/useParts'
import { callOnce } from '@/kit/callOnce'
import { sendAndVerify, useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { faultAt } from '@/utils/rules'
import { priceOf } from '../money'
import { service, type Currency } from '../service'
import { orderForm } from './links'
import { lineFigures } from './lineFigures'
import { headRules, toFormState, lineFaults, newHead, newLine, orderBody, type HeadPlace, type OrderKind } from './order'
import type { OrderFormLine, StoredOrder } from './records'
import { orderService } from './service'
import { useOrderHead } from './useOrderHead'
import { useOrderPrices } from './useOrderPrices'

/** State and actions of the purchase order form. `close`: called if the stored order is already submitted. */
export function useOrderForm(close: () => void) {
  const { query, ask, toastAndGoBack } = usePage(orderForm)

  // Undefined until load has run; the assertions with "!" below rely on that order.
  const currency = ref<Currency>()
  const newOrder = callOnce(newHead)
  async function load(): Promise<StoredOrder | null> {
    // Once the currency is set, later loads, such as the one in wasSaved, fetch only the order.
    currency.value ??= await service.getBaseCurrencyInfo()
    return query.code ? (await orderService.getPurchaseOrderInfo({ orderNo: query.code })).data : newOrder()
  }
  // An order without an id has never been stored, so it is open whatever its status.
  const isOpen = ({ id, status }: StoredOrder) => !id || status === 'newing'
  const {
    stored: order,
    draft: form,
    fill,
    isStored,
    markSaved,
  } = useDraft(load, toFormState, {
    start: toFormState(newHead()),
    phaseOf: isOpen,
    closedMessage: '采购订单已提交，不能再修改',
    fieldGroups: [lineFigures],
    ignoredFields: ['availableQuantity', 'stockQuantity', 'imgUrl'],
    onLoaded: begin,
  })

  const prices = useOrderPrices(form, () => currency.value!)
  const { priceLists, neededPrices, names } = prices
  const head = useOrderHead(form, fill, prices.renew)
  // The buyer's rights are asked for new orders only, because the answer may change the group,
  // which a stored order has to keep.
  function begin(loadedOrder: StoredOrder) {
    if (!isOpen(loadedOrder)) return close()
    prices.begin()
    if (!loadedOrder.id) void head.buyerRights.ask(loadedOrder.purchaser)
  }

  const { part, refuseHead, refuseLines } = useParts()
  const { run: addLines, busy: isAdding } = useSubmit(async () => {
    const { vendorCode } = form.head
    if (!vendorCode) return showError('请先选择供应商')
    const selectedMaterials = await ask(materialChoice, { sourceVendorCode: vendorCode })
    // Leaving the selection without a material changes nothing.
    if (!selectedMaterials?.length) return
    const newLines = selectedMaterials.map(material =>
      newLine(material, form.head, priceOf(priceLists.data, material.itemCode), currency.value!),
    )
    // The lines must be in the form before prices.complete runs, as it completes what it finds
    // there.
    form.lines.push(...newLines)
    void prices.complete()
    void showLine(newLines[0], { block: 'start' })
  })
  const removeLine = (line: OrderFormLine) => (form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id))

  const isChecked = ref(false)
  // Faults stay hidden until the first attempt to save or submit. After that they are evaluated at
  // each call, so a corrected field loses its fault.
  const headFault = (field?: HeadPlace) => (isChecked.value ? faultAt(headRules, form.head, field) : undefined)
  function isComplete() {
    // Must come first: until isChecked is true, headFault returns undefined and a faulty head
    // would pass.
    isChecked.value = true
    const headFaults = headFault()
    const faults = lineFaults(form.lines)
    if (headFaults) refuseHead(headFaults)
    else if (!form.lines.length) refuseLines('采购订单明细不允许为空')
    else if (faults.length) refuseLines(faults.map(({ text }) => text).join(','), faults[0].line.row_id, 4000)
    else return true
    return false
  }

  const requiredApproval = useReply(async () => (await orderService.queryRequiredApproval()).data, false)
  // Asked on opening to save time later. A failure here does no harm, since submit waits for the
  // answer or asks again.
  void requiredApproval.ask()
  const isApproving = ref(false)

  const book = useBooking()
  async function send(kind: OrderKind, approval?: ApprovalChoice) {
    const { insertPurchaseOrder, updatePurchaseOrder } = orderService
    const body = orderBody(form, kind, approval)
    // Tells from the stored order whether an update took effect. A draft has to match what is
    // stored; for the other kinds it is enough that the order is no longer open.
    async function wasSaved() {
      if (kind === 'newing') return (await order.reload()) && isStored()
      const storedOrder = await load()
      return !!storedOrder && !isOpen(storedOrder)
    }
    // An update that is confirmed without a reply of its own counts as done, and the empty msg
    // leads to the general success text. A new order has no id to look up, so it is booked under a
    // text with its supplier.
    const reply = form.head.id
      ? ((await sendAndVerify(() => updatePurchaseOrder(body), wasSaved)) ?? { msg: '' })
      : await book(() => insertPurchaseOrder(body), `采购订单 ${form.head.vendorCode}`)
    // Without a reply the form stays open with its entries.
    if (!reply) return
    // Comes before leaving, so that the saved entries no longer count as unsaved.
    markSaved()
    await toastAndGoBack(reply.msg || '操作成功')
  }
  const optionalReplies = [head.buyerRights, head.members, names]
  // Prices are optional for a draft, while submit lists them as required.
  const { run: save, busy: isSaving } = useSubmit(
    async () => isComplete() && (await send('newing')),
    [order],
    [...optionalReplies, neededPrices],
  )
  /** An order is only submitted once it is known whether it requires an approval. */
  const { run: submit, busy: isSubmitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (!isComplete() || !(await waitOrRetry(requiredApproval))) return
      // Both false and null place the order at once. Otherwise the first call has no approval and
      // only sets isApproving; the call with the user's choice then sends 'checking'.
      if (!requiredApproval.data) await send('purchaseing')
      else if (approval) await send('checking', approval)
      else isApproving.value = true
    },
    [order, neededPrices],
    optionalReplies,
  )

  return {
    title: query.type === 'edit' ? '采购订单编辑' : '新增采购订单',
    order,
    form,
    currency,
    head,
    headFault,
    part,
    priceLists,
    prices,
    addLines,
    removeLine,
    save,
    submit,
    requiredApproval,
    isApproving,
    busy: computed(() => isAdding.value || isSaving.value || isSubmitting.value),
  }
}

export type OrderWork = ReturnType<typeof useOrderForm>
