/*
 * Issues a batch in hand, alone or against a document. Search, scan and selection all end in
 * setBatch, which removes the old document, refills the form and the stock, and asks for the
 * documents of the material. Choosing a document remembers the place of the batch, loads the line
 * and merges the batch into it; removing the document hands the quantity back to the batch. For
 * sending, the operation type decides: with one, a document request goes out, without one, the
 * record of the batch alone.
 */
import { reactive, ref } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode } from '@/kit/device'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { actionQueueOf } from '@/kit/actionQueue'
import { decimal } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'
import { firstFailure, type Rule } from '@/utils/rules'
import { stockToMove } from '../links'
import { emptyMaterial, type MaterialForm } from '../documents/materialForm'
import { useMaterialKey } from '../documents/useMaterialKey'
import { placeLookups, placeOfStock } from '../places'
import type { IssuedRecord, OperationType, StockMoveMaterial, StockOutWorkLine } from '../service'
import { scanOutLineFault } from './checks'
import { issuedRecord, issueRules, useBatchInHand } from './useBatchInHand'
import { useIssueBatches } from './useIssueBatches'
import { useIssueDocument } from './useIssueDocument'
import { useStockOutSubmit } from './useStockOutSubmit'
import { batchEntry, findBatchOfStock, isSameStock, putBatchOnLine, raiseAvailableQuantity } from './work'
import type { ScanOutEdition } from './scanOut'

const freeRules: Rule<MaterialForm>[] = [
  [form => !form.factoryCode, '厂别不能为空'],
  [form => !form.warehouseCode, '仓库不能为空'],
]

/** State of the page that issues a scanned or selected batch, with or without a document. */
export function useStockOutWithoutDocument(edition: ScanOutEdition) {
  const { service } = edition
  const { ask, toastAndReplacePage } = usePage()
  const batchNo = ref('')
  const form = reactive(emptyMaterial())
  const batchInHand = useBatchInHand()
  const { stock } = batchInHand

  /** Place of the batch when its document was selected. A scanned place may still be looked up at that time. */
  let batchPlace = placeOfStock(form)
  function rememberPlace() {
    // Taken at once and again through the queue, whose value replaces the first. The returned
    // promise is awaited before the line is requested, so addBatchInHand normally finds the
    // settled place.
    batchPlace = placeOfStock(form)
    return actionQueueOf(form).addEntry(
      async () => placeOfStock(form),
      place => void (batchPlace = place),
    )
  }

  /** Adds the batch to those of the document line. A quantity saved for it earlier is kept, unless the user has typed one. */
  function addBatchInHand(line: StockOutWorkLine) {
    // A batch is in hand here, because documents are requested only after setBatch has stored one.
    // The line is edited directly, since useIssueDocument reads its batches and their total from
    // it right after this call.
    const { batchNo: number, availableQuantity, moveQuantity: quantity } = stock.value!
    const batch = { ...batchPlace, batchNo: number, availableQuantity: availableQuantity ?? undefined, quantity }
    const savedBatch = findBatchOfStock(line.stockOutWorkDetailBatchVoList, batch)
    if (savedBatch) raiseAvailableQuantity(savedBatch, batch.availableQuantity)
    // With 3 saved and 10 proposed, the 3 stays. If the user typed 7, the 7 is put on the line,
    // and a saved 0 gives way to the proposal. Without a batch number the line gets no entry.
    if (!number || (decimal(savedBatch?.quantity).gt(0) && !batchInHand.isTyped())) return
    putBatchOnLine(line, batchEntry(line, batch))
  }

  /** Restores the quantities of the batch. Those typed by the user are kept for the next document. */
  function removeDocument(): void {
    // The batches can still be read here because resetLine empties them only after this call.
    const issuedBatches = document.batches.value.filter(({ quantity }) => decimal(quantity).gt(0))
    const { batchNo: number } = stock.value ?? {}
    const ownEntry = issuedBatches.find(batch => number && isSameStock(batch, { ...batchPlace, batchNo: number }))
    // If B1 is in hand and both B1 and B2 have quantities, this is false. It is true if B1 is the
    // only one, and also if no batch has a quantity, as every holds for an empty list.
    const isOnlyBatch = issuedBatches.every(batch => batch === ownEntry)
    batchInHand.resetBatchTotal(ownEntry && document.isQuantityTyped(ownEntry) ? ownEntry.quantity : undefined, isOnlyBatch)
  }

  // On each change of the document removeDocument runs first. For a chosen number, rememberPlace
  // follows, then the line request, and addBatchInHand once the line is there.
  const document = useIssueDocument({
    service,
    form,
    setBatchTotal: batchInHand.setBatchTotal,
    resetBatchTotal: removeDocument,
    isTyped: batchInHand.isTyped,
    beforeLineRequest: rememberPlace,
    onLineLoaded: addBatchInHand,
  })
  const batches = useIssueBatches(edition, form, document)
  const place = usePlaceChoice(() => form, { ...placeLookups(service), find: edition.findPlace })

  /** Sets another batch, and clears the entries for the previous one. */
  function setBatch(material: StockMoveMaterial) {
    const { materialNo, modelName = '', modelSpec = '', factoryCode, factoryName, warehouseCode, warehouseName } = material
    // Comes first because removeDocument still needs the stock and the place of the previous
    // batch.
    document.resetDocument()
    Object.assign(form, emptyMaterial(), {
      materialNo,
      modelName,
      modelSpec,
      factoryCode,
      factoryName,
      warehouseCode,
      warehouseName,
    })
    batchInHand.setBatch(material)
    batchNo.value = material.batchNo ?? ''
    void document.documents.ask(materialNo)
  }

  const batchSearch = useReply(
    async ({ number }: { number: string; dropEntries: () => void }) => (await service.queryltemByShelf({ batchNo: number })).data,
    null,
    (material, { dropEntries }) => {
      // The function travels with the request so that queued entries are dropped when the found
      // batch takes over, not when the search starts.
      dropEntries()
      setBatch(material)
    },
  )
  async function searchEvent() {
    const number = batchNo.value.trim()
    if (!number) return
    await actionQueueOf(form).switchBasis('批次', dropEntries => batchSearch.ask({ number, dropEntries }))
    // A search still under way or one that found a batch needs no message and no restored number.
    if (batchSearch.state === 'asked' || batchSearch.data) return
    if (batchSearch.state === 'answered') showError('暂无数据')
    // The search field always shows the batch that is issued.
    if (stock.value) batchNo.value = stock.value.batchNo ?? ''
  }
  async function scanEvent(scannedCode?: string) {
    const code = scannedCode ?? (await scanCode())
    if (!code) return
    const label = readScan(code)
    batchNo.value = String((label.kind === 'record' && label.record.batchNo) || code)
    await searchEvent()
  }

  async function chooseItem() {
    const item = { outFactoryCode: form.factoryCode, outWarehouseCode: form.warehouseCode }
    const selection = await ask(stockToMove, { item, only: '1' }, '../stockMove/selectItem')
    if (!selection?.length) return
    // The search result and the queued entries belong to the previous batch, so both go before the
    // selected one is set.
    batchSearch.reset()
    actionQueueOf(form).dropEntries()
    setBatch(selection[0])
  }

  /** Document line with the quantities to issue. */
  function lineOf({ currentQuantity, ...batchRecord }: IssuedRecord): StockOutWorkLine {
    // The record is spread last, so its values win over those of the line and the form. Its
    // currentQuantity of 6, say, is sent as a temporaryStorageStockOutQuantity of 6.
    return { ...batches.formLine(), ...batchRecord, temporaryStorageStockOutQuantity: currentQuantity }
  }

  const submit = useStockOutSubmit(service)
  const book = useBooking()
  const { run: post, busy } = useSubmit(
    async (operationType?: OperationType) => {
      // The results of running lookups belong to the request.
      if (!(await waitForLookups(() => [form, stock.value, document.batches.value]))) return
      // Checked after the wait, because a line that finishes loading during it can change the
      // quantity.
      if (batchInHand.hasUnseenChange(document.batches.value.length > 0)) return showError('出库数量有变动，请核对')
      const record = issuedRecord(form, stock.value!)
      const request = operationType && document.request(lineOf(record), operationType)
      // For a document, batch faults come first and a missing document last; a draft skips the
      // checks of the line and the auxiliary quantity. Without a document, the place is checked
      // before the quantities.
      const fault = request
        ? batches.fault() ||
          (operationType === 'confirmed' &&
            (scanOutLineFault(request.stockOutWorkDetailCommandList[0]) || batchInHand.auxiliaryFault())) ||
          document.missingText()
        : (firstFailure(freeRules, form) ?? firstFailure(issueRules, stock.value!) ?? batchInHand.auxiliaryFault())
      if (fault) return showError(fault, { duration: 2500 })
      const warning = operationType !== 'draft' && batchInHand.quantityWarning()
      if (warning && !(await askUser(`${warning}，是否继续？`))) return
      // An issue without a document is always booked, under a text naming material and batch. With
      // one, submit books it unless it is a draft.
      const reply = request
        ? await submit(request)
        : await book(() => service.stockOrderOutWork(record), `${record.materialNo} ${record.batchNo} 出库`)
      if (!reply) return
      document.markSaved()
      await toastAndReplacePage(operationType === 'draft' ? '保存成功' : '出库成功', edition.nextPage)
    },
    [document.line],
  )

  // The chosen number is enough here, even if its line is not loaded yet, because batches.scan
  // loads a missing line itself.
  const scanBatch = (code: string) => (form.orderNoCode ? batches.scan(code) : scanEvent(code))
  useMaterialKey({ form, place, onBatch: scanBatch, onCode: scanEvent, isBusy: () => busy.value })

  return { batchNo, form, batchInHand, document, batches, place, searchEvent, scanEvent, chooseItem, post, busy }
}
