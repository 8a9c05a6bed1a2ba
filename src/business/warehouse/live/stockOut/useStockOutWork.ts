import { computed } from 'vue'
import { useSheet } from '@/components/useSheet'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { actionQueueOf } from '@/kit/actionQueue'
import { decimal } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import { stockOutSubjects } from '../../documents/bookedLines'
import { isWaiting } from '../../documents/status'
import { stockOutTypeInfo } from '../../stockOut/stockOutTypes'
import { liveStockOut } from '../links'
import type { QuantityPair, LiveService, LiveStockOutWork, StockOutEntry, StockOutLine } from '../service'
import { useAutoSavedWork } from '@/kit/autoSavedWork'
import type { LiveStockOutEdition } from './edition'
import { batchesOf, entryCommand, needOf, quantityCommand, comparableEntries, stockOutPost, type Need } from './entries'
import type { ScannedBatch } from './useBatchScan'
import { useIssuePlaces } from './useIssuePlaces'

/** Entry whose quantity is edited: a batch or, without `entry`, the quantity of the line. */
export interface EditedEntry {
  line: StockOutLine
  entry?: Omit<StockOutEntry, 'stockOutBatchNoStockId'>
  need: Need
  /** Returns true if the panel may close. */
  save(quantities: QuantityPair): boolean | Promise<boolean>
}

/** State and actions of the page on which a document is issued. Each entry is stored immediately, and `post` posts them all. */
export function useStockOutWork(service: LiveService, edition: LiveStockOutEdition) {
  const { query, toastAndGoBack } = usePage(liveStockOut)
  const { item: document, type } = query
  const queue = actionQueueOf(document)
  /** Whether the goods are sent to a processor. */
  const isSentOut = type === 'outSourceIssue'
  /** Loads the document for another warehouse. Open panels belong to the former one and are closed. */
  const reload = () => {
    for (const sheet of [choiceSheet, quantitySheet, scanSheet, editSheet]) sheet.show = false
    return autoSavedWork.work.ask()
  }
  const places = useIssuePlaces(service, { isSentOut, missingPlaceText: edition.missingPlaceText, queue, reload })
  const { place, load: loadPlace } = places.workPlace

  const workQuery = () => ({
    stockOutNo: document.stockOutNo,
    defaultFacCode: place.value.factoryCode || document.defaultFacCode || '',
    defaultWarehouseCode: place.value.warehouseCode || document.defaultWarehouseCode || '',
  })

  let hasLoadedPlace = false
  const autoSavedWork = useAutoSavedWork<LiveStockOutWork>(async () => {
    if (!hasLoadedPlace && !(await loadPlace())) showError('请先维护仓库信息!')
    hasLoadedPlace = true
    if (!isWaiting(document.status)) return null
    const requestedPlace = place.value
    const { data } = await service.queryWorkInfo(workQuery())
    if (!data || requestedPlace !== place.value) return data
    places.proposeProcessor(data)
    if (type === 'TRANSFER_OUT' && !data.stockOutWorkDetailVoList?.length) showError('当前仓库非单据拨出仓库')
    return data
  }, {})
  const { work, change, untilLoaded } = autoSavedWork

  const withProcessor = (line: StockOutLine) =>
    isSentOut ? { ...line, osWarehouseCode: places.processor.value.warehouseCode } : line
  const lines = computed(() => (work.data.stockOutWorkDetailVoList ?? []).map(withProcessor))
  /** Current state of a line. Undefined if all of it has been issued. */
  const lineNow = ({ id }: StockOutLine) => lines.value.find(line => isSameId(line.id, id))

  let newestTap = 0
  /**
   * Opens a panel after pending requests have finished, so that it shows the current data. A later tap cancels an earlier one.
   */
  async function openOnceKnown<Subject>(
    find: () => Subject | undefined,
    isPlaceMissing: () => boolean,
    open: (foundSubject: Subject) => void,
  ) {
    const tap = ++newestTap
    await places.untilWarehouseSwitched()
    if (!(await untilLoaded()) || tap !== newestTap || isPlaceMissing()) return
    const foundSubject = find()
    if (foundSubject) open(foundSubject)
    else showError('暂无数据')
  }
  const openFor = (open: (line: StockOutLine) => void) => (line: StockOutLine) =>
    openOnceKnown(() => lineNow(line), places.lacksPlace, open)
  const choiceSheet = useSheet<{ line: StockOutLine }>()
  const quantitySheet = useSheet<{ line: StockOutLine }>()
  const scanSheet = useSheet<ScannedBatch>()
  const editSheet = useSheet<{ editedEntry: EditedEntry }>()

  function openEntry(line: StockOutLine, entry?: StockOutEntry) {
    const send = (quantities: QuantityPair) =>
      entry
        ? service.updateOrSaveSingleBatchNoTemp(entryCommand(line, entry, quantities, place.value))
        : service.updateOrSaveStockTemp(quantityCommand(line, line, quantities, place.value))
    const need = needOf([line], other => other.stockOutBatchNoStockId !== entry?.stockOutBatchNoStockId)
    const save = (quantities: QuantityPair) =>
      change(async () => {
        await send(quantities)
        toast('修改成功')
      })
    editSheet.open({ editedEntry: { line, entry, need, save } })
  }
  /** Edits a batch or, without `entry`, the quantity of the line. */
  const edit = ({ stockTempStorageId }: StockOutLine, entry?: StockOutEntry) => {
    const isEditedEntry = (other: StockOutEntry) => isSameId(other.stockOutBatchNoStockId, entry?.stockOutBatchNoStockId)
    const find = () =>
      lines.value.find(line =>
        entry ? batchesOf(line).some(isEditedEntry) : isSameId(line.stockTempStorageId, stockTempStorageId),
      )
    return openOnceKnown(find, places.lacksWarehouse, line => openEntry(line, batchesOf(line).find(isEditedEntry)))
  }

  const { run: remove, busy: isRemoving } = useSubmit(async (text: string, line: StockOutLine, entry?: StockOutEntry) => {
    if (places.lacksWarehouse()) return
    if (!(await askUser(text, '温馨提示'))) return
    const { osWarehouseCode, stockTempStorageId } = line
    const id = entry ? { stockOutBatchNoStockId: entry.stockOutBatchNoStockId } : { stockTempStorageId }
    await change(async () => {
      await service.deleteStockTemp({ ...id, ...(isSentOut && { osWarehouseCode }) })
      toast('删除成功', { duration: 3000 })
    })
  })

  const book = useBooking()
  const { run: post, busy: isPosting } = useSubmit(async () => {
    // A colleague may have added entries in the meantime, and a scanned batch may still have to be entered.
    void work.reload()
    if (!(await waitForLookups(() => [place.value, comparableEntries(lines.value), scanSheet.show]))) return
    if (!decimal(work.data.outQuantityTotal).gt(0)) return showError('无物料需要出库，请先维护出库数据')
    if (places.lacksPlace() || !(await places.confirmProcessor(work.data))) return
    const body = stockOutPost(document, lines.value, place.value)
    const reply = await book(() => service.stockOutWork(body), stockOutSubjects(body))
    if (reply) await toastAndGoBack(reply.msg || '操作成功', { answer: true })
  })

  return {
    ...autoSavedWork,
    ...places,
    ...stockOutTypeInfo(type),
    service,
    edition,
    document,
    type,
    queue,
    isSentOut,
    lines,
    lineNow,
    choiceSheet,
    chooseBatches: openFor(line => choiceSheet.open({ line })),
    quantitySheet,
    addQuantity: openFor(line => {
      quantitySheet.open({ line })
      // A colleague may have added a quantity in the meantime, which this one would replace.
      void work.reload()
    }),
    scanSheet,
    editSheet,
    edit,
    remove,
    /** Loads the lines with entries (first tab), or those still to be issued. */
    async loadDetails(tab: number) {
      const { data } = await service.queryStockOutPendingWorkDetail({ ...workQuery(), dataType: tab ? '1' : '0' })
      return data?.map(withProcessor)
    },
    post,
    busy: computed(() => isPosting.value || isRemoving.value),
  }
}

export type LiveStockOutState = ReturnType<typeof useStockOutWork>
