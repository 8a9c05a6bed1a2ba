/*
 * Backs the page that delivers goods out of existing orders. The page's query becomes one
 * question, whose answer `take` lays into a reactive form; the user then ticks the lines that are
 * to leave. Once something is written or ticked, a later answer goes to `renewOrdered` instead of
 * replacing the form. Rules and sending both read `sent`, the form with its lines narrowed to the
 * ticked ones.
 */
import { computed, reactive, toRefs } from 'vue'
import { limitsOf } from '@/business/sales/deliveries/limits'
import { orderedLines, renewOrdered } from '@/business/sales/deliveries/lines/newLines'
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
import { untilChosen, useProposals } from '@/kit/proposals'
import { touchOf } from '@/kit/touched'
import { storedNumber } from '@/utils/decimal'
import { orderedDelivery } from '../links'
import { faultsOf } from './rules'

const { service } = edition

/** Each line says how its prices and amounts are rounded. A 0 may mean that nobody has set it. */
export function placesOf({ moneyDecimal }: DeliveryLine): Places {
  // A 2 stays 2 for prices and money alike; a 0 is falsy and becomes 6.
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

/** What waits of orders, of which the user ticks what is to leave now. */
export function useOrderedDelivery() {
  const { type, omOrder } = usePage(orderedDelivery).query.itemObj
  const asked = String(omOrder)
  // The one id names either products or orders, and the other field goes out empty. With type
  // 'proId' and 57 this is { omOrders: '', omProductInfoIds: '57' }. Both lookups below ask with
  // it, so lines and warehouses belong together.
  const which = type === 'proId' ? { omOrders: '', omProductInfoIds: asked } : { omOrders: asked, omProductInfoIds: '' }

  const form = reactive(newForm())
  const { isTouched, rest, fill } = touchOf(() => form)
  useUnsaved(isTouched)

  const proposeDay = untilChosen(() => form.head)
  // Reads the day at each call, so an answer that comes after midnight proposes the new day.
  const followDay = () => proposeDay({ omDeliverdate: readDay() })
  function take(found: DeliverableLines) {
    const { head } = form
    // A field that the answer lacks becomes '', so nothing of an earlier answer stays behind.
    for (const field of ['custCode', 'omTransType', 'omCustContract', 'omCustContractInfo', 'omCustContractAddr'] as const)
      head[field] = found[field] ?? ''
    form.costs = found.omDeliverCostsList ?? []
    const news = orderedLines(found.omDeliverProductInfoList ?? [], edition, limitsOf(found), placesOf)
    // Begun anew, it is still the same line on the screen.
    const shown = ({ row_id }: DeliveryLine) => form.lines.find(line => line.row_id === row_id)
    // Order and number of the lines follow the answer. A line already shown keeps its object and
    // only gets the new values written over it; one that the answer no longer has drops out.
    form.lines = news.map(line => Object.assign(shown(line) ?? line, line))
    followDay()
  }
  const { warehouses, offer, complete } = useWarehouses()
  const orders = useProposals<DeliverableLines>(
    async () => {
      // Both lookups run side by side, but the answer counts only when the warehouses are in as
      // well. Just the first result is read, since `offer` takes the second one itself.
      const [{ data }] = await Promise.all([
        service.querySelDeliverOrderDetail(which),
        offer(async () => (await service.queryDeliverStockList(which)).data),
      ])
      return data ?? {}
    },
    {
      // Ticks are held beside the form, so they have to be counted here too: without that, a fresh
      // answer could replace lines that were already picked. `ticks` is declared further down, so
      // this must not be called before the setup has got there.
      isTouched: () => isTouched() || ticks.ticked.value.length > 0,
      begin: found => fill(() => take(found)),
      limit: found =>
        fill(() => {
          renewOrdered(form.lines, found.omDeliverProductInfoList ?? [])
          followDay()
        }),
    },
  )

  // Computed, so that switching the inspection on makes the warehouse required at once, even where
  // the settings do not ask for it.
  const limits = computed(() => {
    const { checkAvailable, requiredStock } = limitsOf(orders.data ?? {})
    // Goods are inspected where they lie.
    return { checkAvailable, requiredStock: requiredStock || form.head.omIsinspection }
  })
  const ticks = useTicks<DeliveryLine>(() => form.lines, undefined, { keyOf: ({ row_id }) => row_id })
  // Head, costs and files are the form's own refs, so what is typed shows here at once. Only the
  // lines differ: of five shown with two ticked, two are checked and sent.
  const sent = reactive({ ...toRefs(form), lines: ticks.ticked })

  const { part, refuseHead, refuseLines } = useParts()
  function isComplete() {
    const faults = faultsOf({ ...sent, limits: limits.value })
    if (!faults.length) return true
    const text = faults.map(fault => fault.text).join('\n')
    // The date is the one thing of the head that the rules ask for, so its absence decides where
    // the whole text is shown. Otherwise the first fault leads to its row; when nothing is ticked
    // it has no line, and no row is named.
    if (sent.head.omDeliverdate) refuseLines(text, faults[0].line?.row_id)
    else refuseHead(text)
    return false
  }
  // A refusal asks for the orders again. Lines are ticked by then, as `isComplete` lets nothing
  // through without them, so that answer is meant for `limit` and not for `begin`.
  const { submit, sending } = useSendDelivery(sent, {
    edition,
    isComplete,
    wasKept: rest,
    refused: orders.again,
    needs: [orders],
    leaving: { delay: 500 },
  })

  return { form, orders, warehouses, completeWarehouses: complete, limits, ticks, part, submit, sending }
}
