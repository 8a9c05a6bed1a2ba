import { computed, reactive, watch } from 'vue'
import type { Quantity, WageInfo } from '@/business/workOrders/records'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import { isOn } from '@/business/workOrders/settings'
import { replyIfNeeded, useReply } from '@/kit/reply'
import { trackChanges } from '@/kit/trackChanges'
import { firstFailure } from '@/utils/rules'
import { validatenull } from '@/utils/tool'
import type { RelatedProcess, RelatedWorker } from '../records'
import { arvelinWorkOrders, type RelatedStepQuery } from '../service'
import { relatedRules } from './related'

/**
 * State of the related worker, who works on another step of the product and is also paid for each piece. The first step and its
 * first worker are proposed if there is a price for them. `workshopCode` returns the workshop whose workers are listed.
 */
export function useRelated(product: RelatedStepQuery, report: WorkOrderForm, workshopCode: () => string) {
  const related = reactive({
    process: undefined as RelatedProcess | undefined,
    worker: undefined as RelatedWorker | undefined,
    typedPrice: '' as Quantity,
    /** Whether the user has chosen the step or the worker. */
    isChosen: false,
  })
  const { isTouched, fillSilently } = trackChanges(() => related)
  const { settings, unlessRefused } = report.basics

  const processes = useReply<RelatedProcess[]>(
    () => unlessRefused(arvelinWorkOrders.queryListByItemInfo(product), []),
    [],
    // Nothing is proposed once the user has entered something.
    ([first]) => void (isTouched() || fillSilently(() => applyProcess(first))),
  )
  const workers = useReply<RelatedWorker[]>(
    async () => {
      const workerQuery = { opCode: related.process?.opCode ?? '', workshopCode: workshopCode() }
      // If the service refuses the list, the chosen worker is kept, since that does not mean that they work elsewhere.
      const fallback = related.worker ? [related.worker] : []
      return related.process && unlessRefused(arvelinWorkOrders.queryAccountList(workerQuery), fallback)
    },
    [],
    ([first]) => void (isTouched() || fillSilently(() => applyWorker(first))),
  )
  const prices = useReply<WageInfo>(async () => {
    const { process, worker } = related
    if (!process || !worker) return {}
    // Without a work order, `orderCode` holds the code of the product.
    const { orderCode } = report.form.process
    const priceQuery = { orderCode, processCode: process.opCode, repWorkAccount: worker.account, stationCode: '' }
    return unlessRefused(arvelinWorkOrders.getPrices(priceQuery), {})
  }, {})

  function applyProcess(process?: RelatedProcess) {
    Object.assign(related, { process, typedPrice: '' })
    applyWorker()
    workers.reset()
    if (process) void workers.ask()
  }
  function applyWorker(worker?: RelatedWorker) {
    related.worker = worker
    prices.reset()
    if (worker) void prices.ask()
  }

  void processes.ask()
  watch(workshopCode, () => {
    if (!isTouched()) return fillSilently(() => applyProcess(related.process))
    workers.reset()
    // Loads the workers again to check whether the chosen one also works there.
    if (related.worker) void workers.ask()
  })

  const isTyped = computed(() => isOn(settings.data.bgdjWritable))
  const price = computed(() => (isTyped.value ? related.typedPrice : prices.data.piece))
  /** Step and worker that are reported. A proposal without a price is left out, since most reports have no related worker. */
  const reportedRelation = computed((): Pick<typeof related, 'process' | 'worker'> =>
    related.isChosen || !validatenull(price.value) ? related : { process: undefined, worker: undefined },
  )

  return {
    related,
    reportedRelation,
    processes,
    workers,
    isTyped,
    price,
    isTouched,
    chooseProcess(process?: RelatedProcess) {
      related.isChosen = true
      applyProcess(process)
    },
    chooseWorker(worker?: RelatedWorker) {
      related.isChosen = true
      applyWorker(worker)
    },
    /** Lists that have to be loaded before the report is sent. */
    needs: [processes, workers, replyIfNeeded(() => !isTyped.value, prices)],
    fault: () => firstFailure(relatedRules, { ...reportedRelation.value, price: price.value, isTyped: isTyped.value }),
    body: () => ({
      relatedProcessCode: reportedRelation.value.process?.opCode ?? '',
      relatedProcessName: reportedRelation.value.process?.opDesc ?? '',
      relatedAccount: reportedRelation.value.worker?.account ?? '',
      relatedAccountName: reportedRelation.value.worker?.realName ?? '',
      relatedUserId: reportedRelation.value.worker?.id ?? '',
      relatedPiecePrice: price.value ?? '',
    }),
  }
}
export type RelatedWork = ReturnType<typeof useRelated>
