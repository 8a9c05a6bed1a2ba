import { computed, ref, type Ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { mayBeginAnew, useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useProposals } from '@/kit/proposals'
import { usePageBusy } from '@/kit/submit'
import { touchOf } from '@/kit/touched'
import { parseTime } from '@/utils/dates'
import { deepClone } from '@/utils/tool'
import { inTheirLines, renewOpen } from '../common/proposed'
import { reportRecords, reportResult, type Report } from '../links'
import type { ReportedLine, ReportedMaterial, ReportMode, TaskProduct } from '../records'
import { stepsService } from '../steps/service'
import type { StepsWork } from '../steps/useStepsWork'
import type { ReportBasis } from './reportBasis'
import { reportedMaterials, type ProductGroup, type ReportEntry } from './lines'

/** What can be reported, by the names that most editions give it. */
const modeNames: Record<ReportMode, string> = {
  materialStockIn: '投入物料',
  processStockIn: '工序产出',
  workOrderStockIn: '工单产品',
}

/** Tasks that were reported since they were opened. */
const reported = new WeakSet<StepsWork>()

interface Entered<Basis, Line> {
  load: () => Promise<Basis>
  /** What can be entered of a product. */
  linesOf: (material: TaskProduct, basis: Basis) => Line[]
  /** In their order. */
  tabs?: Partial<Record<ReportMode, string>>
  /** The tab that shows first, if the process offers it. */
  firstMode?: ReportMode
  /** It has come. `begins`: what was said of the last report, or before the phone slept, may not hold any more. */
  taken?: (basis: Basis, begins: boolean) => unknown
  /** What is reported: the products of a tab. */
  materialsOf?: (basis: Basis, mode?: ReportMode) => TaskProduct[] | null | undefined
  /** Whether something was entered that holds for all products, such as a batch that they use up. */
  isHeadTouched?: () => boolean
  /** A report has been taken. */
  sent?: () => unknown
}

/**
 * What somebody enters who reports a task, product by product. The form begins when all has come that its figures depend on. It asks
 * before typed figures are lost, whichever way the user turns.
 */
export function useReport<Basis extends ReportBasis, Line extends ReportedLine & { row_id: string }>(
  work: StepsWork,
  {
    load,
    linesOf,
    tabs: names = modeNames,
    firstMode,
    taken,
    materialsOf = ({ materials }, tab) => tab && materials[tab],
    isHeadTouched = () => false,
    sent,
  }: Entered<Basis, Line>,
) {
  const { ask, openPage, onShow } = usePage()
  const isBusy = usePageBusy()
  const mode = ref<ReportMode>()
  const groups = ref([]) as Ref<ProductGroup<Line>[]>
  const { isTouched, rest } = touchOf(() => groups.value.map(({ lines }) => lines))
  let isSent = false
  const isUnsaved = () => !isSent && (isTouched() || isHeadTouched())

  const basis = useProposals<Basis>(load, {
    isTouched: isUnsaved,
    begin(found) {
      taken?.(found, true)
      const offered = tabs.value.map(({ value }) => value)
      const next = [mode.value, firstMode].find(value => value && offered.includes(value)) ?? offered[0]
      const shown = next === mode.value ? groups.value : []
      begin(next)
      for (const [at, group] of groups.value.entries())
        group.lines = inTheirLines(shown[at]?.lines, group.lines, ({ productCode, itemType }) => `${productCode}/${itemType}`)
      rest()
    },
    limit(found) {
      taken?.(found, false)
      const shown = groups.value.map(({ material }) => material)
      renewOpen(shown, materialsOf(found, mode.value) ?? [])
    },
    // The next report begins afresh.
    whenShown: handler => onShow(() => isSent || handler()),
  })
  const tabs = computed(() =>
    (Object.keys(names) as ReportMode[])
      .filter(name => basis.data?.system[name] === '1')
      .map(value => ({ value, label: names[value]! })),
  )

  function begin(next?: ReportMode) {
    const found = basis.data as Basis
    mode.value = next
    groups.value = (materialsOf(found, next) ?? []).map(material => ({ material, lines: linesOf(material, found) }))
    rest()
  }
  /** Whether the lines may begin anew. */
  const mayBegin = async () => !isBusy() && (await mayBeginAnew(isTouched))

  /** As it is now: what was checked is also sent. */
  function entered() {
    const products = deepClone(groups.value)
    const entry: ReportEntry<Basis, Line> = {
      task: work.task.data!,
      basis: basis.data as Basis,
      mode: mode.value,
      lines: products.flatMap(({ lines }) => lines),
      own: ownReport(),
      isFed: work.edition.isFed(basis.data!.system, work.feeding.data),
    }
    return { products, entry }
  }

  /** The report has been taken: another tap would book it once more. */
  function noteSent() {
    isSent = true
    reported.add(work)
  }

  work.holdStep(mayGo => mayGo(isUnsaved))
  useUnsaved(isUnsaved)

  return {
    basis,
    tabs,
    mode,
    groups,
    entered,
    mayBegin,
    begin,
    async choose(next: ReportMode) {
      if (next !== mode.value && (await mayBegin())) begin(next)
    },
    /** Sends a report and shows what came of it. Then the step begins anew. */
    async send(made: ProductGroup[], body: object, told: Pick<Report, 'isChecked' | 'reporter' | 'workStepId' | 'goesOn'>) {
      const { productionOrderCode, processCode } = work.task.data!
      const materials = reportedMaterials(made)
      if (reported.has(work) && !isTouched() && !(await mayRepeat(materials))) return
      const reply = await work.book(() => stepsService.commit({ ...body, isChecked: told.isChecked }))
      if (!reply) return
      noteSent()
      sent?.()
      work.releaseAside()
      // The page that shows it may not come.
      toast('报工成功', { icon: 'success' })
      const report = { ...told, productionOrderCode, processCode, mode: mode.value, materials, batches: reply.data ?? [] }
      await ask(reportResult, { report: { ...report, reportTime: parseTime(new Date()) }, below: work.query.below })
      work.show('reporting')
    },
    /** What stands here was taken earlier, though the answer was lost. */
    beginNext() {
      noteSent()
      work.show('reporting')
    },
    /** `kind`: "check" for what was sent to full inspections. */
    showRecords(kind?: 'check') {
      const { productionOrderCode: code, processCode, processName } = work.task.data!
      void openPage(reportRecords, { code, processCode, processName, kind })
    },
  }
}

/** After a report, the button for the next one lies where "继续报工" was: a tap too many would book what is only proposed. */
const mayRepeat = (materials: ReportedMaterial[]) =>
  askUser(`未修改数量，确定再报工${materials.flatMap(({ num1 }) => num1 || []).join('、')}吗？`)

/** A single report is always made by whoever has signed in. */
function ownReport() {
  const { userAccount, userName } = currentUser()
  return { repWorkAccount: userAccount ?? '', repWorkName: userName ?? '' }
}
