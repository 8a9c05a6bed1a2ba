import { onScopeDispose, ref, shallowRef } from 'vue'
import type { FeedingLine, ProductionTask } from '@/api/production'
import { useBooking } from '@/kit/booking'
import { duringLoading } from '@/kit/notices/loading'
import { mayBeginAnew, mayLose } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { asTexts } from '../common/asTexts'
import { feedingName } from '../feeding/fed'
import { wholeFeeding } from '../feeding/wholeFeeding'
import { taskSteps } from '../links'
import type { FeedingDetail, FeedingMode, ProcessSetting, ProcessSystem } from '../records'
import { production } from '../service'
import type { StepsEdition } from './edition'
import { stepsService } from './service'
import type { Step } from './steps'

/**
 * A step's own answer to whether the user may turn away from it. Where something would be lost, it asks him by `mayGo`, whose words
 * depend on whether he is about to go to another step or to begin this one anew.
 */
type Guard = (mayGo: (isUnsaved: () => boolean) => Promise<boolean>) => boolean | Promise<boolean>

/** A task in work: what its steps share, and the ways from one to the next. */
export function useStepsWork(edition: StepsEdition) {
  const { query, goBack, onPullDown } = usePage(taskSteps)
  const step = ref<Step>('feeding')
  /** Each time a step is shown, it begins afresh. */
  const round = ref(0)
  function show(next: Step) {
    step.value = next
    round.value += 1
  }

  const task = useReply<ProductionTask | null>(async () => {
    const { data } = await production.getTask(edition.asked(query.code))
    return data && asTexts(data, ['productionType'])
  }, null)
  void task.ask()

  /** How its process is worked with. */
  async function askSystem(): Promise<ProcessSystem> {
    const { processCode, productionOrderCode } = task.data!
    return asTexts((await stepsService.getProcessSystem({ processCode, productionOrderCode })).data ?? {})
  }
  async function askSetting(): Promise<ProcessSetting> {
    if (edition.industry() === 'other') return {}
    return asTexts((await stepsService.getProcessSetting({ isRecord: '0', processCode: task.data!.processCode })).data ?? {})
  }
  const setting = useReply<ProcessSetting>(askSetting, {})

  /**
   * Whoever asks how a task is fed locks it: the service lets nobody else feed it until it is released, or its feeding is confirmed.
   * True from the question on, not only from its answer.
   */
  let isHeld = false
  /** The last request that locked the task, and the last that released it: on a slow network neither may overtake the other. */
  let holding: Promise<unknown> = Promise.resolve()
  let releasing = holding
  async function askFeeding() {
    const found = await wholeFeeding(async page => (await stepsService.getFeeding(edition.feedingAsked(task.data!, page))).data)
    const detail = found && asTexts(found, ['orderFlag', 'readyFlag', 'inputMaterialControl', 'inputMaterialType'])
    return detail && { ...detail, inputMaterialTypeName: feedingName(detail) }
  }
  const feeding = useReply<FeedingDetail | null>(() => {
    isHeld = true
    const detail = duringLoading(releasing).then(askFeeding)
    holding = detail.catch(() => {})
    return detail
  }, null)
  // It may be left before its feeding is known.
  const held = () => ({ ...feeding.data, productionOrderCode: task.data!.productionOrderCode })
  const released = () => ({ ...held(), type: null })
  /** The user goes on meanwhile. */
  function releaseAside() {
    if (!isHeld) return
    isHeld = false
    releasing = holding.then(() => stepsService.releaseQuietly(released())).catch(ignoreRefusal)
  }
  // Whichever way he leaves.
  onScopeDispose(releaseAside)

  const book = useBooking()
  const reporting = `${query.code} 报工`
  const isBusy = usePageBusy()
  let mayLeave: Guard = () => true
  // Colleagues may have fed or reported the task meanwhile.
  onPullDown(async () => {
    if (!task.data) await task.again()
    else if (!isBusy() && (await mayLeave(mayBeginAnew))) show(step.value)
  })

  return {
    edition,
    query,
    step,
    round,
    task,
    /** For the steps that depend on it as it is now. */
    askSystem,
    askSetting,
    setting,
    feeding,
    /** The way of feeding that the user has chosen. What a report uses up is fed in the same one. */
    chosenFeeding: ref<FeedingMode>(),
    /** Where the buttons of a step stand. */
    foot: shallowRef<HTMLElement | null>(null),
    show,
    releaseAside,
    /** Sends a report. After one whose answer was lost, also on an earlier visit to the step, the user is asked first. */
    book: <Result>(send: () => Promise<Result>) => book(send, reporting),
    /** What became of a report without an answer was looked up. */
    settleReport: () => book.settle(reporting),
    /** What the user has to do first, or to agree to, before he turns away from the step that says so, or has it begin anew. */
    holdStep(guard: Guard) {
      mayLeave = guard
      onScopeDispose(() => {
        if (mayLeave === guard) mayLeave = () => true
      })
    },
    async mayTurn(next: Step) {
      if (!task.data || next === step.value || isBusy() || !(await mayLeave(mayLose))) return false
      if (edition.releasesEarly && next !== 'feeding') releaseAside()
      return true
    },
    /** Leaves the task to others. */
    async leave() {
      await stepsService.release(released())
      isHeld = false
      await goBack()
    },
    /** Feeding is done: the work begins, or is left for later. */
    async confirmFeeding(lines: FeedingLine[], type: 'confirm' | 'exit') {
      await stepsService.confirmFeeding({ ...held(), detailList: lines, type })
      isHeld = false
      if (type === 'confirm') show('producing')
      else await goBack()
    },
  }
}

export type StepsWork = ReturnType<typeof useStepsWork>
