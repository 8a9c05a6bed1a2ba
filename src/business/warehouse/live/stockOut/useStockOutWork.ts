import { computed } from 'vue'
import { useSheet } from '@/components/useSheet'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { decimal } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import { linesOut } from '../../documents/bookedLines'
import { isWaiting } from '../../documents/status'
import { typeOfDocument } from '../../stockOut/stockOutTypes'
import { liveStockOut } from '../links'
import type { Counted, LiveService, LiveStockOutWork, StockOutEntry, StockOutLine } from '../service'
import { useKeptWork } from '@/kit/keptWork'
import type { LiveStockOutEdition } from './edition'
import { batchesOf, entryCommand, needOf, quantityCommand, seenOf, stockOutPost, type Need } from './entries'
import type { ScannedBatch } from './useBatchScan'
import { useIssuePlaces } from './useIssuePlaces'

/** An entry whose quantity is changed: a batch, or without one the plain quantity of the line. */
export interface Edited {
  line: StockOutLine
  entry?: Omit<StockOutEntry, 'stockOutBatchNoStockId'>
  need: Need
  /** True: the panel may close. */
  save(counted: Counted): boolean | Promise<boolean>
}

/** The goods of one document that leave one warehouse: each entry is kept at once, and all are posted together. */
export function useStockOutWork(service: LiveService, edition: LiveStockOutEdition) {
  const { query, leaveWith } = usePage(liveStockOut)
  const { item: document, type } = query
  const turns = turnsOf(document)
  /** The goods go to somebody who works on them. */
  const isSentOut = type === 'outSourceIssue'
  /** In another warehouse. What is open is about goods that lie elsewhere. */
  const reload = () => {
    for (const sheet of [choosing, adding, scanned, editing]) sheet.show = false
    return kept.work.ask()
  }
  const places = useIssuePlaces(service, { isSentOut, missing: edition.placeMissing, turns, reload })
  const { place, load: loadPlace } = places.workPlace

  const question = () => ({
    stockOutNo: document.stockOutNo,
    defaultFacCode: place.value.factoryCode || document.defaultFacCode || '',
    defaultWarehouseCode: place.value.warehouseCode || document.defaultWarehouseCode || '',
  })

  let isPlaceAsked = false
  const kept = useKeptWork<LiveStockOutWork>(async () => {
    if (!isPlaceAsked && !(await loadPlace())) refuse('请先维护仓库信息!')
    isPlaceAsked = true
    if (!isWaiting(document.status)) return null
    const from = place.value
    const { data } = await service.queryWorkInfo(question())
    if (!data || from !== place.value) return data
    places.proposeProcessor(data)
    if (type === 'TRANSFER_OUT' && !data.stockOutWorkDetailVoList?.length) refuse('当前仓库非单据拨出仓库')
    return data
  }, {})
  const { work, change, known } = kept

  const sentOut = (line: StockOutLine) => (isSentOut ? { ...line, osWarehouseCode: places.processor.value.warehouseCode } : line)
  const lines = computed(() => (work.data.stockOutWorkDetailVoList ?? []).map(sentOut))
  /** What has become of a line. Nothing: all of it has left. */
  const lineNow = ({ id }: StockOutLine) => lines.value.find(line => isSameId(line.id, id))

  let newestTap = 0
  /**
   * Opens a panel for a line as it is once all is known: a warehouse or a change may still be on its way. Whoever taps something
   * else meanwhile wants that.
   */
  async function openOnceKnown<Found>(find: () => Found | undefined, lacks: () => boolean, open: (found: Found) => void) {
    const mine = ++newestTap
    await places.arrived()
    if (!(await known()) || mine !== newestTap || lacks()) return
    const found = find()
    if (found) open(found)
    else refuse('暂无数据')
  }
  const openFor = (open: (line: StockOutLine) => void) => (line: StockOutLine) =>
    openOnceKnown(() => lineNow(line), places.lacksPlace, open)
  const choosing = useSheet<{ line: StockOutLine }>()
  const adding = useSheet<{ line: StockOutLine }>()
  const scanned = useSheet<ScannedBatch>()
  const editing = useSheet<{ edited: Edited }>()

  function openEntry(line: StockOutLine, entry?: StockOutEntry) {
    const send = (counted: Counted) =>
      entry
        ? service.updateOrSaveSingleBatchNoTemp(entryCommand(line, entry, counted, place.value))
        : service.updateOrSaveStockTemp(quantityCommand(line, line, counted, place.value))
    const need = needOf([line], other => other.stockOutBatchNoStockId !== entry?.stockOutBatchNoStockId)
    const save = (counted: Counted) =>
      change(async () => {
        await send(counted)
        toast('修改成功')
      })
    editing.open({ edited: { line, entry, need, save } })
  }
  /** Without an entry the plain quantity of the line. */
  const edit = ({ stockTempStorageId }: StockOutLine, entry?: StockOutEntry) => {
    const isIt = (other: StockOutEntry) => isSameId(other.stockOutBatchNoStockId, entry?.stockOutBatchNoStockId)
    const find = () =>
      lines.value.find(line => (entry ? batchesOf(line).some(isIt) : isSameId(line.stockTempStorageId, stockTempStorageId)))
    return openOnceKnown(find, places.lacksWarehouse, line => openEntry(line, batchesOf(line).find(isIt)))
  }

  const { run: remove, busy: removes } = useSubmit(async (text: string, line: StockOutLine, entry?: StockOutEntry) => {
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
  const { run: post, busy: posts } = useSubmit(async () => {
    // A colleague may have entered something meanwhile, and a batch that was just scanned has yet to be entered.
    void work.again()
    if (!(await settled(() => [place.value, seenOf(lines.value), scanned.show]))) return
    if (!decimal(work.data.outQuantityTotal).gt(0)) return refuse('无物料需要出库，请先维护出库数据')
    if (places.lacksPlace() || !(await places.mayGoToProcessor(work.data))) return
    const body = stockOutPost(document, lines.value, place.value)
    const booked = await book(() => service.stockOutWork(body), linesOut(body))
    if (booked) await leaveWith(booked.msg || '操作成功', { answer: true })
  })

  return {
    ...kept,
    ...places,
    ...typeOfDocument(type),
    service,
    edition,
    document,
    type,
    turns,
    isSentOut,
    lines,
    lineNow,
    choosing,
    chooseBatches: openFor(line => choosing.open({ line })),
    adding,
    addQuantity: openFor(line => {
      adding.open({ line })
      // A colleague may have entered one meanwhile, and this one would take its place.
      void work.again()
    }),
    scanned,
    editing,
    edit,
    remove,
    /** The lines with what was entered, or those that still wait for something. */
    async details(tab: number) {
      const { data } = await service.queryStockOutPendingWorkDetail({ ...question(), dataType: tab ? '1' : '0' })
      return data?.map(sentOut)
    },
    post,
    busy: computed(() => posts.value || removes.value),
  }
}

export type StockOutInHand = ReturnType<typeof useStockOutWork>
