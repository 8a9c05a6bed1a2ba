import { computed, watch } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { useSheet } from '@/components/useSheet'
import { useBooking } from '@/kit/booking'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { hideToast, showError } from '@/kit/notices/toast'
import { confirmReset, useUnsaved } from '@/kit/pages/unsaved'
import { ignoreReportedError } from '@/kit/reportedError'
import { updateUntilEdited, useProposals } from '@/kit/proposals'
import { waitOrRetry, useReply, type Reply } from '@/kit/reply'
import { usePageBusy, useSubmit } from '@/kit/submit'
import { trackChanges } from '@/kit/trackChanges'
import { isAlike } from '@/kit/mergeForm'
import { firstFailure } from '@/utils/rules'
import { deepClone, isNull } from '@/utils/tool'
import { isSet } from '../../common/formulas'
import { updateOpenQuantities } from '../../common/updateLines'
import { processOf } from '../feeding/materials'
import type { TaskWork } from '../task/useTaskWork'
import { loadReport, type TaskReportBasis } from './taskReportBasis'
import { commitItems, reportBody, type ReportHead, type TaskReport } from './body'
import type { ReportEdition } from './edition'
import { cavitiesOf, countingRules, type ReportLine } from './lines'
import { savedParts } from './records'
import { productOf } from './rules'
import type { Shortage } from './shortage'
import { loadChoices } from './sharedFields'
import { totalOf } from './totals'
import { useReportGroups } from './useReportGroups'

/** Form to report a task. It opens when all data that its figures depend on has loaded. */
export function useTaskReport<Own extends object>(work: TaskWork, edition: ReportEdition<Own>) {
  const { service } = work
  const taskQuery = { productionOrderCode: work.basis.data!.task.productionOrderCode }

  let isAccepted = false
  const followShift = () => updateUntilEdited<Pick<ReportHead, 'date' | 'shift'>>(() => basis.data!.head)
  let propose = followShift()
  const basis: Reply<TaskReportBasis<Own> | null> = useProposals<TaskReportBasis<Own>>(() => loadReport(work, edition), {
    isTouched: () => isTouched() || headTouch.isTouched(),
    applyProposal({ head: { date, shift } }) {
      propose = followShift()
      propose({ date, shift })
      headTouch.markUnchanged()
      begin()
    },
    updateLimits(newBasis, { materials, head, ownFields }) {
      const { date, shift } = newBasis.head
      updateOpenQuantities(materials, newBasis.materials)
      Object.assign(newBasis, { materials, head, ownFields })
      headTouch.fillSilently(() => propose({ date, shift }))
      takeCavities(newBasis.modeCavity)
    },
    registerOnShow: handler => work.onTab('report', () => isAccepted || handler()),
  })
  /** Tracks changes in the head of the report. */
  const headTouch = trackChanges(() => [basis.data?.head, basis.data?.ownFields])
  const { groups, isTouched, begin, takeCavities, applyDraft, remove } = useReportGroups(basis)

  const cavities = useReply(
    async () => {
      const [task, device] = await Promise.all([service.getTask(taskQuery), service.getTaskDevice(taskQuery)])
      return cavitiesOf(task.data, device.data)
    },
    0,
    takeCavities,
  )
  watch(work.mouldChanges, async () => (await waitOrRetry(basis)) && cavities.ask())

  const isBusy = usePageBusy()
  const allowsOneReporter = () => basis.data!.settings.repUserSingleSelect === '1' && !basis.data!.head.isForEach
  /** Changes the head in a way that resets the lines. */
  async function changeHead(change: Partial<Pick<ReportHead, 'isChecked' | 'isForEach'>>) {
    const { head } = basis.data!
    if (isAlike({ ...head, ...change }, head) || isBusy() || !(await confirmReset(isTouched))) return
    Object.assign(head, change)
    if (allowsOneReporter()) head.reporters = head.reporters.slice(0, 1)
    begin()
  }

  /** Whether the task was fed, or needs no material. True if unknown, since the service checks it too. */
  async function isFed() {
    const { task, switches } = basis.data!
    if (switches.noFeeding !== '0') return true
    const fedQuantity = (await service.getTask(taskQuery).catch(ignoreReportedError))?.data?.feedingNum
    if (isNull(fedQuantity) || isSet(fedQuantity)) return true
    return !(await loadChoices(() => service.getRouteOpMaterial(processOf(task)))).data.length
  }
  /** Copies the entries, so that exactly the checked values are sent. */
  async function copyReport(): Promise<TaskReport<Own>> {
    const { head, ownFields } = basis.data!
    const report = deepClone({ head, ownFields, groups: groups.value })
    return { ...report, basis: basis.data!, isFed: await isFed(), pickTaskNo: work.pickTaskNo }
  }

  const shortage = useSheet<Shortage>()
  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await waitForLookups(() => groups.value))) return
    const report = await copyReport()
    const fault = firstFailure(edition.rules, report)
    if (fault) {
      const product = productOf(fault, report)
      if (product) void showLine(product)
      return showError(fault, { duration: 2500 })
    }
    const { noFeeding, overReport } = report.basis.switches
    if (noFeeding !== '1' && overReport !== '0') await service.checkCommit(commitItems(report))

    const send = report.head.isForEach ? service.submitReportBatch : service.submitReport
    const body = reportBody(report, { report: edition.extraReportFields(report), lines: edition.extraLineFields(report) })
    const reply = await book(() => send(body), `${taskQuery.productionOrderCode} 报工`)
    if (!reply) return
    if (reply.code !== 200) {
      const missing = edition.shortageIn(reply)
      return missing ? shortage.open(missing) : showError(reply.msg || '操作失败', { duration: 2500 })
    }
    isAccepted = true
    hideToast()
    work.reportResult.value = savedParts(reply.data)
  }, [basis, cavities])

  useUnsaved(() => !isAccepted && isTouched())

  return {
    basis,
    groups,
    rules: computed(() => countingRules(basis.data!.switches, basis.data!.head.isChecked)),
    total: computed(() => totalOf(groups.value, 'mainQuantity')),
    /** Whether the report can have only one reporter. */
    hasOneReporter: computed(allowsOneReporter),
    /**
     * Cavities of the mounted mould. They are reloaded after a mould change, because typed figures depend on them. The form is
     * blocked until then.
     */
    cavities,
    isBlocked: computed(() => cavities.state === 'asked' || cavities.state === 'failed'),
    changeHead,
    applyDraft,
    remove,
    hasFixedStorage: (line: ReportLine) => edition.hasFixedStorage(line, basis.data!),
    shortage,
    submit,
    busy,
  }
}

/** A report as the components shared by all editions see it. */
export type ReportState = ReturnType<typeof useTaskReport<object>>
