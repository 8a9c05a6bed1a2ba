/*
 * Loads the lines of one document into an editable draft, lets the user change them, and sends
 * them back as one request. The actions on batches edit the line objects of the shared draft in
 * place and then set the line's quantity to its batch total. Most of them wait for a dialog, page
 * or lookup first, so the line may have changed by the time they go on. A reload passes through
 * `keepOrderNums`, so that edits find their batch again by `orderNum`. Saving waits for running
 * lookups, checks the built request and marks the draft as saved only after a reply.
 */
import { computed, toRef } from 'vue'
import { placeLevels } from '@/components/places'
import { scanCode } from '@/kit/device'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { beginChoice } from '@/kit/notices/pickOne'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { hideToast, showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { actionQueueOf } from '@/kit/actionQueue'
import { isAlike } from '@/kit/mergeForm'
import { isSameId } from '@/utils/tool'
import { serialOut, stockOutBatches, stockOutWork as workPage } from '../links'
import { fitsPlace, placeOfStock } from '../places'
import type { OperationType, StockOutBatchEntry, StockOutDocument, StockOutWork, StockOutWorkLine } from '../service'
import { stockFigures } from '../stockFigures'
import { batchRules, confirmedRule, lacksPlace, workLineFault } from './checks'
import type { StockOutEdition } from './edition'
import { stockOutTypeInfo } from './stockOutTypes'
import { batchesFor, useBatchLookup } from './useBatchLookup'
import { useQuantityEntry } from './useQuantityEntry'
import { useStockOutSubmit } from './useStockOutSubmit'
import {
  applyBatchTotal,
  applySelectedBatches,
  applySelectedSerials,
  batchesByStock,
  batchTotal,
  buildStockOutWorkRequest,
  hasBatches,
  isSameStock,
  keepOrderNums,
  putBatchOnLine,
  remainingQuantity,
  replaceBatch,
  serialsToShow,
} from './work'

/** State of the page that issues the goods of one document. */
export function useStockOutWork(edition: StockOutEdition) {
  const { service } = edition
  const { query, ask, answer, toastAndGoBack } = usePage(workPage)
  const { type, status } = query
  /** Lines as they were loaded last. */
  let loadedLines: StockOutWorkLine[] = []
  const {
    stored: work,
    draft,
    isOpen,
    isUnsaved,
    fill,
    markSaved,
  } = useDraft(
    (): Promise<StockOutWork | null> => edition.loadWork(query, work.data),
    ({ stockOutWorkDetailVoList }): { lines: StockOutWorkLine[] } => {
      // The argument `loadedLines` is still the previous load here, because the assignment happens
      // after the whole `map`. `lines` is declared further down, so this function must not run
      // before `useDraft` has returned.
      loadedLines = (stockOutWorkDetailVoList ?? []).map(line => keepOrderNums(edition.prepare(line), lines.value, loadedLines))
      return { lines: loadedLines }
    },
    {
      start: { lines: [] },
      phaseOf: ({ stockOutWorkDetailVoList }) => !!stockOutWorkDetailVoList?.length,
      closedMessage: '该单据已没有待出库的物料',
      // Relies on `keepOrderNums` having given reloaded batches their previous numbers, since
      // `batchEntry` draws a new random one each time.
      keyOf: ({ orderNum }: Partial<StockOutBatchEntry>) => orderNum,
      fieldGroups: [placeLevels],
      ignoredFields: stockFigures,
      onLoaded: updateBatchTotals,
    },
  )
  // Linked to the draft, so assigning `lines.value` replaces the lines in the draft itself.
  const lines = toRef(draft, 'lines')
  /**
   * Updates the quantity of edited lines, which may have new batches of a colleague. An unchanged line may exceed its batch
   * total.
   */
  function updateBatchTotals({ stockOutWorkDetailVoList }: StockOutWork): void {
    if (!isUnsaved()) return
    const storedLines = (stockOutWorkDetailVoList ?? []).map(line => edition.prepare(line))
    // Example: a line saved with quantity 10 and batches of 8 keeps its 10 while both figures
    // equal the stored ones. Once a batch is edited so that the total is 9, the pair differs and
    // the line gets 9.
    const quantitiesOf = (line?: StockOutWorkLine) =>
      line && [line.temporaryStorageStockOutQuantity, batchTotal(line.stockOutWorkDetailBatchVoList)]
    const isStored = (line: StockOutWorkLine) =>
      isAlike(quantitiesOf(line), quantitiesOf(storedLines.find(({ id }) => isSameId(id, line.id))))
    // Lines without batches are left out, because the total of an empty list would overwrite their
    // typed quantity.
    lines.value.filter(line => hasBatches(line) && !isStored(line)).forEach(applyBatchTotal)
  }
  /** Document from the list, or the one that was loaded for a goods carrier. */
  const document = computed<Partial<StockOutDocument>>(() => {
    if (query.item && !query.holderCode) return query.item
    const { stockOutWorkDetailVoList: _, ...carrierDocument } = work.data ?? {}
    return carrierDocument
  })

  const quantityEntry = useQuantityEntry(edition.quantityRules)
  const { readBatch, findBatch, pickInStock } = useBatchLookup(edition, true)

  // Gives the quantity entry the amount that is still open: with 10 requested and 4 issued, 6.
  // Quantities of batches in the form are not subtracted.
  const draftOf = (line: StockOutWorkLine, batch: Partial<StockOutBatchEntry>) => ({
    ...batch,
    materialNo: line.materialNo,
    stilStockOutQuantity: remainingQuantity(line),
  })

  /** Adds one scanned batch after the other, until the user stops scanning. */
  async function scanBatches(line: StockOutWorkLine): Promise<void> {
    if (lacksPlace(line)) return
    // Only `undefined` ends the scanning here.
    const code = await scanCode()
    if (code === undefined) return
    await actionQueueOf(line).addEntry(
      async () => {
        // Both lookups must work with the same place, even if the user changes the line meanwhile.
        // The copy is shallow, so its batch list is still that of the line.
        const lineAtScan = { ...line }
        const label = await readBatch(code, lineAtScan)
        return label && findBatch(lineAtScan, label)
      },
      async ({ batch, others }) => {
        const entry = await quantityEntry.ask(draftOf(line, batch), true)
        if (!entry) return
        // `others` lets a saved batch without a stock record be matched to another shelf, instead
        // of being overwritten by this scan.
        putBatchOnLine(line, { ...batch, quantity: entry.quantity }, others)
        if (entry.shouldScanNext) await scanBatches(line)
      },
    )
  }

  async function chooseBatches(line: StockOutWorkLine) {
    if (lacksPlace(line)) return
    const { stockOutWorkDetailBatchVoList: selected } = line
    const materialDetail = { ...line, stilStockOutQuantity: remainingQuantity(line), currentStockOutQuantity: 0 }
    const selection = await ask(stockOutBatches, { materialDetail, selected })
    // An empty selection is not stopped here: it goes on and removes the batches of the line.
    if (!selection) return
    // A batch that was saved for another place is not in this list, and gets no stock record from it.
    const stockRecordOf = (batch: StockOutBatchEntry) =>
      fitsPlace(batch, materialDetail) ? selection.find(row => row.orderNum === batch.orderNum)?.shelfModelId : undefined
    // If the selection turns out to be unchanged, the current batches stay on the line, and this
    // step is what gives them their stock record. Records that are already known are kept.
    fill(() => line.stockOutWorkDetailBatchVoList.forEach(batch => (batch.shelfModelId ||= stockRecordOf(batch))))
    // The batches are at the place for which the list was opened, even if the line has another place by now.
    applySelectedBatches(line, materialDetail, selection)
  }

  async function changeQuantity(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (lacksPlace(line)) return
    const entry = await quantityEntry.ask(draftOf(line, batch), false)
    if (!entry) return
    batch.quantity = entry.quantity
    applyBatchTotal(line)
  }

  async function changeBatch(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (lacksPlace(line)) return
    // Keeps the place for which the stock is picked. `replaceBatch` gives it to the new batch if
    // the stock names no warehouse.
    const lineSnapshot = { ...line }
    const stock = await pickInStock(lineSnapshot)
    if (!stock) return
    // The batch itself does not count as a duplicate, so the same stock can be picked again, which
    // clears its quantity and pieces.
    const others = line.stockOutWorkDetailBatchVoList.filter(({ orderNum }) => orderNum !== batch.orderNum)
    if (others.some(other => isSameStock(other, stock))) return showError('批次号添加重复')
    replaceBatch(lineSnapshot, batch, stock)
    applyBatchTotal(line)
  }

  async function removeBatch(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    // Read after the question, so that batches added while it was open are not lost.
    const { stockOutWorkDetailBatchVoList: batches } = line
    line.stockOutWorkDetailBatchVoList = batches.filter(({ orderNum }) => orderNum !== batch.orderNum)
    applyBatchTotal(line)
  }

  async function removeLine(line: StockOutWorkLine) {
    if (lines.value.length === 1) return showError('至少保留一个物料')
    if (!(await askUser('此操作将删除选中的数据，是否继续？', '提示'))) return
    // Entries still waiting in the queue would otherwise go on working for a line that has left
    // the form.
    actionQueueOf(line).dropEntries()
    lines.value = lines.value.filter(({ id }) => id !== line.id)
    toast('删除成功', { icon: 'success' })
  }

  async function chooseSerials(line: StockOutWorkLine, batch: StockOutBatchEntry) {
    if (!batch.batchNo) return showError('请先填写批次号')
    if (lacksPlace(line)) return
    const isAwaited = beginChoice()
    // A batch with its own warehouse is looked up at its own place, any other at the place of the
    // line.
    const stock = await batchesFor(service, { ...line, ...(batch.warehouseCode ? placeOfStock(batch) : {}) })
    if (!isAwaited()) return
    if (!stock.length) return showError('暂无关联序列号')
    // All batches of the line take part, so that two with the same number are not given the same
    // stock. A batch that remains without a partner falls back to the first entry that is the same
    // stock.
    const batchByStock = batchesByStock(stock, line.stockOutWorkDetailBatchVoList)
    const ownStock =
      stock.find(entry => batchByStock.get(entry)?.orderNum === batch.orderNum) ?? stock.find(entry => isSameStock(entry, batch))
    fill(() => (batch.shelfModelId ||= ownStock?.shelfModelId))
    const serials = await ask(
      serialOut,
      { opt: batch, materialNo: line.materialNo, flag: '1', serialNoStockVOList: serialsToShow(batch) },
      edition.serialOutPage,
    )
    applySelectedSerials(batch, serials)
  }

  const submit = useStockOutSubmit(service)
  const { run: saveWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // The results of running lookups belong to the request.
      if (!(await waitForLookups(() => [lines.value, quantityEntry.show.value]))) return
      if (!lines.value.length) return showError('暂无数据')
      // The rules check the built request rather than the form, so they see the values that are
      // sent, such as the fallback stock record.
      const request = buildStockOutWorkRequest(document.value, lines.value, operationType)
      // A draft may be saved without meeting `confirmedRule`.
      const rules = status === 'Y' && operationType !== 'draft' ? [...batchRules, confirmedRule] : batchRules
      const fault = request.stockOutWorkDetailCommandList.map(line => workLineFault(line, rules)).find(Boolean)
      if (fault) return showError(fault, { duration: 4000 })
      hideToast()
      const reply = await submit(request)
      // Without a reply the draft stays unsaved and the page open, so the user can correct the
      // lines and send them again.
      if (!reply) return
      markSaved()
      if (edition.successText) await toastAndGoBack(edition.successText(reply.msg), { answer: true, delay: 500 })
      else await answer(true)
    },
    [work],
  )

  return {
    ...stockOutTypeInfo(type),
    document,
    type,
    mustConfirm: status === 'Y',
    lines,
    isOpen,
    work,
    quantityEntry,
    readBatch,
    scanBatches,
    chooseBatches,
    changeQuantity,
    changeBatch,
    removeBatch,
    removeLine,
    chooseSerials,
    saveWork,
    busy,
  }
}

export type StockOutWorkState = ReturnType<typeof useStockOutWork>
