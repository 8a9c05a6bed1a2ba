/*
 * Joins the parts of the delivery form around one draft. A stored delivery, or a newly composed
 * one, goes from `load` through a conversion into `form`, which the header, the lines, the batches
 * and the sending all receive. The header reaches the lines through callbacks: another customer
 * clears them, and another currency has them recounted. Products can be added only when a customer
 * is chosen and the currencies have loaded, and `isComplete` leads the user to the first fault.
 */
import { computed, watch } from 'vue'
import {
  deliveryFormData,
  newDelivery,
  stockFigures,
  deliveryLineContent,
  type DeliveryFormData,
} from '@/business/sales/deliveries/deliveryFormData'
import type { DeliveryLine, StoredDelivery } from '@/business/sales/deliveries/records'
import { useSendDelivery } from '@/business/sales/deliveries/useSendDelivery'
import { arvelinDeliveries as edition } from '@/business/sales/editions/arvelin'
import { createLineMatcher } from '@/business/sales/lineMatching'
import { readDay } from '@/components/dates/spans'
import { showLine } from '@/components/lists/showLine'
import { useParts } from '@/components/useParts'
import { callOnce } from '@/kit/callOnce'
import { usePdaScan } from '@/kit/device'
import { useDraft } from '@/kit/draft'
import { trackCall } from '@/kit/notices/loading'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import { useBatches } from './batches/useBatches'
import { lineFault } from './lines/rules'
import { useLines } from './lines/useLines'
import { customerDelivery, productsToSend } from './links'
import { newLines } from './newLines'
import type { SentLine } from './records'
import { arvelinDeliveryService } from './service'
import { useHead } from './useHead'
import { useSupply } from './useSupply'

const { service, sales } = edition

/** Whether a delivery can still be changed, that is, until the warehouse begins to issue it. */
const isOpenToChanges = ({ id, omState }: StoredDelivery) => !id || omState === 'forout'

/** State of the form of a delivery to a customer without an order. */
export function useDelivery() {
  const { query, ask } = usePage(customerDelivery)
  const { itemObj: subject } = query

  // The later spreads win: values of the service replace the blank ones, and the fields written
  // out below replace both, so an `id` in the answer is dropped. If no customer matches,
  // `custCode` stays empty and the header rules ask for one.
  async function newDeliveryFor(custCode: string): Promise<StoredDelivery> {
    const [customers, { data }] = await Promise.all([
      sales.service.queryCustomerInfo({}),
      arvelinDeliveryService.queryNewDeliverOrder(),
    ])
    const customer = customers.data?.find(({ customerCode }) => isSameId(customerCode, custCode))
    return {
      ...newDelivery(),
      ...data,
      id: '',
      omDeliverdate: data?.omDeliverdate || readDay(),
      custCode: customer?.customerCode ?? '',
      custName: customer?.customerName ?? '',
      custAbbr: customer?.customerAbbr ?? '',
      omSettlecurrency: customer?.settlementCurrency ?? '',
      enableCreditLimit: customer?.enableCreditLimit ?? '',
    }
  }
  const load =
    subject.addOrEdit === 'edit'
      ? async () => (await service.querySingleDeliverOrderInfo(subject.omDeliverorder)).data
      : callOnce(() => newDeliveryFor(subject.customerCode))

  // Fresh lines are matched by content with those in `form`, so that they can keep the `row_id`
  // that serves as their key in the draft.
  const keepRowIds = createLineMatcher(deliveryLineContent)
  const deliveryDraft = useDraft(
    load,
    (storedDelivery): DeliveryFormData => {
      const formData = deliveryFormData(storedDelivery)
      // `form` is assigned from the result of `useDraft`, so this conversion must not run before
      // that call has returned.
      return keepRowIds({ ...formData, head: { ...formData.head, dimensionType: 'customer' as const } }, form)
    },
    {
      start: deliveryFormData({ ...newDelivery(), id: '' }),
      // False means closed to changes. A delivery without id or state gives "new", one in state
      // "forout" gives "forout", and one with an id and another state gives false.
      phaseOf: storedDelivery => isOpenToChanges(storedDelivery) && (storedDelivery.omState || 'new'),
      closedMessage: '发货单状态已变化，不能再修改',
      keyOf: ({ row_id }: DeliveryLine) => row_id,
      fieldGroups: [[...edition.counting.figures, 'batchNoList']],
      ignoredFields: stockFigures,
    },
  )
  const { stored: delivery, draft: form, fill, markSaved } = deliveryDraft

  const supply = useSupply()
  // `lines` is declared further down, so the callbacks have to look it up when they are called.
  // Passing `lines.clear` itself would throw here.
  const head = useHead(form, { onCustomerChange: () => lines.clear(), onCurrencyChange: () => lines.recount() })
  const places = () => head.places.value
  // Read anew at each call, because the delivery arrives later and may be loaded again. Until then
  // there are no stored lines.
  const storedLines = (): SentLine[] => delivery.data?.deliverProductList ?? []
  const lines = useLines(form, { supply, places, storedLines: storedLines, fill })
  const batches = useBatches(form, places, storedLines)
  head.open()

  const { part, refuseHead, refuseLines } = useParts()
  // Switching between the parts of the form is also the retry for batch fields that failed to
  // load.
  watch(part, () => supply.batchFields.state === 'failed' && supply.batchFields.reload())
  function isComplete() {
    // Without an argument, `fault` also turns on the messages at the header fields, so it has to
    // run even if the lines are at fault too.
    const headFault = head.fault()
    const lineError = lineFault(form.lines, supply.limits.value, form.head, storedLines())
    if (headFault) refuseHead(headFault)
    else if (!form.lines.length) refuseLines('请添加产品信息')
    else if (lineError) refuseLines(lineError.fault, lineError.entry.row_id)
    else return true
    return false
  }
  const { submit, sending } = useSendDelivery(form, {
    edition,
    stored: delivery,
    load,
    isComplete,
    markSaved,
    needs: [head.currencies, supply.settings, lines.stock],
    leaveOptions: { delay: 500 },
  })

  const { run: addLines, busy: isAdding } = useSubmit(async () => {
    const { custCode } = form.head
    if (!custCode) return showError('请先选择客户')
    // The currency determines how the amounts of a line are rounded.
    if (!(await trackCall(waitOrRetry(head.currencies)))) return
    const products = await ask(productsToSend, { customerCode: custCode })
    if (!products?.length) return
    const addedLines = newLines(products)
    // The same array is used for adding and for scrolling, since the `row_id` of its first line
    // must be the one in the form.
    lines.add(addedLines)
    part.value = 'lines'
    void showLine(addedLines[0].row_id, { block: 'start' })
  })

  const busy = computed(() => isAdding.value || sending.value)
  // Judged by the stored delivery and not by the draft, and false until it has loaded.
  const editable = computed(() => !!delivery.data && isOpenToChanges(delivery.data))
  // Scans have to wait for the currencies as well, because amounts cannot be calculated without
  // their decimal places.
  usePdaScan(
    code => {
      part.value = 'lines'
      return batches.scanLabel(code)
    },
    () => editable.value && head.currencies.hasAnswer,
    () => busy.value,
  )

  return { delivery, form, head, supply, lines, batches, part, addLines, submit, editable, busy }
}
