import { computed, reactive, watch } from 'vue'
import { touchOf } from '@/kit/touched'
import { decimalsOf } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import type { Quantity, ReportingUser, ReportOfSeveral } from '../records'
import { quantityPlaces } from '../settings'
import type { Side } from './form'
import { leastPlaces, shareEvenly, sharedWork, sharingRules, type SharingWorker } from './several'
import { countedIn } from './units'
import type { WorkOrderForm } from './useReportForm'

/**
 * Those who have made something together. The good and the bad pieces are split evenly when somebody comes or goes, and when there
 * are more or less of them; but not once the user has said himself whose they are.
 */
export function useSharing(report: WorkOrderForm) {
  const { form, basics } = report
  const workers = reactive<SharingWorker[]>([])
  const { isTouched, rest } = touchOf(() => workers)
  const quantity = computed(() => quantityPlaces(basics.settings.data))

  const isTyped = { good: false, bad: false }
  for (const side of ['good', 'bad'] as const)
    watch(
      [() => workers.length, () => form[side]],
      ([count], [before]) => {
        isTyped[side] &&= count === before
        if (!isTyped[side]) shareEvenly(workers, side, form[side], quantity.value)
      },
      { flush: 'sync' },
    )

  return {
    workers,
    isTouched,
    rest,
    /** How many decimal places a share may have. */
    places: computed(() =>
      Math.max(leastPlaces, quantity.value, decimalsOf(report.shown('good')), decimalsOf(report.shown('bad'))),
    ),
    /** A share as its field shows it, in the unit that is chosen now. */
    shown: (worker: SharingWorker, side: Side) => countedIn(worker[side], form.unit),
    share(worker: SharingWorker, side: Side, value: Quantity) {
      isTyped[side] = true
      worker[side] = { value, unit: form.unit }
    },
    add(users: ReportingUser[]) {
      const others = users.filter(({ account }) => !workers.some(worker => isSameId(worker.account, account)))
      const none = { value: 0 }
      workers.push(...others.map(({ realName, account }) => ({ realName, account, wageCoefficient: 1, good: none, bad: none })))
    },
    remove: (worker: SharingWorker) => void workers.splice(workers.indexOf(worker), 1),
    fault: () => firstFailure(sharingRules, { workers, form }),
    /** The report with what is whose. */
    body(): ReportOfSeveral {
      const body = report.body()
      return { ...body, ...sharedWork(workers, body, report.mode.value, form.unit) }
    },
  }
}
export type Sharing = ReturnType<typeof useSharing>
