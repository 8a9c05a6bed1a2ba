import { ref } from 'vue'
import { useFilters } from '@/components/lists/useFilters'
import { usePageTicks } from '@/components/lists/usePageTicks'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse } from '@/kit/notices/toast'
import { usePagedList } from '@/kit/pagedList'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { wasRefused } from '@/kit/refused'
import { useSubmit } from '@/kit/submit'
import { decimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import type { PurchasingEdition } from '../edition'
import { orderChoice } from '../links'
import { choiceRules, codesOf, roundToUnit, typeOf } from '../quantities'
import { rowsOf, type NewArrival } from '../service'
import { usePurchaseTypes } from '../usePurchaseTypes'
import { arrivalIn, deliveriesOf, keyOf, newArrival } from './offered'
import { useEnteredLines, type RowFigures } from './useEnteredLines'

type Book = <Result>(send: () => Promise<Result>) => Promise<Result | undefined>

interface Ways {
  /** How an edition makes an arrival that is delivered at once, if not as one that is only saved. */
  deliver?: (arrival: NewArrival, book: Book) => Promise<unknown>
  dependent?: RowFigures
}

/** Lines of orders with what is delivered of them now; a new arrival is made of those that are ticked. */
export function useOrderChoice(edition: PurchasingEdition, { deliver, dependent }: Ways = {}) {
  const { service, orderSearch, openQuantity, proposed, newLine } = edition
  const { query, leaveWith, onShow } = usePage(orderChoice)
  const { no = '', purchaseTypeValue, purchaseTypeLabel } = query

  const types = usePurchaseTypes(service)
  const { type, orderNo, searchKey = '', vendorCode } = orderSearch(no)
  const keyWord = ref(searchKey)
  const { code = '', name = code } = purchaseTypeValue ? { code: purchaseTypeValue, name: purchaseTypeLabel } : { ...type }
  const filters = useFilters({ purchaseType: code, orderNo, vendorCode }, () => void list.reload(), {
    labels: { purchaseType: name, orderNo: orderNo && `采购单号：${orderNo}` },
    cleared: { purchaseType: '', orderNo: '' },
    rows: [{ key: 'purchaseType', label: '采购类型', options: types.types }],
  })
  const entered = useEnteredLines(proposed, dependent)
  const list = usePagedList(
    () => ({ ...filters.query, searchKey: keyWord.value.trim() }),
    async asked => {
      const { list: lines, total } = rowsOf(await service.getDetailListByArrival(asked))
      return { list: lines.map(entered.offer), total }
    },
  )
  entered.watch(list)
  const ticks = usePageTicks(list, undefined, { keyOf: ({ line }) => keyOf(line) })
  // While the phone slept, somebody else may have booked some of it.
  onShow(() => list.refresh())
  useUnsaved(() => ticks.ticked.value.length > 0 || entered.all().length > 0)
  function wasSent() {
    ticks.clear()
    entered.forget()
  }

  /** The ticks go with each page and each search: lines that somebody has dealt with would stay behind unseen. */
  function mayLeaveRest() {
    const rest = entered.all().filter(row => decimal(row.quantity).gt(0) && !ticks.ticked.value.includes(row))
    return !rest.length || askUser(`物料代码[${codesOf(rest)}]已填写送货数量但未勾选，提交后将丢失。`, '提示', '仍要提交')
  }

  /** What is ticked as a new arrival; nothing: the user has to mend something first. */
  function chosenArrival(status: string) {
    const chosen = ticks.ticked.value.map(({ line, quantity }) => ({
      line,
      quantity: roundToUnit(quantity, line.unitMeasure),
      open: openQuantity(line),
    }))
    const { purchaseType } = filters.query
    const fault = firstFailure(choiceRules(edition.excess, purchaseType), chosen)
    if (fault) return refuse(fault, { duration: 2500 })
    const lines = chosen.map(({ line, quantity }) => newLine(line, quantity))
    // Without that filter, it is of the type of its orders.
    return newArrival(status, purchaseType || (typeOf(chosen.map(({ line }) => line)) ?? ''), lines)
  }

  const book = useBooking()
  const { run: create, busy } = useSubmit(async (status: 'newing' | 'delivery') => {
    const arrival = chosenArrival(status)
    if (!arrival || !(await mayLeaveRest())) return
    const subjects = deliveriesOf(ticks.ticked.value.map(({ line }) => line))
    const bookLines: Book = send =>
      book(send, subjects).catch(error => {
        // The rows show what is left of them by now.
        if (wasRefused(error)) void list.refresh()
        throw error
      })
    if (deliver && status === 'delivery') return deliver(arrival, bookLines)
    const reply = await bookLines(() => service.createByPurchaseOrder(arrival))
    if (!reply) return
    wasSent()
    const number = arrivalIn(reply.msg)
    if (status === 'delivery' && number) void service.autoStockInByWeb(number)
    await leaveWith('保存成功！')
  })

  return { list, ticks, filters, keyWord, types, create, busy, wasSent }
}

export type OrderChoice = ReturnType<typeof useOrderChoice>
