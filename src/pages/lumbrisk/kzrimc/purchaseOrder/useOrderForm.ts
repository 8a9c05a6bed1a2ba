/*
 * Runs one purchase order from loading to sending. `load` feeds the draft, which hands the order
 * to `begin` to start prices and standing; the user then edits `form`, and `save` or `submit`
 * checks it before `send` builds the body and leaves the page. Head and prices work on that same
 * `form`, so their changes go straight into what is sent.
 */
import { computed, ref } from 'vue'
import { materialChoice } from '@/business/purchasing/links'
import type { ApprovalChoice } from '@/components/approval/flow'
import { showLine } from '@/components/lists/showLine'
import { useParts } from '@/components/useParts'
import { begunOnce } from '@/kit/begunOnce'
import { sendAndLook, useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { faultAt } from '@/utils/rules'
import { priceOf } from '../money'
import { service, type Currency } from '../service'
import { orderForm } from './links'
import { lineFigures } from './lineFigures'
import { headRules, inHand, lineFaults, newHead, newLine, orderBody, type HeadPlace, type OrderKind } from './order'
import type { OrderFormLine, StoredOrder } from './records'
import { orderService } from './service'
import { useOrderHead } from './useOrderHead'
import { useOrderPrices } from './useOrderPrices'

/** A purchase order as it is written, kept and sent. `close`: the stored one was sent already. */
export function useOrderForm(close: () => void) {
  const { query, ask, leaveWith } = usePage(orderForm)

  const currency = ref<Currency>()
  const blank = begunOnce(newHead)
  async function load(): Promise<StoredOrder | null> {
    // The currency is fetched before the order is returned, because pricing reads
    // `currency.value!` without a check. `??=` keeps it, so loading again asks only for the order.
    currency.value ??= await service.getBaseCurrencyInfo()
    return query.code ? (await orderService.getPurchaseOrderInfo({ orderNo: query.code })).data : blank()
  }
  // An order without an id is open whatever its status says; a stored one only while it is
  // 'newing'.
  const isOpen = ({ id, status }: StoredOrder) => !id || status === 'newing'
  const {
    stored: order,
    draft: form,
    fill,
    isStored,
    wasKept,
  } = useDraft(load, inHand, {
    start: inHand(newHead()),
    phaseOf: isOpen,
    closed: '采购订单已提交，不能再修改',
    together: [lineFigures],
    besides: ['availableQuantity', 'stockQuantity', 'imgUrl'],
    taken: begin,
  })

  // The currency goes in as a function because it is still empty here and is first set in `load`.
  const prices = useOrderPrices(form, () => currency.value!)
  const { lists, due, names } = prices
  const head = useOrderHead(form, fill, prices.renew)
  // `useDraft` can be given this function above since declarations are hoisted, but `prices` and
  // `head` are constants: it must not run before both are set. Only an order without an id asks
  // for the buyer's standing here, so opening a stored one leaves its group alone.
  function begin(found: StoredOrder) {
    if (!isOpen(found)) return close()
    prices.begin()
    if (!found.id) void head.standing.ask(found.purchaser)
  }

  const { part, refuseHead, refuseLines } = useParts()
  const { run: addLines, busy: adding } = useSubmit(async () => {
    const { vendorCode } = form.head
    // The supplier comes first because the choice of materials is made for its code.
    if (!vendorCode) return refuse('请先选择供应商')
    const chosen = await ask(materialChoice, { sourceVendorCode: vendorCode })
    if (!chosen?.length) return
    const added = chosen.map(material => newLine(material, form.head, priceOf(lists.data, material.itemCode), currency.value!))
    form.lines.push(...added)
    void prices.complete()
    void showLine(added[0], { block: 'start' })
  })
  // Puts a new array in place of the old one, so whoever works with the lines has to read
  // `form.lines` anew, as `useOrderPrices` does.
  const removeLine = (line: OrderFormLine) => (form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id))

  const isChecked = ref(false)
  const headFault = (at?: HeadPlace) => (isChecked.value ? faultAt(headRules, form.head, at) : undefined)
  function isComplete() {
    // Must come before `headFault()`, which finds nothing while this is false; otherwise the first
    // attempt would let an incomplete head through. From then on the fields show their faults too.
    isChecked.value = true
    const missing = headFault()
    // One kind of fault is told at a time: the head, then an order without lines, then the lines.
    // The texts of all faulty lines are joined, and the row id is that of the first.
    const faults = lineFaults(form.lines)
    if (missing) refuseHead(missing)
    else if (!form.lines.length) refuseLines('采购订单明细不允许为空')
    else if (faults.length) refuseLines(faults.map(({ text }) => text).join(','), faults[0].line.row_id, 4000)
    else return true
    return false
  }

  const requiredApproval = useReply(async () => (await orderService.queryRequiredApproval()).data, false)
  void requiredApproval.ask()
  const isApproving = ref(false)

  const book = useBooking()
  async function send(kind: OrderKind, approval?: ApprovalChoice) {
    const { insertPurchaseOrder, updatePurchaseOrder } = orderService
    const body = orderBody(form, kind, approval)
    // Tells from the stored order whether an update arrived. A saved draft stays 'newing', so it
    // is loaded again and compared with the form; after any other kind it is enough that the order
    // is no longer open.
    async function isTaken() {
      if (kind === 'newing') return (await order.again()) && isStored()
      const found = await load()
      return !!found && !isOpen(found)
    }
    // For a stored order, a missing reply from `sendAndLook` becomes an empty message, so the page
    // still leaves with the general success text. For a new one, a missing reply from `book` ends
    // here and the page stays.
    const reply = form.head.id
      ? ((await sendAndLook(() => updatePurchaseOrder(body), isTaken)) ?? { msg: '' })
      : await book(() => insertPurchaseOrder(body), `采购订单 ${form.head.vendorCode}`)
    if (!reply) return
    wasKept()
    await leaveWith(reply.msg || '操作成功')
  }
  // Both buttons pass these as their third list. `due` joins them for saving, but stands beside
  // `order` for submitting.
  const wishes = [head.standing, head.members, names]
  const { run: save, busy: saving } = useSubmit(async () => isComplete() && (await send('newing')), [order], [...wishes, due])
  /** Nothing goes around an approval: as long as nobody knows whether it needs one, the order stays. */
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      // Where approval is needed, the first call comes without a choice and only sets
      // `isApproving`; nothing is sent until `submit` is called again with the choice, and then
      // the order goes as 'checking'. Without that need it goes at once as 'purchaseing'.
      if (!isComplete() || !(await untilAnswered(requiredApproval))) return
      if (!requiredApproval.data) await send('purchaseing')
      else if (approval) await send('checking', approval)
      else isApproving.value = true
    },
    [order, due],
    wishes,
  )

  return {
    title: query.type === 'edit' ? '采购订单编辑' : '新增采购订单',
    order,
    form,
    currency,
    head,
    headFault,
    part,
    lists,
    prices,
    addLines,
    removeLine,
    save,
    submit,
    requiredApproval,
    isApproving,
    busy: computed(() => adding.value || saving.value || submitting.value),
  }
}

/**
 * Derived from the returned object, so a member added there shows up here by itself.
 */
export type OrderWork = ReturnType<typeof useOrderForm>
