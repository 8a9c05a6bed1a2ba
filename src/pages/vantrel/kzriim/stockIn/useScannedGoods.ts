import { computed, ref } from 'vue'
import { entriesOf, entryHead } from '@/business/warehouse/live/stockIn/entries'
import type { StockInWorkInHand } from '@/business/warehouse/live/stockIn/useStockInWork'
import { scanWarehouse, type WorkPlaceInHand } from '@/business/warehouse/live/useWorkPlace'
import type { LiveService, StockInEntry, StockInLine, StockInPendingEntry, WorkPlace } from '@/business/warehouse/live/service'
import { labelledPlace } from '@/business/warehouse/places'
import { showLine } from '@/components/lists/showLine'
import { duringLoading } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { turnsOf } from '@/kit/turns'
import { readScan, type PlaceLabel } from '@/utils/readScan'
import { firstFailure } from '@/utils/rules'
import { batchDraft, batchEntry, isIn, scannedRules, warehouseOf } from './entry'

const noPlace = '请先维护仓库信息!'
const warehouse = '仓库'
const batch = '批次'

interface Stored {
  line: StockInLine
  entry: StockInEntry
}

/**
 * Goods that are put away by scans: each batch is kept at once, and each shelf is where the batch scanned before it goes, however
 * late the answers come.
 */
export function useScannedGoods(service: LiveService, stockIn: StockInWorkInHand, workPlace: WorkPlaceInHand) {
  const { work, change, known, document, type } = stockIn
  const places = turnsOf(workPlace)
  const batches = turnsOf(stockIn)
  const findPlace = labelledPlace(service.inventory)

  const stored = computed((): Stored[] => work.data.lines.flatMap(line => entriesOf(line).map(entry => ({ line, entry }))))
  /** The entry that the next shelf is for. Nothing: the first batch of the document; an empty text: none. */
  const currentId = ref<string>()
  const current = computed(() =>
    stored.value.find(({ entry }) => (currentId.value === undefined ? entry.batchNo : entry.id === currentId.value)),
  )
  /** The number of a scanned batch that is not kept yet. */
  const awaited = ref('')
  let newest = 0

  let last: Promise<unknown> = Promise.resolve()
  /** One after the other, since what is kept first may change what is found next. Who submits meanwhile waits for all of it. */
  function inOrder<Result>(act: () => Promise<Result>): Promise<Result> {
    const mine = last.then(act)
    last = mine.catch(() => {})
    return duringLoading(mine)
  }

  const idsNow = () => new Set(stored.value.map(({ entry }) => entry.id))
  /** An entry once it is kept: the service gives a new one its id. `before`: those that were there already. */
  async function find(sent: StockInPendingEntry, before: Set<string>): Promise<Stored | undefined> {
    if (!(await known())) return undefined
    const alike = stored.value.filter(({ entry }) => (entry.batchNo || '') === (sent.batchNo || ''))
    const ofLine = alike.filter(({ line }) => line.stockInDetailId === sent.stockDetailId)
    return (
      alike.find(({ entry }) => entry.id === sent.batchNoStockId) ??
      ofLine.filter(({ entry }) => !before.has(entry.id)).pop() ??
      ofLine.pop()
    )
  }

  /** What is kept now is in hand: a shelf that is scanned meanwhile waits for it. */
  async function follow(batchNo: string, keep: () => Promise<Stored | undefined>) {
    const mine = ++newest
    awaited.value = batchNo
    const isTaken = await batches.settle(batch, keep, ({ entry }) => {
      currentId.value = entry.id
      void showLine(String(entry.id))
    })
    if (mine !== newest) return
    awaited.value = ''
    // The next shelf is meant for a batch that is not there: the one before must not go to it.
    if (!isTaken) currentId.value = ''
  }

  /** The warehouse as it was when something was scanned. Nothing: it is not known, and the user was told. */
  async function placeNow(): Promise<WorkPlace | undefined> {
    let place: WorkPlace | undefined
    await places.add(
      async () => workPlace.place.value,
      found => void (place = found),
    )
    return place && !place.warehouseCode ? void refuse(noPlace) : place
  }

  const scanBatch = (batchNo: string, materialNo = '', arrivalNo?: string) =>
    follow(batchNo, async () => {
      const place = await placeNow()
      if (!place) return undefined
      return inOrder(async () => {
        if (!(await known())) return undefined
        const { data: found } = await service.queryBatchInfo({ stockId: document.id, batchNo, materialNo, arrivalNo })
        if (!found) return void refuse('暂无数据')
        // Scanned once more, it stays as somebody has entered it.
        const kept = found.id && stored.value.find(({ entry }) => entry.id === found.id)
        if (kept && isIn(place, warehouseOf(kept.line, kept.entry))) return kept
        const line = stockIn.complete(found)
        const draft = batchDraft(line, place, found)
        const fault = firstFailure(scannedRules, { ...line, ...draft })
        if (fault) return void refuse(fault, { duration: 3000 })
        const sent = batchEntry(line, draft, place)
        const before = idsNow()
        await change(() => service.addStockInPendingData(sent))
        return find(sent, before)
      })
    })

  const scanLabel = ({ batchNo, itemCode, materialNo, arrivalNo }: Record<string, unknown>) =>
    scanBatch(String(batchNo ?? ''), String(itemCode || materialNo || ''), arrivalNo as string | undefined)

  const scanShelf = (label: PlaceLabel) =>
    batches.add(
      async () => {
        const id = current.value?.entry.id
        const place = id && (await placeNow())
        if (!id) return void refuse('请先扫描批次号！')
        if (!place) return undefined
        return inOrder(async () => {
          const found = await findPlace(label)
          const { factoryCode, warehouseCode } = place
          if (found?.factoryCode !== factoryCode || found.warehouseCode !== warehouseCode) return void refuse('暂无数据')
          if (!(await known())) return undefined
          // A colleague may have deleted it.
          const moved = stored.value.find(({ entry }) => entry.id === id)
          if (!moved) return void refuse('请先扫描批次号！')
          const { materialNo, modelName, modelSpec, stockDetailId } = entryHead(moved.line)
          await change(() =>
            service.updateShelfArea({
              shelfAreaCode: found.shelfAreaCode,
              shelfCode: found.shelfCode,
              stockShelfId: moved.entry.stockShelfId ?? '',
              batchNoStockId: id,
              materialNo,
              modelName,
              modelSpec,
              factoryCode,
              warehouseCode,
              stockDetailId,
              type,
            }),
          )
          return true
        })
      },
      () => {},
    )

  const enterPlace = (label: PlaceLabel) =>
    places.settle(
      warehouse,
      () => inOrder(async () => (await workPlace.scanned(label)) || undefined),
      () => void work.again(),
    )

  async function start() {
    await places.settle(
      warehouse,
      async () => (await workPlace.load()) || (refuse(noPlace), true),
      () => {},
    )
    const { scanBatchInfo } = stockIn.query
    if (type === 'PURCHASE_IN' && scanBatchInfo?.batchNo) await scanLabel(scanBatchInfo)
  }
  void start()

  return {
    current,
    awaited,
    async choosePlace() {
      if (!(await workPlace.choose())) return
      places.settled(warehouse)
      void work.again()
    },
    async scanPlace() {
      const label = await scanWarehouse()
      if (label) await enterPlace(label)
    },
    /** False: the user was told that he has to choose a warehouse. */
    hasPlace: () => !!workPlace.place.value.warehouseCode || void refuse(noPlace),
    scanned(code: string) {
      const label = readScan(code)
      if (label.kind === 'parts' && label.place) {
        const { place } = label
        return place.level === '1' ? enterPlace(place) : scanShelf(place)
      }
      return label.kind === 'record' ? scanLabel(label.record) : scanBatch(label.text)
    },
    /** Keeps what was entered on a panel. True: that may close. `done`: it is kept. */
    async keep(sent: StockInPendingEntry, done: () => unknown = () => {}): Promise<boolean> {
      const before = idsNow()
      let isKept = false
      const isDone = await stockIn.keep(sent, () => {
        isKept = true
        done()
      })
      if (isKept && sent.batchNo) void follow(sent.batchNo, () => find(sent, before))
      else if (isKept) currentId.value = ''
      return isDone
    },
  }
}

export type ScannedGoods = ReturnType<typeof useScannedGoods>
