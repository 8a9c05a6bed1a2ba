import { computed, reactive, toRef } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { emptyPlace, placeBasis, placeLevels } from '@/components/places'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { endToast, refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { tellAndRenew } from '@/kit/tellAndRenew'
import { turnsOf } from '@/kit/turns'
import { isSameId } from '@/utils/tool'
import { stockInWork } from '../links'
import { typeOfReceipt } from '../documents/stockInTypes'
import { placeOfStock } from '../places'
import type { OperationType, StockInDocument, StockInPendingLine } from '../service'
import { workFormFault } from './checks'
import type { GoodsToPlace, StockInEdition } from './edition'
import { batchesOf, type StockInLine } from './pending'
import { useStockInSubmit } from './useStockInSubmit'
import { useStoredBatches } from './useStoredBatches'
import { workFormRequest } from './work'

/** The goods of one document that are being put away. */
export function useStockInWork(edition: StockInEdition) {
  const { service } = edition
  const { query, answer, leaveWith } = usePage(stockInWork)
  const { item, type, holderCode } = query
  const { title, partner } = typeOfReceipt(type)
  /** Proposed for all lines at once. */
  const header = reactive<GoodsToPlace>(emptyPlace())

  async function load() {
    if (holderCode) return (await service.scanStockInPendingWork({ holderCode })).data ?? []
    return item ? ((await service.getStockInPendingWork({ id: item.id })).data ?? []) : null
  }
  let last: StockInLine[] = []
  /** Batches that were put nowhere yet do not say where their line goes: it stays where it stood. */
  function prepare(found: StockInPendingLine[]) {
    const before = last
    // Lines need not name their document, by which their batches are asked for and stored.
    const stockInId = item?.id ?? found[0]?.stockInId
    last = edition.prepare(found).map(line => {
      const stood = before.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId))
      const place = placeOfStock(line.warehouseCode || !stood ? line : stood)
      return { ...line, ...place, stockInId, stockInNo: line.stockInNo || item?.stockInNo }
    })
    return { lines: last }
  }
  const {
    stored: work,
    draft,
    isOpen,
    fill,
    wasKept,
  } = useDraft(load, prepare, {
    start: { lines: [] },
    phaseOf: found => found.length > 0,
    closed: '该单据已没有待入库的物料',
    keyOf: ({ isCounted, stockInDetailId }: Partial<StockInLine>) => (isCounted === undefined ? undefined : stockInDetailId),
    together: [placeLevels],
    taken: forgetTyped,
  })
  const lines = toRef(draft, 'lines')
  /** A quantity was not typed for the batches that its line has by now. */
  function forgetTyped(): void {
    for (const line of lines.value) {
      const stored = last.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId))
      if (stored?.isCounted) line.currentQuantity = stored.currentQuantity
    }
  }
  const batches = useStoredBatches(edition, work, () => lines.value)
  /** A carrier of goods does not say whom they come from. */
  const document = computed<Partial<StockInDocument>>(() => item ?? { stockInNo: lines.value[0]?.stockInNo })

  /** The place of all lines may still be looked up. One that a line gets meanwhile stays. */
  function placeAllLines() {
    let place = emptyPlace()
    const isKnown = turnsOf(header).add(
      async () => placeOfStock(header),
      found => void (place = found),
    )
    for (const line of lines.value)
      void turnsOf(line).settle(
        placeBasis,
        async () => ((await isKnown) ? place : undefined),
        found => Object.assign(line, found),
      )
  }

  const mayDelete = computed(() => edition.mayDelete(lines.value))
  const { run: deleteLine, busy: lineLeaves } = useSubmit(async (line: StockInLine) => {
    if (lines.value.length === 1) return refuse('至少保留一个物料')
    if (!(await askUser('此操作将删除选中的数据，是否继续？'))) return
    const { stockInDetailId } = line
    if (edition.isStored(line))
      await service.deleteStockInWork({ stockInDetailId, batchNoStockIds: batchesOf(line).map(({ id }) => id) })
    // Whoever leaves now finds it again, but has lost nothing that he entered.
    fill(() => (lines.value = lines.value.filter(entry => entry.stockInDetailId !== stockInDetailId)))
    await tellAndRenew('删除成功', work)
  })

  const submit = useStockInSubmit(service)
  const { run: createStockInWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // A place that is still looked up belongs to the work.
      if (!(await settled(() => lines.value))) return
      if (!lines.value.length) return refuse('暂无数据')
      const request = workFormRequest(lines.value[0].stockInId, lines.value, operationType)
      const fault = workFormFault(lines.value, request)
      if (fault) {
        void showLine(String(fault.line.stockInDetailId))
        return refuse(fault.text, { duration: 4000 })
      }
      // What was wrong before must not stand above the list. Whether it is booked is told there, if the list does not come.
      endToast()
      const booked = await submit(request)
      if (!booked) return
      wasKept()
      if (edition.thanks) await leaveWith(edition.thanks(booked.msg), { answer: true })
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
    lineLeaves,
    createStockInWork,
    busy,
  }
}

export type StockInWorkInHand = ReturnType<typeof useStockInWork>
