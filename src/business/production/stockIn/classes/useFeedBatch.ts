import { computed, ref, shallowRef } from 'vue'
import { noticeLost, sendAndLook } from '@/kit/booking'
import { useReply } from '@/kit/reply'
import { addNum, decimal, reserveDecimal, sumOf } from '@/utils/decimal'
import { batchOf, type FoundBatch } from '../../feeding/batch'
import { feedingEntry, numberOf } from '../../feeding/entries'
import { fedBatches, feedingModes, offeredModes } from '../../feeding/fed'
import { feedingService } from '../../feeding/service'
import type { ReportWork } from '../../report/useReportWork'
import type { ClassBasis } from './basis'
import type { ClassLine } from './lines'

interface Used {
  feedingQuantity: number
  auxiliaryQuantity: number
}

/** How much of a batch goes into what was made: as much of its auxiliary unit as was reported there, or all of it. */
export function usedOf(batch: FoundBatch, lines: ClassLine[], isAll: boolean, placesOf: ClassBasis['placesOf']): Used {
  const { availableQuantity, auxiliaryStockQuantity, unitName } = batch
  if (isAll)
    return {
      feedingQuantity: decimal(availableQuantity).toNumber(),
      auxiliaryQuantity: decimal(auxiliaryStockQuantity).toNumber(),
    }
  const auxiliaryQuantity = reserveDecimal(
    sumOf(lines, ({ secondQuantity }) => secondQuantity),
    6,
  )
  const used = decimal(auxiliaryQuantity).times(decimal(availableQuantity)).div(decimal(auxiliaryStockQuantity))
  return { feedingQuantity: reserveDecimal(used, placesOf(unitName)), auxiliaryQuantity }
}

const none: Used = { feedingQuantity: 0, auxiliaryQuantity: 0 }
const keyOf = ({ materialNo, batchNo }: FoundBatch) => `${materialNo}/${batchNo}`

/**
 * What a task was fed for a report that the service then refused, by batch. It is not fed once more, even when the user has looked at
 * another step meanwhile.
 */
const fedAhead = new WeakMap<ReportWork, Map<string, Used>>()

/** A batch that a report uses up: scanned with the report, and fed when that is sent. */
export function useFeedBatch(work: ReportWork, basis: () => ClassBasis | null, lines: () => ClassLine[]) {
  const { feeding } = work
  const ahead = fedAhead.get(work) ?? new Map<string, Used>()
  fedAhead.set(work, ahead)

  const batch = shallowRef<FoundBatch>()
  const isAll = ref(false)
  const used = computed(() => (batch.value ? usedOf(batch.value, lines(), isAll.value, basis()!.placesOf) : none))

  const way = () => (feeding.data?.orderFlag !== '1' && offeredModes(basis()!.system, feeding.data)[0]) || feedingModes[0]
  const planned = () => {
    const { mode, list } = way()
    return mode === 'recordInputMaterial' ? [] : (feeding.data?.[list] ?? [])
  }

  const scanned = useReply<FoundBatch | null, string>(
    async qrCode => {
      const { productionOrderCode: code, orderCode } = work.task.data!
      const itemCodeList = planned().map(({ productCode }) => productCode)
      const asked = { qrCode, code, orderCode, itemCodeList, feedReportControl: '1' } as const
      return (await noticeLost(() => feedingService.scanIm(asked), clear)).data
    },
    null,
    found => {
      const { feedingQuantity, auxiliaryQuantity } = ahead.get(keyOf(found)) ?? none
      batch.value = {
        ...found,
        availableQuantity: addNum(found.availableQuantity, feedingQuantity),
        auxiliaryStockQuantity: addNum(found.auxiliaryStockQuantity, auxiliaryQuantity),
      }
    },
  )
  function clear() {
    batch.value = undefined
    isAll.value = false
  }

  const fedSoFar = (key: string) =>
    sumOf(
      fedBatches(feeding.data).filter(fed => keyOf({ materialNo: fed.productCode, batchNo: numberOf(fed) }) === key),
      ({ feedingQuantity }) => feedingQuantity,
    )
  /** Some of it may have been given back meanwhile. */
  function lookAgain() {
    if (feeding.state !== 'answered') return
    for (const [key, { feedingQuantity, auxiliaryQuantity }] of ahead) {
      const left = Math.min(feedingQuantity, fedSoFar(key))
      const share = decimal(auxiliaryQuantity).times(left).div(feedingQuantity)
      ahead.set(key, { feedingQuantity: left, auxiliaryQuantity: reserveDecimal(share, 6) })
    }
  }

  /** Feeds what the report uses up, as far as that has not happened yet. False: the user does not want to go on. */
  async function book(): Promise<boolean> {
    const found = batch.value
    if (!found) return true
    const before = ahead.get(keyOf(found)) ?? none
    const more = (name: keyof Used) => decimal(used.value[name]).minus(before[name]).toNumber()
    const quantity = more('feedingQuantity')
    // Stock is rounded: what is left of it may seem to be another share by a hair.
    if (quantity <= 0 || (!isAll.value && more('auxiliaryQuantity') <= 0)) return true
    const line = planned().find(({ productCode }) => productCode === found.materialNo)
    const { factoryCode, type, ingredientsBatch, orderLine } = found
    const entry = {
      ...feedingEntry({ batch: batchOf(found), line, quantity }, way(), work.task.data!),
      factoryCode,
      type,
      ingredientsBatch,
      orderLine,
      auxiliaryQuantity: more('auxiliaryQuantity'),
    }
    const known = fedSoFar(keyOf(found))
    const isBooked = await work.book(async () => {
      await sendAndLook(
        () => feedingService.feedingMaterial(entry),
        async () => (await feeding.again()) && fedSoFar(keyOf(found)) > known,
      )
      return true
    })
    if (isBooked) ahead.set(keyOf(found), used.value)
    return !!isBooked
  }

  return {
    batch,
    isAll,
    used,
    scanned,
    clear,
    lookAgain,
    book,
    /** The report has been taken. */
    forget: () => ahead.clear(),
  }
}

export type FeedBatch = ReturnType<typeof useFeedBatch>
