/*
 * Loads the open lines of the chosen orders and keeps the form in step with them until the
 * delivery is sent. A reply fills the whole form as long as the user has neither edited nor ticked
 * anything; after that it only updates the supply figures and the proposed day. Ticked lines, the
 * head and the costs form the delivery that is checked and sent, so it shares its state with the
 * form and is not a copy.
 */
import { computed, reactive, toRefs } from 'vue'
import { limitsOf } from '@/business/sales/deliveries/limits'
import { orderedLines, updateSupplyFigures } from '@/business/sales/deliveries/lines/newLines'
import type { CostLine, DeliverableLines, DeliveryLine } from '@/business/sales/deliveries/records'
import { useSendDelivery } from '@/business/sales/deliveries/useSendDelivery'
import { useWarehouses } from '@/business/sales/deliveries/warehouses'
import { arvelinDeliveries as edition } from '@/business/sales/editions/arvelin'
import type { Places } from '@/business/sales/lines/currency'
import type { OrderFile } from '@/business/sales/records'
import { readDay } from '@/components/dates/spans'
import { useTicks } from '@/components/lists/useTicks'
import { useParts } from '@/components/useParts'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { updateUntilEdited, useProposals } from '@/kit/proposals'
import { trackChanges } from '@/kit/trackChanges'
import { storedNumber } from '@/utils/decimal'
import { orderedDelivery } from '../links'
import { faultsOf } from './rules'

const { service } = edition

/** Decimal places for the prices and amounts of a line. A 0 may mean that none are set, and is replaced by 6. */
export function placesOf({ moneyDecimal }: DeliveryLine): Places {
  // '2' gives 2, while null, 0 and '0.00' all give 6.
  const places = storedNumber(moneyDecimal) || 6
  return { price: places, money: places }
}

const newForm = () => ({
  head: {
    dimensionType: 'order' as const,
    omIsinspection: false,
    omDeliverdate: readDay(),
    remark: '',
    custCode: '',
    omTransType: '',
    omCustContract: '',
    omCustContractInfo: '',
    omCustContractAddr: '',
  },
  lines: [] as DeliveryLine[],
  costs: [] as CostLine[],
  files: [] as OrderFile[],
})

/** State of the form to deliver ordered goods: the open lines of the orders, of which the user ticks those to deliver now. */
export function useOrderedDelivery() {
  const { type, omOrder } = usePage(orderedDelivery).query.itemObj
  const subjectIds = String(omOrder)
  // One of the two lists is always empty: the type "proId" names order lines, and the other types
  // name orders.
  const orderQuery =
    type === 'proId' ? { omOrders: '', omProductInfoIds: subjectIds } : { omOrders: subjectIds, omProductInfoIds: '' }

  const form = reactive(newForm())
  const { isTouched, markUnchanged, fillSilently } = trackChanges(() => form)
  useUnsaved(isTouched)

  // Proposes today's date again with each reply, for a form left open overnight, but no longer
  // once the user has edited the day.
  const proposeDay = updateUntilEdited(() => form.head)
  const followDay = () => proposeDay({ omDeliverdate: readDay() })
  function fillForm(reply: DeliverableLines) {
    const { head } = form
    for (const field of ['custCode', 'omTransType', 'omCustContract', 'omCustContractInfo', 'omCustContractAddr'] as const)
      head[field] = reply[field] ?? ''
    form.costs = reply.omDeliverCostsList ?? []
    const newLines = orderedLines(reply.omDeliverProductInfoList ?? [], edition, limitsOf(reply), placesOf)
    // Lines that are already listed are updated in place, so that their cards stay the same.
    const findLine = ({ row_id }: DeliveryLine) => form.lines.find(line => line.row_id === row_id)
    // The reply decides which lines exist and in what order, so a line missing from it leaves the
    // form. Values of a line found again are overwritten, which is why this runs only on an
    // untouched form.
    form.lines = newLines.map(line => Object.assign(findLine(line) ?? line, line))
    followDay()
  }
  const { warehouses, addWarehouses, completeWarehouses } = useWarehouses()
  const orders = useProposals<DeliverableLines>(
    async () => {
      // Both requests run side by side. A failure to load the warehouses does not keep the form
      // from opening.
      const [{ data }] = await Promise.all([
        service.querySelDeliverOrderDetail(orderQuery),
        addWarehouses(async () => (await service.queryDeliverStockList(orderQuery)).data),
      ])
      return data ?? {}
    },
    {
      // Ticks are not part of the form, so `trackChanges` cannot see them. `ticks` is declared
      // further down, so this function must not be called before the setup has got there.
      isTouched: () => isTouched() || ticks.ticked.value.length > 0,
      applyProposal: reply => fillSilently(() => fillForm(reply)),
      // Leaves typed quantities alone, even those above the new limit, which `faultsOf` then
      // reports.
      updateLimits: reply =>
        fillSilently(() => {
          updateSupplyFigures(form.lines, reply.omDeliverProductInfoList ?? [])
          followDay()
        }),
    },
  )

  const limits = computed(() => {
    const { checkAvailable, requiredStock } = limitsOf(orders.data ?? {})
    // Goods are inspected in their warehouse, so an inspection requires one.
    return { checkAvailable, requiredStock: requiredStock || form.head.omIsinspection }
  })
  // Keyed by the row id, so a tick belongs to the line and not to its position.
  const ticks = useTicks<DeliveryLine>(() => form.lines, undefined, { keyOf: ({ row_id }) => row_id })
  // `toRefs` keeps head, costs and files linked to the form. `lines` has to come after it to
  // replace all lines with the ticked ones.
  const tickedDelivery = reactive({ ...toRefs(form), lines: ticks.ticked })

  const { part, refuseHead, refuseLines } = useParts()
  function isComplete() {
    const faults = faultsOf({ ...tickedDelivery, limits: limits.value })
    if (!faults.length) return true
    const text = faults.map(fault => fault.text).join('\n')
    // Without a day, the first fault concerns the head, so that part is shown. Otherwise the first
    // fault names the line to show, or none if nothing is ticked.
    if (tickedDelivery.head.omDeliverdate) refuseLines(text, faults[0].line?.row_id)
    else refuseHead(text)
    return false
  }
  // After a refusal the orders are loaded again, since the figures on the screen may be out of
  // date.
  const { submit, sending } = useSendDelivery(tickedDelivery, {
    edition,
    isComplete,
    markSaved: markUnchanged,
    onRefused: orders.reload,
    needs: [orders],
    leaveOptions: { delay: 500 },
  })

  return { form, orders, warehouses, completeWarehouses, limits, ticks, part, submit, sending }
}
