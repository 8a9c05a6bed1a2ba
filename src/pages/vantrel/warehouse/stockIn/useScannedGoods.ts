import { computed, ref } from 'vue'
import { liveStockIn } from '@/business/warehouse/live/links'
import type { LiveStockInState } from '@/business/warehouse/live/stockIn/useStockInWork'
import { scanWarehouse, type WorkPlaceState } from '@/business/warehouse/live/useWorkPlace'
import type { LiveService, StockInPendingEntry, WorkPlace } from '@/business/warehouse/live/service'
import { labelledPlace } from '@/business/warehouse/places'
import { showLine } from '@/components/lists/showLine'
import { askUser } from '@/kit/notices/dialog'
import { trackCall } from '@/kit/notices/loading'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { actionQueueOf } from '@/kit/actionQueue'
import { readScan, type PlaceLabel } from '@/utils/readScan'
import { firstFailure } from '@/utils/rules'
import { batchEntry, scannedDraft, scannedRules } from './entry'
import { moveQuestion, shelfChange } from './shelfChange'
import { useStoredEntries, type StoredEntry } from './useStoredEntries'

const warehouseBasis = '仓库'
const batchBasis = '批次'

/** Stock-in by scanning. Each batch is saved at once, and each shelf is for the batch scanned before it. */
export function useScannedGoods(service: LiveService, stockIn: LiveStockInState, workPlace: WorkPlaceState) {
  const { work, change, untilLoaded, document, type } = stockIn
  const { forget } = usePage(liveStockIn)
  const placeTurns = actionQueueOf(workPlace)
  const batchTurns = actionQueueOf(stockIn)
  const findPlace = labelledPlace(service.inventory)

  const { storedEntries, currentEntries, findEntry, recordSentEntry, withWarehouses } = useStoredEntries(stockIn)
  /** Id of the entry that the next shelf is for. Undefined: the first batch of the document. Empty: none. */
  const currentId = ref<string>()
  const currentEntry = computed(() =>
    storedEntries.value.find(({ entry }) => (currentId.value === undefined ? entry.batchNo : entry.id === currentId.value)),
  )
  /** Number of a scanned batch that is not saved yet. */
  const pendingBatchNo = ref('')
  let latestScan = 0

  let lastAction: Promise<unknown> = Promise.resolve()
  /** Runs actions one after the other, since each may change the entries that the next one finds. Submitting waits for all. */
  function inOrder<Result>(action: () => Promise<Result>): Promise<Result> {
    const result = lastAction.then(action)
    lastAction = result.catch(() => {})
    return trackCall(result)
  }

  /** Makes a batch the current one while it is saved. A shelf that is scanned meanwhile waits for it. */
  async function makeCurrent(batchNo: string, save: () => Promise<StoredEntry | undefined>) {
    const scanId = ++latestScan
    pendingBatchNo.value = batchNo
    const isSaved = await batchTurns.lookUpBasis(batchBasis, save, ({ entry }) => {
      currentId.value = entry.id
      void showLine(String(entry.id))
    })
    if (scanId !== latestScan) return
    pendingBatchNo.value = ''
    // The next shelf is meant for the batch that failed: it must not be used for the previous one.
    if (!isSaved) currentId.value = ''
  }

  /** The warehouse at the time of a scan. Undefined if it is unknown, which the user is told. */
  async function currentPlace(): Promise<WorkPlace | undefined> {
    let place: WorkPlace | undefined
    await placeTurns.addEntry(
      async () => ((await workPlace.hasPlace()) ? workPlace.place.value : undefined),
      workPlaceNow => void (place = workPlaceNow),
    )
    return place
  }

  const scanBatch = (batchNo: string, materialNo = '', arrivalNo?: string) =>
    makeCurrent(batchNo, async () => {
      const place = await currentPlace()
      if (!place) return undefined
      return inOrder(async () => {
        if (!(await untilLoaded())) return undefined
        const { data: receipt } = await service.queryBatchInfo({ stockId: document.id, batchNo, materialNo, arrivalNo })
        if (!receipt) return void showError('暂无数据')
        const line = stockIn.complete(receipt)
        const draft = scannedDraft(line, place, receipt)
        const newEntry = batchEntry(line, draft, place)
        // A batch that is scanned again stays as it was entered.
        const storedEntry = findEntry(newEntry)
        if (storedEntry) return storedEntry
        const fault = firstFailure(scannedRules, { ...line, ...draft })
        if (fault) return void showError(fault, { duration: 3000 })
        const previousEntries = currentEntries()
        await change(() => service.addStockInPendingData(newEntry))
        return recordSentEntry(newEntry, place, previousEntries)
      })
    })

  const scanLabel = ({ batchNo, itemCode, materialNo, arrivalNo }: Record<string, unknown>) =>
    scanBatch(String(batchNo ?? ''), String(itemCode || materialNo || ''), arrivalNo as string | undefined)

  /** Moves an entry to a shelf. Returns a text if the user has to confirm that first. */
  const moveToShelf = (id: StoredEntry['entry']['id'], label: PlaceLabel, place: WorkPlace, isConfirmed = false) =>
    inOrder(async () => {
      const shelf = await findPlace(label)
      if (shelf?.factoryCode !== place.factoryCode || shelf.warehouseCode !== place.warehouseCode)
        return void showError('暂无数据')
      if (!(await untilLoaded())) return undefined
      // A colleague may have deleted the entry.
      const movedEntry = storedEntries.value.find(({ entry }) => entry.id === id)
      if (!movedEntry) return void showError('请先扫描批次号！')
      const question = isConfirmed ? '' : moveQuestion(movedEntry.entry, shelf)
      if (question) return question
      const requestBody = shelfChange(movedEntry, shelf, place, type)
      await change(() => service.updateShelfArea(requestBody))
      await recordSentEntry(requestBody, place)
      return true
    })

  function scanShelf(label: PlaceLabel) {
    // The shelf belongs to the current warehouse, which the next scan may change before the batch is saved.
    const placeAtScan = currentPlace()
    return batchTurns.addEntry(
      async () => {
        const id = currentEntry.value?.entry.id
        if (!id) return void showError('请先扫描批次号！')
        const place = await placeAtScan
        if (!place) return undefined
        const result = await moveToShelf(id, label, place)
        if (typeof result !== 'string') return result
        return (await askUser(result)) ? moveToShelf(id, label, place, true) : undefined
      },
      () => {},
    )
  }

  const switchWarehouse = (label: PlaceLabel) =>
    placeTurns.lookUpBasis(
      warehouseBasis,
      () => inOrder(async () => (await workPlace.switchWarehouse(label)) || undefined),
      () => void work.reload(),
    )

  async function start() {
    await placeTurns.lookUpBasis(
      warehouseBasis,
      async () => (await workPlace.hasPlace(), true),
      () => {},
    )
    const { scanBatchInfo } = stockIn.query
    if (type !== 'PURCHASE_IN' || !scanBatchInfo?.batchNo) return
    await scanLabel(scanBatchInfo)
    // Otherwise a batch that the user deletes would return when the app starts again.
    await forget('scanBatchInfo')
  }
  void start()

  return {
    currentEntry,
    pendingBatchNo,
    withWarehouses,
    async choosePlace() {
      if (!(await workPlace.choose())) return
      placeTurns.chooseBasis(warehouseBasis)
      void work.reload()
    },
    async scanPlace() {
      const label = await scanWarehouse()
      if (label) await switchWarehouse(label)
    },
    handleScan(code: string) {
      const label = readScan(code)
      if (label.kind === 'parts' && label.place) {
        const { place } = label
        return place.level === '1' ? switchWarehouse(place) : scanShelf(place)
      }
      return label.kind === 'record' ? scanLabel(label.record) : scanBatch(label.text)
    },
    /** Saves the entry of a panel. Returns whether the panel can close. `onStored` is called once the entry is saved. */
    async saveEntry(newEntry: StockInPendingEntry, place: WorkPlace, onStored: () => unknown = () => {}): Promise<boolean> {
      const previousEntries = currentEntries()
      let isSaved = false
      const canClose = await stockIn.saveEntry(newEntry, () => {
        isSaved = true
        onStored()
      })
      if (!isSaved) return canClose
      const storedEntry = inOrder(() => recordSentEntry(newEntry, place, previousEntries))
      if (newEntry.batchNo) void makeCurrent(newEntry.batchNo, () => storedEntry)
      else currentId.value = ''
      return canClose
    },
  }
}

export type ScannedGoods = ReturnType<typeof useScannedGoods>
