/*
 * Brings together what writing an order takes: loading or beginning it, its head, its lines, and
 * the ways to save and submit it. `load` yields the order, `useWrittenOrder` holds it as a form,
 * and `open` then starts the head. Changes in the head reach the lines through `passOn`, and
 * `useSend` gets the same form, so what is seen is what is sent.
 */
import { computed } from 'vue'
import { arvelinSales as edition } from '@/business/sales/editions/arvelin'
import { arvelinProductChoice } from '@/business/sales/links'
import { newHead } from '@/business/sales/orders/head/newHead'
import { useWrittenOrder } from '@/business/sales/orders/useWrittenOrder'
import type { Customer, StoredOrder } from '@/business/sales/records'
import { begunOnce } from '@/kit/begunOnce'
import { askUser } from '@/kit/notices/dialog'
import { duringLoading } from '@/kit/notices/loading'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import { useHead } from './useHead'
import { useSend } from './useSend'

const { service } = edition

/** What is written: a stored order, or a new one for somebody who was chosen before. */
export type Subject = { id: string } | { customerCode: string }

/** An order as it is written, kept and sent. `close`: it is in approval by now, and only read. */
export function useForm(subject: Subject, close: () => unknown) {
  const { ask } = usePage()

  const needsApproval = async () => String((await service.queryRequiredApproval()).data ?? false)
  // Set by `begin` and read by `open`, which therefore has to run after loading. It stays
  // undefined when the code matches no customer, and the order then begins without one.
  let customer: Customer | undefined
  // Either comes with what is known of its approval: nothing may go around one.
  async function find(id: string): Promise<StoredOrder | null> {
    const { data } = await service.queryOrderDetail(id)
    // Asks the general question only when the order itself does not say; a stored false is kept,
    // as `??` replaces null and undefined alone.
    return data && { ...data, requiredApproval: data.requiredApproval ?? (await needsApproval()) }
  }
  async function begin(custCode: string): Promise<StoredOrder | null> {
    const [customers, requiredApproval] = await Promise.all([service.queryCustomerInfo({}), needsApproval()])
    customer = customers.data?.find(({ customerCode }) => isSameId(customerCode, custCode))
    // The empty id marks the order as new for `open`, the rules and the body. The tax rate is
    // emptied so that the user has to choose one.
    return { ...newHead(), id: '', omOrdertaxrate: '', requiredApproval }
  }
  const load = 'id' in subject ? () => find(subject.id) : begunOnce(() => begin(subject.customerCode))
  // `open` can be handed over before it is written, being a function declaration, but it uses
  // `head`, which needs the form from here. It must not be called before `head` exists.
  const written = useWrittenOrder({ edition, load, open, close })
  const { order, form, fill, wasKept } = written

  const head = useHead(form, {
    edition,
    fill,
    // Lines picked for the former customer are dropped only if the user agrees; without lines
    // there is nothing to ask.
    async customerChanged() {
      if (!form.lines.length) return
      const isAgreed = form.head.id
        ? await askUser('是否清空产品列表数据', '提示', '是', '否')
        : await askUser('是否清空产品列表数据？', '温馨提示')
      if (isAgreed) form.lines = []
    },
    passOn: (field, before) => written.passOn(field, head.places.value, before),
  })
  function open(found: StoredOrder) {
    if (found.id) return head.open()
    head.begin()
    if (customer) fill(() => head.takeCustomer(customer!))
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    // One says how their prices are rounded, the other one their day, which is not to change once it was typed.
    const { currencies, firstDay } = head.lists
    // Goes on only if both lists were answered. Otherwise the products would be chosen with places
    // or a day that are not yet known.
    const known = await duringLoading(Promise.all([currencies.entries, firstDay].map(untilAnswered)))
    if (!known.every(Boolean)) return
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
    const chosen = await ask(arvelinProductChoice, { data })
    if (!chosen?.length) return
    written.take(chosen)
    // Has to follow `take`, so that the new lines are there when the factory is passed on.
    void written.passOn('omFaccode', head.places.value)
  })

  const { sending, ...ways } = useSend(form, {
    order,
    load,
    // Calling `fault` without a field also turns the checks on, so from the first try to send the
    // faults stand at their fields as well.
    isComplete: () => written.isComplete(head.fault()),
    names: head.lists.sentNames,
    wasKept,
    head,
  })

  // Where both have a name, the ways of `useSend` win over those of the written order. `busy`
  // covers adding lines as well as sending.
  return {
    ...written,
    ...ways,
    head,
    addLines,
    busy: computed(() => adding.value || sending.value),
  }
}
