import { getCurrentScope } from 'vue'
import type { FedBatch, FeedingLine } from '@/api/production'
import { useSheet } from '@/components/useSheet'
import { scanCode, usePdaScan } from '@/kit/device'
import { keepWork } from '@/kit/keptWork'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, type Reply } from '@/kit/reply'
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

/** What is entered of a batch, or of one that goes back. */
export interface Amount {
  quantity: number | string
  auxiliaryQuantity: number | string
}

/** What else goes with each batch, and what that depends on. */
interface More {
  told: () => object
  basis: Reply<unknown>
}

/** Whether nothing speaks against it. The user is told what does. */
function isFine(fault: string | false | undefined): boolean {
  if (fault) refuse(fault)
  return !fault
}

/** A task gets its material batch by batch, and gives back what it does not need. */
export function useFeeding(work: StepsWork, edition: FeedingEdition, more?: More) {
  const task = work.task.data!
  const { query, forget, shown } = usePage(taskSteps)
  const scope = getCurrentScope()!
  const feedingLines = useFeedingLines(work, edition)
  const { basis, places, placesOf, waiting, takesAll, way, lines, isPlanned, isCollected, fed, feedable } = feedingLines
  const { change, known } = keepWork(work.feeding)

  const entering = useSheet<Proposal>()
  const returning = useSheet<{ batch: FedBatch; line?: FeedingLine }>()

  /** Where they do not come, a quantity may have all decimals. What is collected was entered with those known by then, and stays so. */
  const untilPlaced = async () => waiting.value.length > 0 || untilAnswered(places)
  async function isReady() {
    if (more) await untilAnswered(more.basis)
    await untilPlaced()
    return (await untilAnswered(basis)) && known()
  }
  function mayScan(): boolean {
    const state = { setting: basis.data.setting, isFed: fed.value.length > 0 }
    return isFine(way.value ? firstFailure(edition.scanRules ?? [], state) : '该工序无需投料')
  }
  async function find(code: string): Promise<ScannedBatch[] | undefined> {
    if (!(await isReady()) || !mayScan()) return undefined
    const qrCode = edition.read ? edition.read(code) : code
    if (!qrCode) return void refuse('未找到物料，请确认批次码！')
    const itemCodeList = isPlanned.value ? lines.value.map(({ productCode }) => productCode) : []
    const { productionOrderCode, orderCode } = task
    const found = await edition.find({ qrCode, code: productionOrderCode, orderCode, itemCodeList })
    // The batch with which the task was found is looked up until that has worked, and then no more.
    if (code === query.batch) void forget('batch')
    return found.map(batchOf)
  }
  function propose(found: ScannedBatch[]): boolean {
    const proposal = proposeFeeding(found, feedable(), edition.batchRules)
    if (typeof proposal === 'string') refuse(proposal)
    else entering.open(proposal)
    return typeof proposal !== 'string'
  }
  const { take, isLooking } = useScanQueue(find, propose, () => entering.show || returning.show)

  function feed(amount: Amount): boolean | Promise<boolean> {
    const { batch } = entering.subject!
    const entered = { ...feedingOf([batch], feedable()), ...amount, batch, isCollected: isCollected.value }
    if (!isFine(firstFailure(edition.entryRules, entered))) return false
    const entry = { ...feedingEntry(entered, way.value!, task), ...edition.alsoFed?.(entered) }
    if (isCollected.value) return !!waiting.value.push({ ...entry, id: '', subFeedingQuantity: Number(amount.auxiliaryQuantity) })
    const told = { ...entry, ...more?.told() }
    return change(async () => {
      await edition.feed(told)
      toast('投料成功')
    })
  }

  const askToDelete = () => askUser('确定要删除此数据？')
  async function remove(batch: FedBatch, line?: FeedingLine) {
    if (batch.id) returning.open({ batch, line })
    else if (await askToDelete()) waiting.value = waiting.value.filter(other => other !== batch)
  }
  async function giveBack({ quantity }: Pick<Amount, 'quantity'>): Promise<boolean> {
    const { batch, line } = returning.subject!
    // Only a part of it has to be rounded.
    if (edition.returnRules) await untilPlaced()
    const fault = firstFailure(edition.returnRules ?? [], { batch, quantity, places: placesOf(batch.unit) })
    if (!isFine(fault) || !(await askToDelete())) return false
    const whole = { ...batch, quantity: batch.feedingQuantity, auxiliaryQuantity: batch.subFeedingQuantity }
    const auxiliaryQuantity = batch.subUnit ? auxiliaryOf(whole, quantity, placesOf) : null
    const returned = { batch, line, quantity, auxiliaryQuantity }
    return change(async () => {
      await edition.giveBack({ ...returnEntry(returned, way.value!, task), ...edition.alsoReturned?.(returned) })
      toast('删除成功')
    })
  }

  /** Nothing that was scanned is left behind. */
  const isAllFed = () =>
    isFine(isLooking() && '正在查询刚才扫描的批次，请稍候') && isFine(waiting.value.length > 0 && '有未投料数据，请先确认')
  work.holdStep(isAllFed)
  const { run: end, busy: ends } = useSubmit(
    async (type: 'confirm' | 'exit') => {
      if (!isAllFed()) return
      // After an answer that was lost, the user has to see first what the task got.
      const isKnown = known()
      if (!(await settled(() => lines.value)) || !(await isKnown)) return
      if (type === 'exit' && takesAll.value) return work.leave()
      const question = `当前投料未完成，是否${type === 'exit' ? '退出' : '开始'}！`
      if (isIncomplete(lines.value) && !(await askUser(question))) return
      await work.confirmFeeding(lines.value, type)
    },
    [basis, work.feeding],
  )

  usePdaScan(take, undefined, () => ends.value)
  if (query.batch) void take(query.batch)

  return {
    ...feedingLines,
    work,
    edition,
    change,
    known,
    entering,
    returning,
    take,
    async scan() {
      // The user may have turned to another step or page meanwhile.
      if (!(await isReady()) || !scope.active || !shown.value || !mayScan()) return
      const code = await scanCode()
      if (code !== undefined) void take(code)
    },
    feed,
    /** Collected batches with one call. What else goes with them is what stands there by then. */
    feedTogether: (batches: FedBatch[]) => edition.feedTogether!(batches.map(batch => ({ ...batch, ...more?.told() }))),
    remove,
    giveBack,
    end,
    ends,
  }
}

export type FeedingInHand = ReturnType<typeof useFeeding>
