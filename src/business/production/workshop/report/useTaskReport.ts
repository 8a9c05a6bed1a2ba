import { computed, watch } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { useSheet } from '@/components/useSheet'
import { useBooking } from '@/kit/booking'
import { settled } from '@/kit/notices/settled'
import { endToast, refuse } from '@/kit/notices/toast'
import { mayBeginAnew, useUnsaved } from '@/kit/pages/unsaved'
import { ignoreRefusal } from '@/kit/refused'
import { untilChosen, useProposals } from '@/kit/proposals'
import { untilAnswered, useReply, type Reply } from '@/kit/reply'
import { usePageBusy, useSubmit } from '@/kit/submit'
import { touchOf } from '@/kit/touched'
import { isAlike } from '@/kit/typed'
import { firstFailure } from '@/utils/rules'
import { deepClone, isNull } from '@/utils/tool'
import { isSet } from '../../common/formulas'
import { renewOpen } from '../../common/proposed'
import { processOf } from '../feeding/materials'
import type { TaskWork } from '../task/useTaskWork'
import { loadReport, type TaskReportBasis } from './taskReportBasis'
import { commitItems, reportBody, type ReportHead, type TaskReport } from './body'
import type { ReportEdition } from './edition'
import { cavitiesOf, countingRules, type ReportLine } from './lines'
import { savedParts } from './records'
import { productOf } from './rules'
import type { Shortage } from './shortage'
import { choicesFrom } from './told'
import { totalOf } from './totals'
import { useReportGroups } from './useReportGroups'

/** What somebody enters who reports a task, and how it is sent. The form begins when all has come that its figures depend on. */
export function useTaskReport<Own extends object>(work: TaskWork, edition: ReportEdition<Own>) {
  const { service } = work
  const asked = { productionOrderCode: work.basis.data!.task.productionOrderCode }

  let isSent = false
  const present = () => untilChosen<Pick<ReportHead, 'date' | 'shift'>>(() => basis.data!.head)
  let propose = present()
  const basis: Reply<TaskReportBasis<Own> | null> = useProposals<TaskReportBasis<Own>>(() => loadReport(work, edition), {
    isTouched: () => isTouched() || told.isTouched(),
    begin({ head: { date, shift } }) {
      propose = present()
      propose({ date, shift })
      told.rest()
      begin()
    },
    limit(now, { materials, head, own }) {
      const { date, shift } = now.head
      renewOpen(materials, now.materials)
      Object.assign(now, { materials, head, own })
      told.fill(() => propose({ date, shift }))
      takeCavities(now.modeCavity)
    },
    whenShown: handler => work.onTab('report', () => isSent || handler()),
  })
  /** Who has made it, when, and the like. */
  const told = touchOf(() => [basis.data?.head, basis.data?.own])
  const { groups, isTouched, begin, takeCavities, take, remove } = useReportGroups(basis)

  const cavities = useReply(
    async () => {
      const [task, device] = await Promise.all([service.getTask(asked), service.getTaskDevice(asked)])
      return cavitiesOf(task.data, device.data)
    },
    0,
    takeCavities,
  )
  watch(work.mouldChanges, async () => (await untilAnswered(basis)) && cavities.ask())

  const isBusy = usePageBusy()
  const mayHaveOne = () => basis.data!.settings.repUserSingleSelect === '1' && !basis.data!.head.isForEach
  /** What changes is asked for in other lines. */
  async function turn(change: Partial<Pick<ReportHead, 'isChecked' | 'isForEach'>>) {
    const { head } = basis.data!
    if (isAlike({ ...head, ...change }, head) || isBusy() || !(await mayBeginAnew(isTouched))) return
    Object.assign(head, change)
    if (mayHaveOne()) head.reporters = head.reporters.slice(0, 1)
    begin()
  }

  /** The task got some material, or needs none. What nobody knows keeps nobody from reporting: the service checks it too. */
  async function isFed() {
    const { task, switches } = basis.data!
    if (switches.noFeeding !== '0') return true
    const fed = (await service.getTask(asked).catch(ignoreRefusal))?.data?.feedingNum
    if (isNull(fed) || isSet(fed)) return true
    return !(await choicesFrom(() => service.getRouteOpMaterial(processOf(task)))).data.length
  }
  /** As it stands there: what is checked is also sent. */
  async function entered(): Promise<TaskReport<Own>> {
    const { head, own } = basis.data!
    const report = deepClone({ head, own, groups: groups.value })
    return { ...report, basis: basis.data!, isFed: await isFed(), pickTaskNo: work.pickTaskNo }
  }

  const shortage = useSheet<Shortage>()
  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await settled(() => groups.value))) return
    const report = await entered()
    const fault = firstFailure(edition.rules, report)
    if (fault) {
      const product = productOf(fault, report)
      if (product) void showLine(product)
      return refuse(fault, { duration: 2500 })
    }
    const { noFeeding, overReport } = report.basis.switches
    if (noFeeding !== '1' && overReport !== '0') await service.checkCommit(commitItems(report))

    const send = report.head.isForEach ? service.submitReportBatch : service.submitReport
    const body = reportBody(report, { report: edition.told(report), lines: edition.toldOfLines(report) })
    const reply = await book(() => send(body), `${asked.productionOrderCode} 报工`)
    if (!reply) return
    if (reply.code !== 200) {
      const missing = edition.shortageIn(reply)
      return missing ? shortage.open(missing) : refuse(reply.msg || '操作失败', { duration: 2500 })
    }
    isSent = true
    endToast()
    work.reported.value = savedParts(reply.data)
  }, [basis, cavities])

  useUnsaved(() => !isSent && isTouched())

  return {
    basis,
    groups,
    rules: computed(() => countingRules(basis.data!.switches, basis.data!.head.isChecked)),
    total: computed(() => totalOf(groups.value, 'mainQuantity')),
    /** Where only one may report, and has to say so himself. */
    hasOneReporter: computed(mayHaveOne),
    /** The figures that are typed depend on the mould that was mounted just now. */
    cavities,
    waits: computed(() => cavities.state === 'asked' || cavities.state === 'failed'),
    turn,
    take,
    remove,
    hasFixedStorage: (line: ReportLine) => edition.hasFixedStorage(line, basis.data!),
    shortage,
    submit,
    busy,
  }
}

/** A report as the components see it that all editions share. */
export type ReportInHand = ReturnType<typeof useTaskReport<object>>
