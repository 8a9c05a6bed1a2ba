import { getCurrentScope } from 'vue'
import type { FedBatch, FeedingLine } from '@/api/production'
import { useSheet } from '@/components/useSheet'
import { scanCode, usePdaScan } from '@/kit/device'
import { autoSaveWork } from '@/kit/autoSavedWork'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { taskSteps } from '../links'
import type { StepsWork } from '../steps/useStepsWork'
import { auxiliaryOf, batchOf, type ScannedBatch } from './batch'
import type { FeedingEdition } from './edition'
import { feedingEntry, returnEntry } from './entries'
import { feedingOf, isIncomplete, proposeFeeding, type Proposal } from './propose'
import { useFeedingLines } from './useFeedingLines'
import { useScanQueue } from './useScanQueue'

/** Entered quantity to feed or to return. */
export interface Amount {
  quantity: number | string
  auxiliaryQuantity: number | string
}

/** Additional fields of each feeding request, and the data that they depend on. */
interface RequestOptions {
  requestFields: () => object
  basis: Reply<unknown>
}

/** Returns true without a fault. Otherwise shows it to the user. */
function isFine(fault: string | false | undefined): boolean {
  if (fault) showError(fault)
  return !fault
}

/** Feeds batches to a task, and returns what it does not need. */
export function useFeeding(work: StepsWork, edition: FeedingEdition, options?: RequestOptions) {
  const task = work.task.data!
  const { query, forget, isShown } = usePage(taskSteps)
  const scope = getCurrentScope()!
  const feedingLines = useFeedingLines(work, edition)
  const {
    basis,
    places,
    placesOf,
    collectedBatches,
    hasNoPlan,
    feedingWay,
    lines,
    isPlanned,
    isCollected,
    fedBatches,
    feedable,
  } = feedingLines
  const { change, untilLoaded } = autoSaveWork(work.feeding)

  const feedingSheet = useSheet<Proposal>()
  const returnSheet = useSheet<{ batch: FedBatch; line?: FeedingLine }>()

  /**
   * Waits for the decimal places of the units. If they fail to load, all decimals are allowed. They do not change any more while
   * batches are collected.
   */
  const untilPlacesKnown = async () => collectedBatches.value.length > 0 || waitOrRetry(places)
  async function isReady() {
    if (options) await waitOrRetry(options.basis)
    await untilPlacesKnown()
    return (await waitOrRetry(basis)) && untilLoaded()
  }
  function canScan(): boolean {
    const state = { setting: basis.data.setting, isFed: fedBatches.value.length > 0 }
    return isFine(feedingWay.value ? firstFailure(edition.scanRules ?? [], state) : '该工序无需投料')
  }
  async function find(code: string): Promise<ScannedBatch[] | undefined> {
    if (!(await isReady()) || !canScan()) return undefined
    const qrCode = edition.read ? edition.read(code) : code
    if (!qrCode) return void showError('未找到物料，请确认批次码！')
    const itemCodeList = isPlanned.value ? lines.value.map(({ productCode }) => productCode) : []
    const { productionOrderCode, orderCode } = task
    const batches = await edition.find({ qrCode, code: productionOrderCode, orderCode, itemCodeList })
    // The batch that led to the task is looked up until that has worked once.
    if (code === query.batch) void forget('batch')
    return batches.map(batchOf)
  }
  function propose(batches: ScannedBatch[]): boolean {
    const proposal = proposeFeeding(batches, feedable(), edition.batchRules)
    if (typeof proposal === 'string') showError(proposal)
    else feedingSheet.open(proposal)
    return typeof proposal !== 'string'
  }
  const { handleCode, isSearching } = useScanQueue(find, propose, () => feedingSheet.show || returnSheet.show)

  function feed(amount: Amount): boolean | Promise<boolean> {
    const { batch } = feedingSheet.subject!
    const enteredBatch = { ...feedingOf([batch], feedable()), ...amount, batch, isCollected: isCollected.value }
    if (!isFine(firstFailure(edition.entryRules, enteredBatch))) return false
    const entry = { ...feedingEntry(enteredBatch, feedingWay.value!, task), ...edition.feedingFields?.(enteredBatch) }
    if (isCollected.value)
      return !!collectedBatches.value.push({ ...entry, id: '', subFeedingQuantity: Number(amount.auxiliaryQuantity) })
    const requestBody = { ...entry, ...options?.requestFields() }
    return change(async () => {
      await edition.feed(requestBody)
      toast('投料成功')
    })
  }

  const askToDelete = () => askUser('确定要删除此数据？')
  async function remove(batch: FedBatch, line?: FeedingLine) {
    if (batch.id) returnSheet.open({ batch, line })
    else if (await askToDelete()) collectedBatches.value = collectedBatches.value.filter(other => other !== batch)
  }
  async function giveBack({ quantity }: Pick<Amount, 'quantity'>): Promise<boolean> {
    const { batch, line } = returnSheet.subject!
    // Only returns of a part need the decimal places of the unit.
    if (edition.returnRules) await untilPlacesKnown()
    const fault = firstFailure(edition.returnRules ?? [], { batch, quantity, places: placesOf(batch.unit) })
    if (!isFine(fault) || !(await askToDelete())) return false
    const wholeBatch = { ...batch, quantity: batch.feedingQuantity, auxiliaryQuantity: batch.subFeedingQuantity }
    const auxiliaryQuantity = batch.subUnit ? auxiliaryOf(wholeBatch, quantity, placesOf) : null
    const returnedBatch = { batch, line, quantity, auxiliaryQuantity }
    return change(async () => {
      await edition.giveBack({
        ...returnEntry(returnedBatch, feedingWay.value!, task),
        ...edition.returnedBatchFields?.(returnedBatch),
      })
      toast('删除成功')
    })
  }

  /** Whether no scanned batch is left to be fed. Otherwise tells the user. */
  const isAllFed = () =>
    isFine(isSearching() && '正在查询刚才扫描的批次，请稍候') &&
    isFine(collectedBatches.value.length > 0 && '有未投料数据，请先确认')
  work.holdStep(isAllFed)
  const { run: end, busy: isEnding } = useSubmit(
    async (type: 'confirm' | 'exit') => {
      if (!isAllFed()) return
      // After a lost answer, the user has to see the fed batches first.
      const isLoaded = untilLoaded()
      if (!(await waitForLookups(() => lines.value)) || !(await isLoaded)) return
      if (type === 'exit' && hasNoPlan.value) return work.leave()
      const question = `当前投料未完成，是否${type === 'exit' ? '退出' : '开始'}！`
      if (isIncomplete(lines.value) && !(await askUser(question))) return
      await work.confirmFeeding(lines.value, type)
    },
    [basis, work.feeding],
  )

  usePdaScan(handleCode, undefined, () => isEnding.value)
  if (query.batch) void handleCode(query.batch)

  return {
    ...feedingLines,
    work,
    edition,
    change,
    untilLoaded,
    feedingSheet,
    returnSheet,
    handleCode,
    async scan() {
      // The user may have turned to another step or page in the meantime.
      if (!(await isReady()) || !scope.active || !isShown.value || !canScan()) return
      const code = await scanCode()
      if (code !== undefined) void handleCode(code)
    },
    feed,
    /** Feeds the collected batches with one request. The additional fields are those at the time of sending. */
    feedTogether: (batches: FedBatch[]) =>
      edition.feedTogether!(batches.map(batch => ({ ...batch, ...options?.requestFields() }))),
    remove,
    giveBack,
    end,
    isEnding,
  }
}

export type FeedingState = ReturnType<typeof useFeeding>
