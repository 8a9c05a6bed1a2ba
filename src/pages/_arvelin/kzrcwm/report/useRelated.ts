import { computed, reactive, watch } from 'vue'
import type { Quantity, WageInfo } from '@/business/workOrders/records'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import { isOn } from '@/business/workOrders/settings'
import { neededIf, useReply } from '@/kit/reply'
import { touchOf } from '@/kit/touched'
import { firstFailure } from '@/utils/rules'
import { validatenull } from '@/utils/tool'
import type { RelatedProcess, RelatedWorker } from '../records'
import { arvelinWorkOrders, type RelatedAsked } from '../service'
import { relatedRules } from './related'

/**
 * Another step of the product, whose worker also gets something for each piece. The first ones are proposed, as soon as there is a
 * price for it. `workshopCode`: where its workers are looked for.
 */
export function useRelated(product: RelatedAsked, report: WorkOrderForm, workshopCode: () => string) {
  const related = reactive({
    process: undefined as RelatedProcess | undefined,
    worker: undefined as RelatedWorker | undefined,
    typedPrice: '' as Quantity,
    /** The user has picked something himself. */
    isChosen: false,
  })
  const { isTouched, fill } = touchOf(() => related)
  const { settings, unlessRefused } = report.basics

  const processes = useReply<RelatedProcess[]>(
    () => unlessRefused(arvelinWorkOrders.queryListByItemInfo(product), []),
    [],
    // Once the user has entered something, nobody is named whom he has not.
    ([first]) => void (isTouched() || fill(() => takeProcess(first))),
  )
  const workers = useReply<RelatedWorker[]>(
    async () => {
      const asked = { opCode: related.process?.opCode ?? '', workshopCode: workshopCode() }
      // Of whoever is named, a refusal does not say that he works elsewhere.
      const none = related.worker ? [related.worker] : []
      return related.process && unlessRefused(arvelinWorkOrders.queryAccountList(asked), none)
    },
    [],
    ([first]) => void (isTouched() || fill(() => takeWorker(first))),
  )
  const prices = useReply<WageInfo>(async () => {
    const { process, worker } = related
    if (!process || !worker) return {}
    // Where there is no order, it names the product.
    const { orderCode } = report.form.process
    const asked = { orderCode, processCode: process.opCode, repWorkAccount: worker.account, stationCode: '' }
    return unlessRefused(arvelinWorkOrders.getPrices(asked), {})
  }, {})

  function takeProcess(process?: RelatedProcess) {
    Object.assign(related, { process, typedPrice: '' })
    takeWorker()
    workers.reset()
    if (process) void workers.ask()
  }
  function takeWorker(worker?: RelatedWorker) {
    related.worker = worker
    prices.reset()
    if (worker) void prices.ask()
  }

  void processes.ask()
  watch(workshopCode, () => {
    if (!isTouched()) return fill(() => takeProcess(related.process))
    workers.reset()
    // Whether he works there too.
    if (related.worker) void workers.ask()
  })

  const isTyped = computed(() => isOn(settings.data.bgdjWritable))
  const price = computed(() => (isTyped.value ? related.typedPrice : prices.data.piece))
  /** Most reports name nobody, and are not held up by a proposal without a price. */
  const named = computed((): Pick<typeof related, 'process' | 'worker'> =>
    related.isChosen || !validatenull(price.value) ? related : { process: undefined, worker: undefined },
  )

  return {
    related,
    named,
    processes,
    workers,
    isTyped,
    price,
    isTouched,
    chooseProcess(process?: RelatedProcess) {
      related.isChosen = true
      takeProcess(process)
    },
    chooseWorker(worker?: RelatedWorker) {
      related.isChosen = true
      takeWorker(worker)
    },
    /** What a button that sends it waits for. */
    needs: [processes, workers, neededIf(() => !isTyped.value, prices)],
    fault: () => firstFailure(relatedRules, { ...named.value, price: price.value, isTyped: isTyped.value }),
    body: () => ({
      relatedProcessCode: named.value.process?.opCode ?? '',
      relatedProcessName: named.value.process?.opDesc ?? '',
      relatedAccount: named.value.worker?.account ?? '',
      relatedAccountName: named.value.worker?.realName ?? '',
      relatedUserId: named.value.worker?.id ?? '',
      relatedPiecePrice: price.value ?? '',
    }),
  }
}
export type RelatedWork = ReturnType<typeof useRelated>
