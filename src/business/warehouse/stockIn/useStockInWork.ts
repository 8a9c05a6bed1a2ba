import { computed, reactive, toRef } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { emptyPlace, placeBasis, placeLevels } from '@/components/places'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { hideToast, showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { toastAndReload } from '@/kit/toastAndReload'
import { actionQueueOf } from '@/kit/actionQueue'
import { isSameId } from '@/utils/tool'
import { stockInWork } from '../links'
import { stockInTypeInfo } from '../documents/stockInTypes'
import { placeOfStock } from '../places'
import type { OperationType, StockInDocument, StockInPendingLine } from '../service'
import { workFormFault } from './checks'
import type { GoodsToPlace, StockInEdition } from './edition'
import { batchesOf, type StockInLine } from './pending'
import { useStockInSubmit } from './useStockInSubmit'
import { useStoredBatches } from './useStoredBatches'
import { workFormRequest } from './work'

/** State of the page that puts away the goods of one document. */
export function useStockInWork(edition: StockInEdition) {
  const { service } = edition
  const { query, answer, toastAndGoBack } = usePage(stockInWork)
  const { item, type, holderCode } = query
  const { title, partner } = stockInTypeInfo(type)
  /** Place that the user can apply to all lines at once. */
  const header = reactive<GoodsToPlace>(emptyPlace())

  async function load() {
    if (holderCode) return (await service.scanStockInPendingWork({ holderCode })).data ?? []
    return item ? ((await service.getStockInPendingWork({ id: item.id })).data ?? []) : null
  }
  let lastLines: StockInLine[] = []
  /** Prepares the loaded lines. A line without a saved place keeps the one it had on the page. */
  function prepare(pendingLines: StockInPendingLine[]) {
    const previousLines = lastLines
    // The lines may lack the document id, which is needed to load and store their batches.
    const stockInId = item?.id ?? pendingLines[0]?.stockInId
    lastLines = edition.prepare(pendingLines).map(line => {
      const previousLine = previousLines.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId))
      const place = placeOfStock(line.warehouseCode || !previousLine ? line : previousLine)
      return { ...line, ...place, stockInId, stockInNo: line.stockInNo || item?.stockInNo }
    })
    return { lines: lastLines }
  }
  const {
    stored: work,
    draft,
    isOpen,
    fill,
    markSaved,
  } = useDraft(load, prepare, {
    start: { lines: [] },
    phaseOf: pendingLines => pendingLines.length > 0,
    closedMessage: '该单据已没有待入库的物料',
    keyOf: ({ isCounted, stockInDetailId }: Partial<StockInLine>) => (isCounted === undefined ? undefined : stockInDetailId),
    fieldGroups: [placeLevels],
    onLoaded: resetBatchQuantities,
  })
  const lines = toRef(draft, 'lines')
  /** Resets the quantity of lines that have batches by now: it was typed before these were added. */
  function resetBatchQuantities(): void {
    for (const line of lines.value) {
      const storedLine = lastLines.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId))
      if (storedLine?.isCounted) line.currentQuantity = storedLine.currentQuantity
    }
  }
  const batches = useStoredBatches(edition, work, () => lines.value)
  /** Document shown at the top. For a goods carrier only its number is known. */
  const document = computed<Partial<StockInDocument>>(() => item ?? { stockInNo: lines.value[0]?.stockInNo })

  /**
   * Applies the place of the header to all lines, after a running lookup of it. Lines that get another place meanwhile keep it.
   */
  function placeAllLines() {
    let place = emptyPlace()
    const isPlaceReady = actionQueueOf(header).addEntry(
      async () => placeOfStock(header),
      headerPlace => void (place = headerPlace),
    )
    for (const line of lines.value)
      void actionQueueOf(line).lookUpBasis(
        placeBasis,
        async () => ((await isPlaceReady) ? place : undefined),
        headerPlace => Object.assign(line, headerPlace),
      )
  }

  const mayDelete = computed(() => edition.mayDelete(lines.value))
  const { run: deleteLine, busy: isDeleting } = useSubmit(async (line: StockInLine) => {
    if (lines.value.length === 1) return showError('至少保留一个物料')
    if (!(await askUser('此操作将删除选中的数据，是否继续？'))) return
    const { stockInDetailId } = line
    if (edition.isStored(line))
      await service.deleteStockInWork({ stockInDetailId, batchNoStockIds: batchesOf(line).map(({ id }) => id) })
    // With `fill`, because a line that was deleted is no unsaved change of the user.
    fill(() => (lines.value = lines.value.filter(entry => entry.stockInDetailId !== stockInDetailId)))
    await toastAndReload('删除成功', work)
  })

  const submit = useStockInSubmit(service)
  const { run: saveWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // The results of running place lookups belong to the request.
      if (!(await waitForLookups(() => lines.value))) return
      if (!lines.value.length) return showError('暂无数据')
      const request = workFormRequest(lines.value[0].stockInId, lines.value, operationType)
      const fault = workFormFault(lines.value, request)
      if (fault) {
        void showLine(String(fault.line.stockInDetailId))
        return showError(fault.text, { duration: 4000 })
      }
      // An old error message must not stay visible above the list that opens next.
      hideToast()
      const booking = await submit(request)
      if (!booking) return
      markSaved()
      if (edition.successText) await toastAndGoBack(edition.successText(booking.msg), { answer: true })
      else await answer(true)
    },
    [work],
  )

  return {
    title,
    partner,
    document,
    type,
    header,
    lines,
    isOpen,
    work,
    batches,
    placeAllLines,
    mayDelete,
    deleteLine,
    isDeleting,
    saveWork,
    busy,
  }
}

export type StockInWorkState = ReturnType<typeof useStockInWork>
