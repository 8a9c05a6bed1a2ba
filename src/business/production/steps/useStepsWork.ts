import { onScopeDispose, ref, shallowRef } from 'vue'
import type { FeedingLine, ProductionTask } from '@/api/production'
import { useBooking } from '@/kit/booking'
import { trackCall } from '@/kit/notices/loading'
import { confirmReset, confirmLoss } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { numbersToStrings } from '../common/numbersToStrings'
import { feedingName } from '../feeding/fed'
import { loadAllBatches } from '../feeding/wholeFeeding'
import { taskSteps } from '../links'
import type { FeedingDetail, FeedingMode, ProcessSetting, ProcessSystem } from '../records'
import { production } from '../service'
import type { StepsEdition } from './edition'
import { stepsService } from './service'
import type { Step } from './steps'

/**
 * Decides whether the user may leave or restart the current step. If input would be lost, the step asks with `mayGo`, whose
 * question fits what the user is about to do.
 */
type Guard = (mayGo: (isUnsaved: () => boolean) => Promise<boolean>) => boolean | Promise<boolean>

/** State shared by the steps of a task, and the navigation between them. */
export function useStepsWork(edition: StepsEdition) {
  const { query, goBack, onPullDown } = usePage(taskSteps)
  const step = ref<Step>('feeding')
  /** Incremented each time a step is shown, so that it is mounted anew. */
  const round = ref(0)
  function show(next: Step) {
    step.value = next
    round.value += 1
  }

  const task = useReply<ProductionTask | null>(async () => {
    const { data } = await production.getTask(edition.taskQuery(query.code))
    return data && numbersToStrings(data, ['productionType'])
  }, null)
  void task.ask()

  /** Loads the settings of the process. */
  async function loadSystem(): Promise<ProcessSystem> {
    const { processCode, productionOrderCode } = task.data!
    return numbersToStrings((await stepsService.getProcessSystem({ processCode, productionOrderCode })).data ?? {})
  }
  async function loadSetting(): Promise<ProcessSetting> {
    if (edition.industry() === 'other') return {}
    return numbersToStrings(
      (await stepsService.getProcessSetting({ isRecord: '0', processCode: task.data!.processCode })).data ?? {},
    )
  }
  const setting = useReply<ProcessSetting>(loadSetting, {})

  /**
   * Whether this user has locked the task. Loading the fed material locks it on the service: nobody else can feed it until it is
   * released, or its feeding is confirmed. True from the request on, not only from the answer.
   */
  let isLocked = false
  /**
   * Last requests that locked and released the task. They wait for each other, so that none overtakes another on a slow network.
   */
  let lastLock: Promise<unknown> = Promise.resolve()
  let lastRelease = lastLock
  async function loadFeeding() {
    const reply = await loadAllBatches(async page => (await stepsService.getFeeding(edition.feedingQuery(task.data!, page))).data)
    const detail = reply && numbersToStrings(reply, ['orderFlag', 'readyFlag', 'inputMaterialControl', 'inputMaterialType'])
    return detail && { ...detail, inputMaterialTypeName: feedingName(detail) }
  }
  const feeding = useReply<FeedingDetail | null>(() => {
    isLocked = true
    const detail = trackCall(lastRelease).then(loadFeeding)
    lastLock = detail.catch(() => {})
    return detail
  }, null)
  // The task may be left before the fed material has loaded, so its number is added.
  const feedingBody = () => ({ ...feeding.data, productionOrderCode: task.data!.productionOrderCode })
  const releaseBody = () => ({ ...feedingBody(), type: null })
  /** Releases the task in the background. */
  function releaseInBackground() {
    if (!isLocked) return
    isLocked = false
    lastRelease = lastLock.then(() => stepsService.releaseQuietly(releaseBody())).catch(ignoreReportedError)
  }
  // Releases the task however the user leaves the page.
  onScopeDispose(releaseInBackground)

  const book = useBooking()
  const reportSubject = `${query.code} 报工`
  const isBusy = usePageBusy()
  let mayLeave: Guard = () => true
  // Others may have fed or reported the task in the meantime.
  onPullDown(async () => {
    if (!task.data) await task.reload()
    else if (!isBusy() && (await mayLeave(confirmReset))) show(step.value)
  })

  return {
    edition,
    query,
    step,
    round,
    task,
    /** Steps load the settings themselves, to work with the current ones. */
    loadSystem,
    loadSetting,
    setting,
    feeding,
    /** Way of feeding selected by the user. Material that a report consumes is fed in the same way. */
    selectedFeeding: ref<FeedingMode>(),
    /** Element that holds the buttons of a step. */
    foot: shallowRef<HTMLElement | null>(null),
    show,
    releaseInBackground,
    /**
     * Sends a report. If the answer to an earlier one was lost, even on an earlier visit to the step, the user is asked first.
     */
    book: <Result>(send: () => Promise<Result>) => book(send, reportSubject),
    /** Called when the outcome of a report without an answer is known. */
    settleReport: () => book.settle(reportSubject),
    /** Sets the guard that runs before the user leaves or restarts the step. */
    holdStep(guard: Guard) {
      mayLeave = guard
      onScopeDispose(() => {
        if (mayLeave === guard) mayLeave = () => true
      })
    },
    async canSwitchTo(next: Step) {
      if (!task.data || next === step.value || isBusy() || !(await mayLeave(confirmLoss))) return false
      if (edition.releasesEarly && next !== 'feeding') releaseInBackground()
      return true
    },
    /** Releases the task and goes back. */
    async leave() {
      await stepsService.release(releaseBody())
      isLocked = false
      await goBack()
    },
    /** Confirms the feeding, then starts the work or leaves it for later. */
    async confirmFeeding(lines: FeedingLine[], type: 'confirm' | 'exit') {
      await stepsService.confirmFeeding({ ...feedingBody(), detailList: lines, type })
      isLocked = false
      if (type === 'confirm') show('producing')
      else await goBack()
    },
  }
}

export type StepsWork = ReturnType<typeof useStepsWork>
