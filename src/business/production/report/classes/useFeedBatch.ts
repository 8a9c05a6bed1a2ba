import { computed, ref, shallowRef } from 'vue'
import { noticeLost, sendAndLook } from '@/kit/booking'
import { refuse } from '@/kit/notices/toast'
import { wasLost } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import { decimal, sumOf } from '@/utils/decimal'
import { batchOf, type FoundBatch } from '../../feeding/batch'
import { feedingEntry, numberOf } from '../../feeding/entries'
import { fedBatches, feedingModes, offeredModes, onlyRecords } from '../../feeding/fed'
import { feedingService } from '../../feeding/service'
import type { StepsWork } from '../../steps/useStepsWork'
import type { ClassBasis } from './classBasis'
import { fedAhead, isBeyond, keyOf, nothing, partOf, usedOf, withFed, type FedAhead } from './fedAhead'
import type { ClassLine } from './lines'
import type { ClassReport } from './report'
import { isAmong, reportedParts, sentReport } from './sentReport'

/** What was reported before is needed only where an answer gets lost: the report does not wait for it longer than this. */
const patience = 2000

/**
 * A batch that a report uses up: scanned with the report, and fed just before that is sent. The report may then be refused. What was fed
 * for it is remembered in `ahead`, also where the app ends, and counts for the next try. After 40 kg, a report that uses up 50 kg feeds
 * 10 kg more, and with one that uses up 30 kg the user reads that 10 kg have to be returned. Where the answer to a report was lost, it
 * may have used up the 40 kg: `wasTaken` looks for it among the records, and the user is asked where they do not tell.
 */
export function useFeedBatch(work: StepsWork, basis: () => ClassBasis | null, lines: () => ClassLine[]) {
  const { feeding } = work
  const task = work.task.data!
  const { productionOrderCode, orderCode } = task

  const batch = shallowRef<FoundBatch>()
  const isAll = ref(false)
  const usedBy = (made: ClassLine[]) => (batch.value ? usedOf(batch.value, made, isAll.value, basis()!) : nothing)
  const used = computed(() => usedBy(lines()))
  const ahead = shallowRef(fedAhead.get(productionOrderCode))
  function keep(fed?: FedAhead) {
    ahead.value = fed
    fedAhead.set(productionOrderCode, fed)
  }
  /** What was already fed of that batch. */
  const aheadOf = (found?: FoundBatch) => {
    const fed = ahead.value
    return fed && found && keyOf(fed.batch) === keyOf(found) ? fed : nothing
  }
  function clear() {
    batch.value = undefined
    isAll.value = false
  }
  /** What was fed for a refused report, and does not go into the next one, has to be returned. */
  function tellUnused() {
    const fed = ahead.value
    if (!fed || aheadOf(batch.value) === fed) return
    // Where its answer was lost, the report may have used it up.
    const unused = fed.lost ? '，若上次报工未生效' : '未使用'
    refuse(`批次${fed.batch.batchNo}已投料${unused}，请在投料中退料`, { duration: 3000 })
  }

  function way() {
    const offered = onlyRecords(feeding.data) ? [] : offeredModes(basis()!.system, feeding.data)
    return offered.find(({ mode }) => mode === work.chosenFeeding.value) ?? offered[0] ?? feedingModes[0]
  }
  /** The materials that the task needs. */
  function planned() {
    const { mode, list } = way()
    return mode === 'recordInputMaterial' ? [] : (feeding.data?.[list] ?? [])
  }
  const fedSoFar = (found: FoundBatch) =>
    sumOf(
      fedBatches(feeding.data).filter(fed => keyOf({ materialNo: fed.productCode, batchNo: numberOf(fed) }) === keyOf(found)),
      ({ feedingQuantity }) => feedingQuantity,
    )

  /** Nobody knows what a code means whose answer was lost. */
  const orLost = (error: unknown) => {
    if (wasLost(error)) return { data: null, isLost: true }
    throw error
  }
  const scanned = useReply<{ data?: FoundBatch | null; isLost?: boolean }, string>(
    async qrCode => {
      const itemCodeList = planned().map(({ productCode }) => productCode)
      const asked = { qrCode, code: productionOrderCode, orderCode, itemCodeList, feedReportControl: '1' } as const
      return feedingService.scanIm(asked).catch(orLost)
    },
    {},
    ({ data: found, isLost }) => {
      if (!found?.materialNo) {
        clear()
        return isLost || refuse('未找到物料，请确认批次码！')
      }
      batch.value = withFed(found, aheadOf(found))
      tellUnused()
    },
  )

  /** The records did not tell what became of a report without an answer: the user has to look, and to say what he has found. */
  const isUnknown = ref(false)
  const isDoubtful = computed(() => isUnknown.value && !!ahead.value?.lost)
  const finding = ref<'' | 'taken' | 'lost'>('')
  /** Whether the lines still say what a report said whose answer was lost. */
  function isAsSent() {
    const sent = ahead.value?.lost
    return !!sent && sentReport(lines(), sent.isChecked).made.join() === sent.made.join()
  }
  /** Whether a report was taken although its answer was lost. Then it has used up what was fed for it. Nothing: nobody knows. */
  async function wasTaken(): Promise<boolean | undefined> {
    const { lost: sent, ...fed } = ahead.value ?? {}
    if (!sent) return false
    const isTaken = finding.value ? finding.value === 'taken' : isAmong(sent, await reportedParts(task, sent.isChecked))
    isUnknown.value = isTaken === undefined
    // The service may only be slow to book it: he is asked before the next one goes out.
    if (!isTaken && !finding.value) return isTaken
    work.settleReport()
    finding.value = ''
    keep(isTaken ? undefined : (fed as FedAhead))
    if (isTaken) clear()
    return isTaken
  }

  /** False: the user does not go on. */
  async function feed(now: FedAhead): Promise<boolean> {
    const before = aheadOf(now.batch)
    const more = (name: 'feedingQuantity' | 'auxiliaryQuantity') => decimal(now[name]).minus(before[name]).toNumber()
    const quantity = more('feedingQuantity')
    // Stock is rounded: what is left of it may seem to be another share by a hair.
    if (quantity <= 0 || (!now.isAll && more('auxiliaryQuantity') <= 0)) return true
    const line = planned().find(({ productCode }) => productCode === now.batch.materialNo)
    const { factoryCode, type, ingredientsBatch, orderLine } = now.batch
    const entry = {
      ...feedingEntry({ batch: batchOf(now.batch), line, quantity }, way(), task),
      factoryCode,
      type,
      ingredientsBatch,
      orderLine,
      auxiliaryQuantity: more('auxiliaryQuantity'),
    }
    const known = fedSoFar(now.batch)
    const isFed = await work.book(async () => {
      await sendAndLook(
        () => feedingService.feedingMaterial(entry),
        async () => (await feeding.again()) && fedSoFar(now.batch) > known,
      )
      return true
    })
    if (isFed) keep(now)
    return !!isFed
  }

  return {
    batch,
    isAll,
    used,
    /** How much more was fed for a refused report than this one needs. */
    surplus: computed(() => {
      const surplus = decimal(aheadOf(batch.value).feedingQuantity).minus(used.value.feedingQuantity).toNumber()
      return surplus > 0 ? `多投${surplus} ${batch.value?.unitName ?? ''}，请在投料中退料` : undefined
    }),
    fault: computed(() =>
      batch.value && !isAll.value && isBeyond(batch.value, used.value.auxiliaryQuantity)
        ? '投料数量超过所扫批次内数量'
        : undefined,
    ),
    scanned,
    takeOut() {
      clear()
      tellUnused()
    },
    /** What was fed for a refused report stands there again: there may be nothing left of it to scan. */
    begin() {
      const fed = ahead.value
      // Some of it may have been given back meanwhile.
      const left =
        fed && (feeding.state === 'answered' ? Math.min(fed.feedingQuantity, fedSoFar(fed.batch)) : fed.feedingQuantity)
      keep(left ? partOf(fed, left) : undefined)
      batch.value = ahead.value?.batch
      isAll.value = !!ahead.value?.isAll
    },
    isAsSent,
    wasTaken,
    isDoubtful,
    finding,
    /** What would be lost with the page. */
    isScanned: () => !!batch.value && aheadOf(batch.value) === nothing,
    /** Sends a report with what it uses up. */
    async sendWith({ lines: made, head: { isChecked } }: ClassReport, send: () => Promise<unknown>) {
      if (!batch.value && !ahead.value) return void (await send())
      const earlier = Promise.race([reportedParts(task, isChecked), new Promise<void>(resolve => setTimeout(resolve, patience))])
      if (batch.value && !(await feed({ ...usedBy(made), batch: batch.value, isAll: isAll.value }))) return
      const fed = ahead.value
      if (!fed) return void (await send())
      // The phone may end the app before the answer comes.
      keep({ ...fed, lost: sentReport(made, isChecked, await earlier) })
      let isLost = false
      try {
        await noticeLost(send, () => (isLost = true))
      } finally {
        // This one was not taken, or not even sent. What became of the one before may still be open.
        if (ahead.value && !isLost) keep(fed)
      }
    },
    /** The report has been taken. */
    forget: () => keep(),
  }
}

export type FeedBatch = ReturnType<typeof useFeedBatch>
