import { computed, ref } from 'vue'
import { liveStockIn } from '@/business/warehouse/live/links'
import type { StockInWorkInHand } from '@/business/warehouse/live/stockIn/useStockInWork'
import { scanWarehouse, type WorkPlaceInHand } from '@/business/warehouse/live/useWorkPlace'
import type { LiveService, StockInPendingEntry, WorkPlace } from '@/business/warehouse/live/service'
import { labelledPlace } from '@/business/warehouse/places'
import { showLine } from '@/components/lists/showLine'
import { askUser } from '@/kit/notices/dialog'
import { duringLoading } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { turnsOf } from '@/kit/turns'
import { readScan, type PlaceLabel } from '@/utils/readScan'
import { firstFailure } from '@/utils/rules'
import { batchEntry, scannedDraft, scannedRules } from './entry'
import { doubtOf, shelfChange } from './shelfChange'
import { useStoredEntries, type Stored } from './useStoredEntries'

const warehouse = '仓库'
const batch = '批次'

/**
 * Goods that are put away by scans: each batch is kept at once, and each shelf is where the batch scanned before it goes, however
 * late the answers come.
 */
export function useScannedGoods(service: LiveService, stockIn: StockInWorkInHand, workPlace: WorkPlaceInHand) {
  const { work, change, known, document, type } = stockIn
  const { forget } = usePage(liveStockIn)
  const places = turnsOf(workPlace)
  const batches = turnsOf(stockIn)
  const findPlace = labelledPlace(service.inventory)

  const { stored, keptNow, find, arrived, withWarehouses } = useStoredEntries(stockIn)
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
      async () => ((await workPlace.hasPlace()) ? workPlace.place.value : undefined),
      found => void (place = found),
    )
    return place
  }

  const scanBatch = (batchNo: string, materialNo = '', arrivalNo?: string) =>
    follow(batchNo, async () => {
      const place = await placeNow()
      if (!place) return undefined
      return inOrder(async () => {
        if (!(await known())) return undefined
        const { data: found } = await service.queryBatchInfo({ stockId: document.id, batchNo, materialNo, arrivalNo })
        if (!found) return void refuse('暂无数据')
        const line = stockIn.complete(found)
        const draft = scannedDraft(line, place, found)
        const sent = batchEntry(line, draft, place)
        // Scanned once more, it stays as somebody has entered it.
        const kept = find(sent)
        if (kept) return kept
        const fault = firstFailure(scannedRules, { ...line, ...draft })
        if (fault) return void refuse(fault, { duration: 3000 })
        const before = keptNow()
        await change(() => service.addStockInPendingData(sent))
        return arrived(sent, place, before)
      })
    })

  const scanLabel = ({ batchNo, itemCode, materialNo, arrivalNo }: Record<string, unknown>) =>
    scanBatch(String(batchNo ?? ''), String(itemCode || materialNo || ''), arrivalNo as string | undefined)

  /** Puts an entry on a shelf. A text: what the user has to be asked before. */
  const move = (id: Stored['entry']['id'], label: PlaceLabel, place: WorkPlace, isAgreed = false) =>
    inOrder(async () => {
      const found = await findPlace(label)
      if (found?.factoryCode !== place.factoryCode || found.warehouseCode !== place.warehouseCode) return void refuse('暂无数据')
      if (!(await known())) return undefined
      // A colleague may have deleted it.
      const moved = stored.value.find(({ entry }) => entry.id === id)
      if (!moved) return void refuse('请先扫描批次号！')
      const doubt = isAgreed ? '' : doubtOf(moved.entry, found)
      if (doubt) return doubt
      const sent = shelfChange(moved, found, place, type)
      await change(() => service.updateShelfArea(sent))
      await arrived(sent, place)
      return true
    })

  function scanShelf(label: PlaceLabel) {
    // Of the warehouse that is set now: the label of the next one may follow before the batch is kept.
    const placed = placeNow()
    return batches.add(
      async () => {
        const id = current.value?.entry.id
        if (!id) return void refuse('请先扫描批次号！')
        const place = await placed
        if (!place) return undefined
        const done = await move(id, label, place)
        if (typeof done !== 'string') return done
        return (await askUser(done)) ? move(id, label, place, true) : undefined
      },
      () => {},
    )
  }

  const enterPlace = (label: PlaceLabel) =>
    places.settle(
      warehouse,
      () => inOrder(async () => (await workPlace.scanned(label)) || undefined),
      () => void work.again(),
    )

  async function start() {
    await places.settle(
      warehouse,
      async () => (await workPlace.hasPlace(), true),
      () => {},
    )
    const { scanBatchInfo } = stockIn.query
    if (type !== 'PURCHASE_IN' || !scanBatchInfo?.batchNo) return
    await scanLabel(scanBatchInfo)
    // Whoever deletes the batch does not want it back when the app starts again.
    await forget('scanBatchInfo')
  }
  void start()

  return {
    current,
    awaited,
    withWarehouses,
    async choosePlace() {
      if (!(await workPlace.choose())) return
      places.settled(warehouse)
      void work.again()
    },
    async scanPlace() {
      const label = await scanWarehouse()
      if (label) await enterPlace(label)
    },
    scanned(code: string) {
      const label = readScan(code)
      if (label.kind === 'parts' && label.place) {
        const { place } = label
        return place.level === '1' ? enterPlace(place) : scanShelf(place)
      }
      return label.kind === 'record' ? scanLabel(label.record) : scanBatch(label.text)
    },
    /** Keeps what was entered on a panel for a warehouse. True: that may close. `done`: it is kept. */
    async keep(sent: StockInPendingEntry, place: WorkPlace, done: () => unknown = () => {}): Promise<boolean> {
      const before = keptNow()
      let isKept = false
      const isDone = await stockIn.keep(sent, () => {
        isKept = true
        done()
      })
      if (!isKept) return isDone
      const kept = inOrder(() => arrived(sent, place, before))
      if (sent.batchNo) void follow(sent.batchNo, () => kept)
      else currentId.value = ''
      return isDone
    },
  }
}

export type ScannedGoods = ReturnType<typeof useScannedGoods>
