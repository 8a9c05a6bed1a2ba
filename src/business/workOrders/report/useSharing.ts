import { computed, reactive, watch } from 'vue'
import { touchOf } from '@/kit/touched'
import { firstFailure } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import type { ReportingUser, ReportOfSeveral } from '../records'
import { quantityPlaces } from '../settings'
import { shareEvenly, sharedWork, sharingRules, type SharingWorker } from './several'
import { placesOf } from './shares'
import type { WorkOrderForm } from './useReportForm'

/**
 * Those who have made something together. The good or the bad pieces are split anew whenever there are more or less of them, and
 * both when somebody comes or goes.
 */
export function useSharing(report: WorkOrderForm) {
  const workers = reactive<SharingWorker[]>([])
  const { isTouched, rest } = touchOf(() => workers)
  const shared = computed(() => ({ good: report.shown('good'), bad: report.shown('bad') }))
  const places = computed(() =>
    Math.max(quantityPlaces(report.basics.settings.data), placesOf(shared.value.good), placesOf(shared.value.bad)),
  )
  for (const side of ['good', 'bad'] as const)
    watch(
      [() => shared.value[side], () => workers.length],
      ([total]) => shareEvenly(workers, side, total, quantityPlaces(report.basics.settings.data)),
      { flush: 'sync' },
    )

  return {
    workers,
    places,
    isTouched,
    rest,
    add(users: ReportingUser[]) {
      const others = users.filter(({ account }) => !workers.some(worker => isSameId(worker.account, account)))
      workers.push(...others.map(({ realName, account }) => ({ realName, account, wageCoefficient: 1, good: 0, bad: 0 })))
    },
    remove: (worker: SharingWorker) => void workers.splice(workers.indexOf(worker), 1),
    fault: () => firstFailure(sharingRules, { workers, shared: shared.value }),
    /** The report with what is whose. */
    body(): ReportOfSeveral {
      const body = report.body()
      return { ...body, ...sharedWork(workers, body, report.mode.value, report.form.unit) }
    },
  }
}
export type Sharing = ReturnType<typeof useSharing>
