import { computed, toRef } from 'vue'
import { placeLevels } from '@/components/places'
import { scanCode } from '@/kit/device'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { beginChoice } from '@/kit/notices/pickOne'
import { settled } from '@/kit/notices/settled'
import { endToast, refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { isAlike } from '@/kit/typed'
import { isSameId } from '@/utils/tool'
import { serialOut, stockOutBatches, stockOutWork as workPage } from '../links'
import { fitsPlace, placeOfStock } from '../places'
import type { OperationType, StockOutBatchEntry, StockOutDocument, StockOutWork, StockOutWorkLine } from '../service'
import { stockFigures } from '../stockFigures'
import { batchRules, confirmedRule, lacksPlace, workLineFault } from './checks'
import type { StockOutEdition } from './edition'
import { typeOfDocument } from './stockOutTypes'
import { batchesFor, useBatchLookup } from './useBatchLookup'
import { useQuantityEntry } from './useQuantityEntry'
import { useStockOutSubmit } from './useStockOutSubmit'
import {
  batchesByStock,
  batchTotal,
  buildStockOutWorkRequest,
  exchangeBatch,
  hasBatches,
  isSameStock,
  keepNames,
  putBatchOnLine,
  serialsToShow,
  stilStockOutQuantity,
  takeSerials,
  takeTicked,
  takeTotalOfBatches,
} from './work'

/** The goods of one document that are being issued. */
export function useStockOutWork(edition: StockOutEdition) {
  const { service } = edition
  const { query, ask, answer, leaveWith } = usePage(workPage)
  const { type, status } = query
  /** As they came last. */
  let came: StockOutWorkLine[] = []
  const {
    stored: work,
    draft,
    isOpen,
    isUnsaved,
    fill,
    wasKept,
  } = useDraft(
    (): Promise<StockOutWork | null> => edition.loadWork(query, work.data),
    ({ stockOutWorkDetailVoList }): { lines: StockOutWorkLine[] } => {
      came = (stockOutWorkDetailVoList ?? []).map(line => keepNames(edition.prepare(line), lines.value, came))
      return { lines: came }
    },
    {
      start: { lines: [] },
      phaseOf: ({ stockOutWorkDetailVoList }) => !!stockOutWorkDetailVoList?.length,
      closed: '该单据已没有待出库的物料',
      keyOf: ({ orderNum }: Partial<StockOutBatchEntry>) => orderNum,
      together: [placeLevels],
      besides: stockFigures,
      taken: countBatches,
    },
  )
  const lines = toRef(draft, 'lines')
  /** Those of a colleague may have come among the user's own. A line that is as the service has it may give more than its batches. */
  function countBatches({ stockOutWorkDetailVoList }: StockOutWork): void {
    if (!isUnsaved()) return
    const stored = (stockOutWorkDetailVoList ?? []).map(line => edition.prepare(line))
    const figures = (line?: StockOutWorkLine) =>
      line && [line.temporaryStorageStockOutQuantity, batchTotal(line.stockOutWorkDetailBatchVoList)]
    const isStored = (line: StockOutWorkLine) => isAlike(figures(line), figures(stored.find(({ id }) => isSameId(id, line.id))))
    lines.value.filter(line => hasBatches(line) && !isStored(line)).forEach(takeTotalOfBatches)
  }
  /** A carrier of goods brings its document along; otherwise it is the one of the list. */
  const document = computed<Partial<StockOutDocument>>(() => {
    if (query.item && !query.holderCode) return query.item
    const { stockOutWorkDetailVoList: _, ...carried } = work.data ?? {}
    return carried
  })

  const quantities = useQuantityEntry(edition.quantityRules)
  const { readBatch, findBatch, pickInStock } = useBatchLookup(edition, true)

  const inHand = (line: StockOutWorkLine, batch: Partial<StockOutBatchEntry>) => ({
    ...batch,
    materialNo: line.materialNo,
    stilStockOutQuantity: stilStockOutQuantity(line),
  })

  /** Takes one batch after the other, as long as the user goes on scanning. */
  async function scanBatches(line: StockOutWorkLine): Promise<void> {
    if (lacksPlace(line)) return
    const code = await scanCode()
    if (code === undefined) return
    await turnsOf(line).add(
      async () => {
        const from = { ...line }
        const label = await readBatch(code, from)
        return label && findBatch(from, label)
      },
      async ({ batch, others }) => {
        const entered = await quantities.ask(inHand(line, batch), true)
        if (!entered) return
        putBatchOnLine(line, { ...batch, quantity: entered.quantity }, others)
        if (entered.goesOn) await scanBatches(line)
      },
    )
  }

  async function chooseBatches(line: StockOutWorkLine) {
    if (lacksPlace(line)) return
    const { stockOutWorkDetailBatchVoList: selected } = line
    const materialDetail = { ...line, stilStockOutQuantity: stilStockOutQuantity(line), currentStockOutQuantity: 0 }
    const chosen = await ask(stockOutBatches, { materialDetail, selected })
    if (!chosen) return
    // One that was kept elsewhere is another one now.
    const recordOf = (batch: StockOutBatchEntry) =>
      fitsPlace(batch, materialDetail) ? chosen.find(row => row.orderNum === batch.orderNum)?.shelfModelId : undefined
    fill(() => line.stockOutWorkDetailBatchVoList.forEach(batch => (batch.shelfModelId ||= recordOf(batch))))
    // They lie where the list was asked for, wherever the line leaves from by now.
    takeTicked(line, materialDetail, chosen)
  }

  async function changeQuantity(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (lacksPlace(line)) return
    const entered = await quantities.ask(inHand(line, batch), false)
    if (!entered) return
    batch.quantity = entered.quantity
    takeTotalOfBatches(line)
  }

  async function changeBatch(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (lacksPlace(line)) return
    const from = { ...line }
    const chosen = await pickInStock(from)
    if (!chosen) return
    const others = line.stockOutWorkDetailBatchVoList.filter(({ orderNum }) => orderNum !== batch.orderNum)
    if (others.some(other => isSameStock(other, chosen))) return refuse('批次号添加重复')
    exchangeBatch(from, batch, chosen)
    takeTotalOfBatches(line)
  }

  async function removeBatch(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    const { stockOutWorkDetailBatchVoList: batches } = line
    line.stockOutWorkDetailBatchVoList = batches.filter(({ orderNum }) => orderNum !== batch.orderNum)
    takeTotalOfBatches(line)
  }

  async function removeLine(line: StockOutWorkLine) {
    if (lines.value.length === 1) return refuse('至少保留一个物料')
    if (!(await askUser('此操作将删除选中的数据，是否继续？', '提示'))) return
    turnsOf(line).leave()
    lines.value = lines.value.filter(({ id }) => id !== line.id)
    toast('删除成功', { icon: 'success' })
  }

  async function chooseSerials(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (!batch.batchNo) return refuse('请先填写批次号')
    if (lacksPlace(line)) return
    const isAwaited = beginChoice()
    const stock = await batchesFor(service, { ...line, ...(batch.warehouseCode ? placeOfStock(batch) : {}) })
    if (!isAwaited()) return
    if (!stock.length) return refuse('暂无关联序列号')
    const taken = batchesByStock(stock, line.stockOutWorkDetailBatchVoList)
    const own =
      stock.find(entry => taken.get(entry)?.orderNum === batch.orderNum) ?? stock.find(entry => isSameStock(entry, batch))
    fill(() => (batch.shelfModelId ||= own?.shelfModelId))
    const chosen = await ask(
      serialOut,
      { opt: batch, materialNo: line.materialNo, flag: '1', serialNoStockVOList: serialsToShow(batch) },
      edition.serialOut,
    )
    takeSerials(batch, chosen)
  }

  const submit = useStockOutSubmit(service)
  const { run: stockOutWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // A place or a batch that is still looked up belongs to the work.
      if (!(await settled(() => [lines.value, quantities.show.value]))) return
      if (!lines.value.length) return refuse('暂无数据')
      const request = buildStockOutWorkRequest(document.value, lines.value, operationType)
      const rules = status === 'Y' && operationType !== 'draft' ? [...batchRules, confirmedRule] : batchRules
      const fault = request.stockOutWorkDetailCommandList.map(line => workLineFault(line, rules)).find(Boolean)
      if (fault) return refuse(fault, { duration: 4000 })
      endToast()
      const booked = await submit(request)
      if (!booked) return
      wasKept()
      if (edition.thanks) await leaveWith(edition.thanks(booked.msg), { answer: true, delay: 500 })
      else await answer(true)
    },
    [work],
  )

  return {
    ...typeOfDocument(type),
    document,
    type,
    mustConfirm: status === 'Y',
    lines,
    isOpen,
    work,
    quantities,
    readBatch,
    scanBatches,
    chooseBatches,
    changeQuantity,
    changeBatch,
    removeBatch,
    removeLine,
    chooseSerials,
    stockOutWork,
    busy,
  }
}

export type StockOutWorkInHand = ReturnType<typeof useStockOutWork>
