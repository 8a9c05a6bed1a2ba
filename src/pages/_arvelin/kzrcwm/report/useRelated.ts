import { computed, reactive, watch } from 'vue'
import type { Quantity, WageInfo } from '@/business/workOrders/records'
import type { ReportBasics } from '@/business/workOrders/report/useReportBasics'
import { isOn } from '@/business/workOrders/settings'
import { useReply } from '@/kit/reply'
import { touchOf } from '@/kit/touched'
import { firstFailure } from '@/utils/rules'
import type { RelatedProcess, RelatedWorker } from '../records'
import { arvelinWorkOrders, type RelatedAsked } from '../service'
import { relatedRules } from './related'

/**
 * Another step of the product, whose worker also gets something for each piece. At first, the first ones are proposed. `workshopCode`: where its
 * workers are looked for.
 */
export function useRelated(product: RelatedAsked, basics: ReportBasics, workshopCode: () => string) {
  const related = reactive({
    process: undefined as RelatedProcess | undefined,
    worker: undefined as RelatedWorker | undefined,
    typedPrice: '' as Quantity,
  })
  const { isTouched, fill } = touchOf(() => related)

  const processes = useReply<RelatedProcess[]>(
    async () => (await arvelinWorkOrders.queryListByItemInfo(product)).data,
    [],
    ([first]) => fill(() => chooseProcess(first)),
  )
  const workers = useReply<RelatedWorker[]>(
    async () => {
      const asked = { opCode: related.process?.opCode ?? '', workshopCode: workshopCode() }
      return related.process && (await arvelinWorkOrders.queryAccountList(asked)).data
    },
    [],
    // Once the user has chosen something, nobody is named whom he has not.
    ([first]) => void (isTouched() || fill(() => chooseWorker(first))),
  )
  const prices = useReply<WageInfo>(async () => {
    const { process, worker } = related
    if (!process || !worker) return {}
    const asked = { orderCode: product.itemCode, processCode: process.opCode, repWorkAccount: worker.account, stationCode: '' }
    return (await arvelinWorkOrders.getwageInfo(asked)).data
  }, {})

  function chooseProcess(process?: RelatedProcess) {
    Object.assign(related, { process, typedPrice: '' })
    chooseWorker()
    workers.reset()
    if (process) void workers.ask()
  }
  function chooseWorker(worker?: RelatedWorker) {
    related.worker = worker
    prices.reset()
    if (worker) void prices.ask()
  }

  void processes.ask()
  watch(workshopCode, () => (isTouched() ? workers.reset() : fill(() => chooseProcess(related.process))))

  const isTyped = computed(() => isOn(basics.settings.data.bgdjWritable))
  const price = computed(() => (isTyped.value ? related.typedPrice : prices.data.piece))

  return {
    related,
    processes,
    workers,
    isTyped,
    price,
    isTouched,
    chooseProcess,
    chooseWorker,
    /** What a button that sends it waits for, unless it does not come. */
    wishes: [processes, workers, prices],
    fault: () => firstFailure(relatedRules, { ...related, price: price.value, isTyped: isTyped.value }),
    body: () => ({
      relatedProcessCode: related.process?.opCode ?? '',
      relatedProcessName: related.process?.opDesc ?? '',
      relatedAccount: related.worker?.account ?? '',
      relatedAccountName: related.worker?.realName ?? '',
      relatedUserId: related.worker?.id ?? '',
      relatedPiecePrice: price.value ?? '',
    }),
  }
}
export type RelatedWork = ReturnType<typeof useRelated>
