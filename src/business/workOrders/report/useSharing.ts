import { computed, reactive, watch } from 'vue'
import { trackChanges } from '@/kit/trackChanges'
import { decimalsOf } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import type { Quantity, ReportingUser, ReportOfSeveral } from '../records'
import { quantityPlaces } from '../settings'
import type { Side } from './form'
import { minPlaces, shareEvenly, sharedWork, sharingRules, type SharingWorker } from './sharing'
import { countedIn } from './units'
import type { WorkOrderForm } from './useReportForm'

/**
 * The workers who share a report. Good and bad pieces are split evenly when a worker is added or removed, and when the quantity
 * changes. Entered shares stay when the quantity changes, but not when a worker is added or removed.
 */
export function useSharing(report: WorkOrderForm) {
  const { form, basics } = report
  const workers = reactive<SharingWorker[]>([])
  const { isTouched, markUnchanged } = trackChanges(() => workers)
  const tenantPlaces = computed(() => quantityPlaces(basics.settings.data))

  const isTyped = { good: false, bad: false }
  for (const side of ['good', 'bad'] as const)
    watch(
      [() => workers.length, () => form[side]],
      ([count], [previousCount]) => {
        isTyped[side] &&= count === previousCount
        if (!isTyped[side]) shareEvenly(workers, side, form[side], tenantPlaces.value)
      },
      { flush: 'sync' },
    )

  return {
    workers,
    isTouched,
    markUnchanged,
    /** Maximum number of decimal places of a share. */
    places: computed(() =>
      Math.max(minPlaces, tenantPlaces.value, decimalsOf(report.quantityOf('good')), decimalsOf(report.quantityOf('bad'))),
    ),
    /** Share of a worker in the selected unit, as its field shows it. */
    quantityOf: (worker: SharingWorker, side: Side) => countedIn(worker[side], form.unit),
    setQuantity(worker: SharingWorker, side: Side, value: Quantity) {
      isTyped[side] = true
      worker[side] = { value, unit: form.unit }
    },
    add(users: ReportingUser[]) {
      const newUsers = users.filter(({ account }) => !workers.some(worker => isSameId(worker.account, account)))
      const noPieces = { value: 0 }
      workers.push(
        ...newUsers.map(({ realName, account }) => ({ realName, account, wageCoefficient: 1, good: noPieces, bad: noPieces })),
      )
    },
    remove: (worker: SharingWorker) => void workers.splice(workers.indexOf(worker), 1),
    fault: () => firstFailure(sharingRules, { workers, form }),
    /** Request body of the report, with the shares of the workers. */
    body(): ReportOfSeveral {
      const body = report.body()
      return { ...body, ...sharedWork(workers, body, report.mode.value, form.unit) }
    },
  }
}
export type Sharing = ReturnType<typeof useSharing>
