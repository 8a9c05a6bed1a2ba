/*
 * Holds the state of the sales order form, for a stored order or a new one. `load` supplies the
 * order together with its need for approval, the shared order draft turns it into `form`, and
 * `open` then starts the header. Changes in the header are passed on to the lines, and `addLines`
 * fetches products that suit the chosen customer, factory, tax rate and currency.
 */
import { computed } from 'vue'
import { arvelinSales as edition } from '@/business/sales/editions/arvelin'
import { arvelinProductChoice } from '@/business/sales/links'
import { newHead } from '@/business/sales/orders/head/newHead'
import { useOrderDraft } from '@/business/sales/orders/useOrderDraft'
import type { Customer, StoredOrder } from '@/business/sales/records'
import { callOnce } from '@/kit/callOnce'
import { askUser } from '@/kit/notices/dialog'
import { trackCall } from '@/kit/notices/loading'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import { useHead } from './useHead'
import { useSend } from './useSend'

const { service } = edition

/** What the form edits: a stored order, or a new one for a customer. */
export type Subject = { id: string } | { customerCode: string }

/** State of the form of a sales order. `close` is called if the order is in approval by now, and therefore read-only. */
export function useForm(subject: Subject, close: () => unknown) {
  const { ask } = usePage()

  // A text like the field of the order. An empty answer counts as "false".
  const needsApproval = async () => String((await service.queryRequiredApproval()).data ?? false)
  // Set by `newOrderFor` and read by `open`. It stays undefined if the list has no such customer.
  let customer: Customer | undefined
  // Stored and new orders are loaded together with whether they need an approval, so that none is bypassed.
  async function loadOrder(id: string): Promise<StoredOrder | null> {
    const { data } = await service.queryOrderDetail(id)
    // The service is asked only if the order lacks the field, so a stored "false" is kept. A
    // missing order stays null.
    return data && { ...data, requiredApproval: data.requiredApproval ?? (await needsApproval()) }
  }
  async function newOrderFor(custCode: string): Promise<StoredOrder | null> {
    const [customers, requiredApproval] = await Promise.all([service.queryCustomerInfo({}), needsApproval()])
    customer = customers.data?.find(({ customerCode }) => isSameId(customerCode, custCode))
    // The tax rate starts out empty, so the rules of a new order make the user choose one. The
    // customer is filled in later by `open`.
    return { ...newHead(), id: '', omOrdertaxrate: '', requiredApproval }
  }
  const load = 'id' in subject ? () => loadOrder(subject.id) : callOnce(() => newOrderFor(subject.customerCode))
  // `open` uses `head`, which is declared below, so it must not be called before `useHead` has
  // returned.
  const orderDraft = useOrderDraft({ edition, load, open, close })
  const { order, form, fill, markSaved } = orderDraft

  const head = useHead(form, {
    edition,
    fill,
    async onCustomerChange() {
      if (!form.lines.length) return
      const isConfirmed = form.head.id
        ? await askUser('是否清空产品列表数据', '提示', '是', '否')
        : await askUser('是否清空产品列表数据？', '温馨提示')
      // If the user declines, the customer has changed all the same and the lines stay.
      if (isConfirmed) form.lines = []
    },
    passToLines: (field, previousHead) => orderDraft.passToLines(field, head.places.value, previousHead),
  })
  function open(loadedOrder: StoredOrder) {
    if (loadedOrder.id) return head.open()
    head.begin()
    // Within `fill`, the values of the customer count as entered by the page, so leaving an
    // untouched new order raises no question.
    if (customer) fill(() => head.takeCustomer(customer!))
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    // New lines need the currencies, which determine how prices are rounded, and the default delivery date.
    const { currencies, firstDay } = head.lists
    const results = await trackCall(Promise.all([currencies.entries, firstDay].map(waitOrRetry)))
    // If either list is still missing after the wait, no products are offered.
    if (!results.every(Boolean)) return
    const { custCode, omFaccode, omOrdertaxrate, omContracttime } = form.head
    const { price, money } = head.places.value
    const data = {
      customerCode: custCode,
      factoryCode: omFaccode,
      omTaxrate: String(omOrdertaxrate),
      omExpectedtime: omContracttime,
      unitDecimal: price,
      unitDecimalStr: price,
      moneyDecimal: money,
      moneyDecimalStr: money,
    }
    const products = await ask(arvelinProductChoice, { data })
    if (!products?.length) return
    orderDraft.appendLines(products)
    // Has to follow `appendLines`, so that the factory reaches the new lines as well.
    void orderDraft.passToLines('omFaccode', head.places.value)
  })

  const { sending, ...sendActions } = useSend(form, {
    order,
    load,
    // The header is checked at each attempt, and its fault is handed to the draft, which judges
    // the order as a whole.
    isComplete: () => orderDraft.isComplete(head.fault()),
    names: head.lists.sentNames,
    markSaved,
    head,
  })

  return {
    ...orderDraft,
    ...sendActions,
    head,
    addLines,
    busy: computed(() => adding.value || sending.value),
  }
}
