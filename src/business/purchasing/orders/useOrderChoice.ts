import { ref } from 'vue'
import { useFilters } from '@/components/lists/useFilters'
import { usePageTicks } from '@/components/lists/usePageTicks'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import { usePagedList } from '@/kit/pagedList'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { isRefusedByService } from '@/kit/reportedError'
import { useSubmit } from '@/kit/submit'
import { decimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import type { PurchasingEdition } from '../edition'
import { orderChoice } from '../links'
import { choiceRules, codesOf, roundToUnit, typeOf } from '../quantities'
import { rowsOf, type NewArrival } from '../service'
import { usePurchaseTypes } from '../usePurchaseTypes'
import { arrivalNoIn, deliveriesOf, keyOf, newArrival } from './offeredLine'
import { useEnteredLines, type RowFigures } from './useEnteredLines'

type Book = <Result>(send: () => Promise<Result>) => Promise<Result | undefined>

interface ChoiceOptions {
  /** Creates an arrival that is delivered at once. Default: the same request as for saving. */
  deliver?: (arrival: NewArrival, book: Book) => Promise<unknown>
  dependent?: RowFigures
}

/** State and actions of a page that creates an arrival from ticked order lines. */
export function useOrderChoice(edition: PurchasingEdition, { deliver, dependent }: ChoiceOptions = {}) {
  const { service, orderSearch, openQuantity, proposedQuantity, newLine } = edition
  const { query, toastAndGoBack, onShow } = usePage(orderChoice)
  const { no = '', purchaseTypeValue, purchaseTypeLabel } = query

  const types = usePurchaseTypes(service)
  const { type, orderNo, searchKey = '', vendorCode } = orderSearch(no)
  const keyWord = ref(searchKey)
  const { code = '', name = code } = purchaseTypeValue ? { code: purchaseTypeValue, name: purchaseTypeLabel } : { ...type }
  const filters = useFilters({ purchaseType: code, orderNo, vendorCode }, () => void list.reload(), {
    labels: { purchaseType: name, orderNo: orderNo && `采购单号：${orderNo}` },
    clearedValues: { purchaseType: '', orderNo: '' },
    rows: [{ key: 'purchaseType', label: '采购类型', options: types.types }],
  })
  const enteredLines = useEnteredLines(proposedQuantity, dependent)
  const list = usePagedList(
    () => ({ ...filters.query, searchKey: keyWord.value.trim() }),
    async listQuery => {
      const { list: lines, total } = rowsOf(await service.getDetailListByArrival(listQuery))
      return { list: lines.map(enteredLines.offer), total }
    },
  )
  enteredLines.watch(list)
  const ticks = usePageTicks(list, undefined, { keyOf: ({ line }) => keyOf(line) })
  // Colleagues may have delivered some of the lines while the phone was asleep.
  onShow(() => list.refresh())
  useUnsaved(() => ticks.ticked.value.length > 0 || enteredLines.all().length > 0)
  function clearInput() {
    ticks.clear()
    enteredLines.forget()
  }

  /** Lines with an entered quantity that are not ticked would be left out. A search removes ticks, so the user may not notice. */
  function confirmUnticked() {
    const untickedRows = enteredLines.all().filter(row => decimal(row.quantity).gt(0) && !ticks.ticked.value.includes(row))
    return (
      !untickedRows.length ||
      askUser(`物料代码[${codesOf(untickedRows)}]已填写送货数量但未勾选，提交后将丢失。`, '提示', '仍要提交')
    )
  }

  /** Request body for the ticked lines. Undefined if they break a rule; the user has been told then. */
  function tickedArrival(status: string) {
    const tickedLines = ticks.ticked.value.map(({ line, quantity }) => ({
      line,
      quantity: roundToUnit(quantity, line.unitMeasure),
      open: openQuantity(line),
    }))
    const { purchaseType } = filters.query
    const fault = firstFailure(choiceRules(edition.excessText, purchaseType), tickedLines)
    if (fault) return showError(fault, { duration: 2500 })
    const lines = tickedLines.map(({ line, quantity }) => newLine(line, quantity))
    // Without this filter, the arrival gets the purchase type of its order lines.
    return newArrival(status, purchaseType || (typeOf(tickedLines.map(({ line }) => line)) ?? ''), lines)
  }

  const book = useBooking()
  const { run: create, busy } = useSubmit(async (status: 'newing' | 'delivery') => {
    const arrival = tickedArrival(status)
    if (!arrival || !(await confirmUnticked())) return
    const subjects = deliveriesOf(ticks.ticked.value.map(({ line }) => line))
    const bookLines: Book = send =>
      book(send, subjects).catch(error => {
        // Show the current remaining quantities.
        if (isRefusedByService(error)) void list.refresh()
        throw error
      })
    if (deliver && status === 'delivery') return deliver(arrival, bookLines)
    const reply = await bookLines(() => service.createByPurchaseOrder(arrival))
    if (!reply) return
    clearInput()
    const number = arrivalNoIn(reply.msg)
    if (status === 'delivery' && number) void service.autoStockInByWeb(number)
    await toastAndGoBack('保存成功！')
  })

  return { list, ticks, filters, keyWord, types, create, busy, clearInput }
}

export type OrderChoice = ReturnType<typeof useOrderChoice>
