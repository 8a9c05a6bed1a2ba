import { computed, ref, type Ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { confirmReset, useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useProposals } from '@/kit/proposals'
import { usePageBusy } from '@/kit/submit'
import { trackChanges } from '@/kit/trackChanges'
import { parseTime } from '@/utils/dates'
import { deepClone } from '@/utils/tool'
import { updateLines, updateOpenQuantities } from '../common/updateLines'
import { reportRecords, reportResult, type Report } from '../links'
import type { ReportedLine, ReportedMaterial, ReportMode, TaskProduct } from '../records'
import { stepsService } from '../steps/service'
import type { StepsWork } from '../steps/useStepsWork'
import type { ReportBasis } from './reportBasis'
import { reportedMaterials, type ProductGroup, type ReportEntry } from './lines'

/** Names of the tabs in most editions. */
const modeNames: Record<ReportMode, string> = {
  materialStockIn: '投入物料',
  processStockIn: '工序产出',
  workOrderStockIn: '工单产品',
}

/** Tasks that have been reported since their page was opened. */
const reportedTasks = new WeakSet<StepsWork>()

interface ReportOptions<Basis, Line> {
  load: () => Promise<Basis>
  /** Creates the lines of a product. */
  linesOf: (material: TaskProduct, basis: Basis) => Line[]
  /** Names of the tabs, in their order. */
  tabs?: Partial<Record<ReportMode, string>>
  /** Tab selected by default, if the process offers it. */
  firstMode?: ReportMode
  /**
   * Called when the data has loaded. `begins`: whether the form starts anew, so that entries for the last report may no longer
   * apply.
   */
  onLoad?: (basis: Basis, begins: boolean) => unknown
  /** Products of a tab. */
  materialsOf?: (basis: Basis, mode?: ReportMode) => TaskProduct[] | null | undefined
  /** Whether something was entered that applies to all products, such as a batch that the report consumes. */
  isHeadTouched?: () => boolean
  /** Called when the service has accepted a report. */
  onAccepted?: () => unknown
}

/**
 * Form to report a task, product by product. It opens when all data that its figures depend on has loaded, and asks before typed
 * figures are lost.
 */
export function useReport<Basis extends ReportBasis, Line extends ReportedLine & { row_id: string }>(
  work: StepsWork,
  {
    load,
    linesOf,
    tabs: names = modeNames,
    firstMode,
    onLoad,
    materialsOf = ({ materials }, tab) => tab && materials[tab],
    isHeadTouched = () => false,
    onAccepted,
  }: ReportOptions<Basis, Line>,
) {
  const { ask, openPage, onShow } = usePage()
  const isBusy = usePageBusy()
  const mode = ref<ReportMode>()
  const groups = ref([]) as Ref<ProductGroup<Line>[]>
  const { isTouched, markUnchanged } = trackChanges(() => groups.value.map(({ lines }) => lines))
  let isAccepted = false
  const isUnsaved = () => !isAccepted && (isTouched() || isHeadTouched())

  const basis = useProposals<Basis>(load, {
    isTouched: isUnsaved,
    applyProposal(newBasis) {
      onLoad?.(newBasis, true)
      const offeredModes = tabs.value.map(({ value }) => value)
      const next = [mode.value, firstMode].find(value => value && offeredModes.includes(value)) ?? offeredModes[0]
      const displayedGroups = next === mode.value ? groups.value : []
      begin(next)
      for (const [at, group] of groups.value.entries())
        group.lines = updateLines(
          displayedGroups[at]?.lines,
          group.lines,
          ({ productCode, itemType }) => `${productCode}/${itemType}`,
        )
      markUnchanged()
    },
    updateLimits(newBasis) {
      onLoad?.(newBasis, false)
      const displayedProducts = groups.value.map(({ material }) => material)
      updateOpenQuantities(displayedProducts, materialsOf(newBasis, mode.value) ?? [])
    },
    // After a report was sent, the next one starts with a new form.
    registerOnShow: handler => onShow(() => isAccepted || handler()),
  })
  const tabs = computed(() =>
    (Object.keys(names) as ReportMode[])
      .filter(name => basis.data?.system[name] === '1')
      .map(value => ({ value, label: names[value]! })),
  )

  function begin(next?: ReportMode) {
    const currentBasis = basis.data as Basis
    mode.value = next
    groups.value = (materialsOf(currentBasis, next) ?? []).map(material => ({ material, lines: linesOf(material, currentBasis) }))
    markUnchanged()
  }
  /** Whether the lines may be reset. */
  const mayBegin = async () => !isBusy() && (await confirmReset(isTouched))

  /** Copies the entries, so that exactly the checked values are sent. */
  function copyEntries() {
    const products = deepClone(groups.value)
    const entry: ReportEntry<Basis, Line> = {
      task: work.task.data!,
      basis: basis.data as Basis,
      mode: mode.value,
      lines: products.flatMap(({ lines }) => lines),
      ownReporter: ownReporter(),
      isFed: work.edition.isFed(basis.data!.system, work.feeding.data),
    }
    return { products, entry }
  }

  /** Notes that the service has accepted the report, so that another tap does not book it again. */
  function markAccepted() {
    isAccepted = true
    reportedTasks.add(work)
  }

  work.holdStep(mayGo => mayGo(isUnsaved))
  useUnsaved(isUnsaved)

  return {
    basis,
    tabs,
    mode,
    groups,
    copyEntries,
    mayBegin,
    begin,
    async choose(next: ReportMode) {
      if (next !== mode.value && (await mayBegin())) begin(next)
    },
    /** Sends a report, shows its result and restarts the step. */
    async send(
      reportedGroups: ProductGroup[],
      body: object,
      resultFields: Pick<Report, 'isChecked' | 'reporter' | 'workStepId' | 'goesOn'>,
    ) {
      const { productionOrderCode, processCode } = work.task.data!
      const materials = reportedMaterials(reportedGroups)
      if (reportedTasks.has(work) && !isTouched() && !(await mayRepeat(materials))) return
      const reply = await work.book(() => stepsService.commit({ ...body, isChecked: resultFields.isChecked }))
      if (!reply) return
      markAccepted()
      onAccepted?.()
      work.releaseInBackground()
      // The result page may fail to load.
      toast('报工成功', { icon: 'success' })
      const report = { ...resultFields, productionOrderCode, processCode, mode: mode.value, materials, batches: reply.data ?? [] }
      await ask(reportResult, { report: { ...report, reportTime: parseTime(new Date()) }, below: work.query.below })
      work.show('reporting')
    },
    /** Restarts the step, because the entered report was accepted earlier, although its answer was lost. */
    beginNext() {
      markAccepted()
      work.show('reporting')
    },
    /** `kind`: "check" shows the batches sent to full inspections. */
    showRecords(kind?: 'check') {
      const { productionOrderCode: code, processCode, processName } = work.task.data!
      void openPage(reportRecords, { code, processCode, processName, kind })
    },
  }
}

/**
 * Asks before another report with the proposed quantities is sent. The button to send is where "继续报工" was, so a double tap
 * would book it.
 */
const mayRepeat = (materials: ReportedMaterial[]) =>
  askUser(`未修改数量，确定再报工${materials.flatMap(({ num1 }) => num1 || []).join('、')}吗？`)

/** A report without further reporters belongs to the signed-in user. */
function ownReporter() {
  const { userAccount, userName } = currentUser()
  return { repWorkAccount: userAccount ?? '', repWorkName: userName ?? '' }
}
