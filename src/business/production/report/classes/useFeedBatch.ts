import { computed, ref, shallowRef } from 'vue'
import { detectLostAnswer, sendAndVerify } from '@/kit/booking'
import { showError } from '@/kit/notices/toast'
import { hasNoAnswer } from '@/kit/reportedError'
import { useReply } from '@/kit/reply'
import { decimal, sumOf } from '@/utils/decimal'
import { batchOf, type ServiceBatch } from '../../feeding/batch'
import { feedingEntry, numberOf } from '../../feeding/entries'
import { fedBatches, feedingModes, offeredModes, isRecordOnly } from '../../feeding/fed'
import { feedingService } from '../../feeding/service'
import type { StepsWork } from '../../steps/useStepsWork'
import type { ClassBasis } from './classBasis'
import { fedAhead, exceedsStock, keyOf, noQuantity, partOf, consumedOf, withFed, type FedAhead } from './fedAhead'
import type { ClassLine } from './lines'
import type { ClassReport } from './report'
import { isAmong, reportedParts, sentReport } from './sentReport'

/** Maximum time in ms that a report waits for the earlier records. They are only needed if its answer is lost. */
const maxWait = 2000

/**
 * Batch that a report consumes. It is scanned with the report, and fed just before the report is sent. If the report is then
 * refused, the fed quantity is kept in `ahead`, even if the app is closed, and counts for the next attempt. After 40 kg, a report
 * that consumes 50 kg feeds 10 kg more, and for one that consumes 30 kg, the user is told to return 10 kg. If the answer to a
 * report was lost, it may have consumed the 40 kg: `wasAccepted` looks for it among the records, and the user is asked if they do
 * not tell.
 */
export function useFeedBatch(work: StepsWork, basis: () => ClassBasis | null, lines: () => ClassLine[]) {
  const { feeding } = work
  const task = work.task.data!
  const { productionOrderCode, orderCode } = task

  const batch = shallowRef<ServiceBatch>()
  const isAll = ref(false)
  const consumedBy = (reportLines: ClassLine[]) =>
    batch.value ? consumedOf(batch.value, reportLines, isAll.value, basis()!) : noQuantity
  const consumed = computed(() => consumedBy(lines()))
  const ahead = shallowRef(fedAhead.get(productionOrderCode))
  function saveAhead(fed?: FedAhead) {
    ahead.value = fed
    fedAhead.set(productionOrderCode, fed)
  }
  /** Quantity of a batch that was already fed for a report. */
  const fedAheadOf = (scannedBatch?: ServiceBatch) => {
    const fed = ahead.value
    return fed && scannedBatch && keyOf(fed.batch) === keyOf(scannedBatch) ? fed : noQuantity
  }
  function clear() {
    batch.value = undefined
    isAll.value = false
  }
  /** Tells the user to return a batch that was fed for a refused report, and is not part of the next one. */
  function tellUnused() {
    const fed = ahead.value
    if (!fed || fedAheadOf(batch.value) === fed) return
    // If its answer was lost, the report may have consumed the batch.
    const unused = fed.lost ? '，若上次报工未生效' : '未使用'
    showError(`批次${fed.batch.batchNo}已投料${unused}，请在投料中退料`, { duration: 3000 })
  }

  function feedingWay() {
    const offered = isRecordOnly(feeding.data) ? [] : offeredModes(basis()!.system, feeding.data)
    return offered.find(({ mode }) => mode === work.selectedFeeding.value) ?? offered[0] ?? feedingModes[0]
  }
  /** Planned materials of the task. */
  function plannedLines() {
    const { mode, list } = feedingWay()
    return mode === 'recordInputMaterial' ? [] : (feeding.data?.[list] ?? [])
  }
  const fedSoFar = (scannedBatch: ServiceBatch) =>
    sumOf(
      fedBatches(feeding.data).filter(
        fed => keyOf({ materialNo: fed.productCode, batchNo: numberOf(fed) }) === keyOf(scannedBatch),
      ),
      ({ feedingQuantity }) => feedingQuantity,
    )

  /** After a lost answer, it is unknown what the code stands for. */
  const keepLost = (error: unknown) => {
    if (hasNoAnswer(error)) return { data: null, isLost: true }
    throw error
  }
  const batchLookup = useReply<{ data?: ServiceBatch | null; isLost?: boolean }, string>(
    async qrCode => {
      const itemCodeList = plannedLines().map(({ productCode }) => productCode)
      const query = { qrCode, code: productionOrderCode, orderCode, itemCodeList, feedReportControl: '1' } as const
      return feedingService.scanIm(query).catch(keepLost)
    },
    {},
    ({ data: scannedBatch, isLost }) => {
      if (!scannedBatch?.materialNo) {
        clear()
        return isLost || showError('未找到物料，请确认批次码！')
      }
      batch.value = withFed(scannedBatch, fedAheadOf(scannedBatch))
      tellUnused()
    },
  )

  /**
   * Whether the records do not tell the outcome of a report without an answer. The user then has to check, and to select the
   * `outcome`.
   */
  const isUnknown = ref(false)
  const isDoubtful = computed(() => isUnknown.value && !!ahead.value?.lost)
  const outcome = ref<'' | 'accepted' | 'lost'>('')
  /** Whether the lines are still those of the report whose answer was lost. */
  function isAsSent() {
    const lostReport = ahead.value?.lost
    return !!lostReport && sentReport(lines(), lostReport.isChecked).made.join() === lostReport.made.join()
  }
  /** Whether a report whose answer was lost was accepted, and so has consumed the fed batch. Undefined if unknown. */
  async function wasAccepted(): Promise<boolean | undefined> {
    const { lost: lostReport, ...fed } = ahead.value ?? {}
    if (!lostReport) return false
    const isAccepted = outcome.value
      ? outcome.value === 'accepted'
      : isAmong(lostReport, await reportedParts(task, lostReport.isChecked))
    isUnknown.value = isAccepted === undefined
    // The service may still be saving the report, so the user is asked before the next one is sent.
    if (!isAccepted && !outcome.value) return isAccepted
    work.settleReport()
    outcome.value = ''
    saveAhead(isAccepted ? undefined : (fed as FedAhead))
    if (isAccepted) clear()
    return isAccepted
  }

  /** Feeds what is missing for the report. Returns false if the user cancels. */
  async function feed(target: FedAhead): Promise<boolean> {
    const fedBefore = fedAheadOf(target.batch)
    const missing = (name: 'feedingQuantity' | 'auxiliaryQuantity') => decimal(target[name]).minus(fedBefore[name]).toNumber()
    const quantity = missing('feedingQuantity')
    // Stock quantities are rounded, so a tiny difference is no missing quantity.
    if (quantity <= 0 || (!target.isAll && missing('auxiliaryQuantity') <= 0)) return true
    const line = plannedLines().find(({ productCode }) => productCode === target.batch.materialNo)
    const { factoryCode, type, ingredientsBatch, orderLine } = target.batch
    const entry = {
      ...feedingEntry({ batch: batchOf(target.batch), line, quantity }, feedingWay(), task),
      factoryCode,
      type,
      ingredientsBatch,
      orderLine,
      auxiliaryQuantity: missing('auxiliaryQuantity'),
    }
    const fedQuantity = fedSoFar(target.batch)
    const isFed = await work.book(async () => {
      await sendAndVerify(
        () => feedingService.feedingMaterial(entry),
        async () => (await feeding.reload()) && fedSoFar(target.batch) > fedQuantity,
      )
      return true
    })
    if (isFed) saveAhead(target)
    return !!isFed
  }

  return {
    batch,
    isAll,
    consumed,
    /** Message if more was fed for a refused report than this one needs. */
    surplus: computed(() => {
      const surplus = decimal(fedAheadOf(batch.value).feedingQuantity).minus(consumed.value.feedingQuantity).toNumber()
      return surplus > 0 ? `多投${surplus} ${batch.value?.unitName ?? ''}，请在投料中退料` : undefined
    }),
    fault: computed(() =>
      batch.value && !isAll.value && exceedsStock(batch.value, consumed.value.auxiliaryQuantity)
        ? '投料数量超过所扫批次内数量'
        : undefined,
    ),
    batchLookup,
    takeOut() {
      clear()
      tellUnused()
    },
    /** Restores the batch that was fed for a refused report, since there may be nothing left of it to scan. */
    begin() {
      const fed = ahead.value
      // A part of the batch may have been returned in the meantime.
      const remaining =
        fed && (feeding.state === 'answered' ? Math.min(fed.feedingQuantity, fedSoFar(fed.batch)) : fed.feedingQuantity)
      saveAhead(remaining ? partOf(fed, remaining) : undefined)
      batch.value = ahead.value?.batch
      isAll.value = !!ahead.value?.isAll
    },
    isAsSent,
    wasAccepted,
    isDoubtful,
    outcome,
    /** Whether a scanned batch would be lost with the page. */
    isScanned: () => !!batch.value && fedAheadOf(batch.value) === noQuantity,
    /** Feeds the batch, then sends the report. */
    async sendWith({ lines: reportLines, head: { isChecked } }: ClassReport, send: () => Promise<unknown>) {
      if (!batch.value && !ahead.value) return void (await send())
      const earlierRecords = Promise.race([
        reportedParts(task, isChecked),
        new Promise<void>(resolve => setTimeout(resolve, maxWait)),
      ])
      if (batch.value && !(await feed({ ...consumedBy(reportLines), batch: batch.value, isAll: isAll.value }))) return
      const fed = ahead.value
      if (!fed) return void (await send())
      // The app may be closed before the answer arrives.
      saveAhead({ ...fed, lost: sentReport(reportLines, isChecked, await earlierRecords) })
      let isLost = false
      try {
        await detectLostAnswer(send, () => (isLost = true))
      } finally {
        // This report was refused, or not even sent. The outcome of an earlier one may still be unknown.
        if (ahead.value && !isLost) saveAhead(fed)
      }
    },
    /** Called when the service has accepted the report. */
    forget: () => saveAhead(),
  }
}

export type FeedBatch = ReturnType<typeof useFeedBatch>
