import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { confirmLoss } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { appVisible } from '@/kit/pages/visible'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { numbersToStrings } from '../../common/numbersToStrings'
import type { WorkshopEdition } from '../edition'
import { taskWork } from '../links'
import type { ProcessSwitches, ProductionSettings, WorkshopTask } from '../records'
import type { SavedPart } from '../report/records'
import type { TaskTab } from './tabs'

/** Data that all tabs of a task depend on. */
export interface TaskBasis {
  task: WorkshopTask
  switches: ProcessSwitches
  settings: ProductionSettings
}

/** State shared by the tabs of a task. */
export function useTaskWork(edition: WorkshopEdition) {
  const { service } = edition
  const { query, isShown } = usePage(taskWork)
  const tab = ref<TaskTab>('report')

  const basis = useReply<TaskBasis | null>(async () => {
    const { data: task } = await service.getTask({ productionOrderCode: query.code })
    if (!task) return null
    const { processCode, productionOrderCode } = task
    const [switches, settings] = await Promise.all([
      service.getSwitches({ processCode, productionOrderCode }),
      service.getSettings(),
    ])
    return { task, switches: numbersToStrings(switches.data ?? {}), settings: numbersToStrings(settings.data ?? {}) }
  }, null)
  void basis.ask()

  /** Result of the last report, while it is shown in place of the tabs. */
  const reportResult = shallowRef<SavedPart[]>()
  /** Incremented for each report, so that its form is mounted anew. */
  const round = ref(0)
  /** Number of mould changes, which the report watches. */
  const mouldChanges = ref(0)
  const isBusy = usePageBusy()
  /** For each other tab, whether it has unsaved entries. */
  const unsaved: (() => boolean)[] = []

  return {
    edition,
    service,
    pickTaskNo: query.pickTaskNo,
    basis,
    tab,
    reportResult,
    round,
    mouldChanges,
    /** Element that holds the buttons of a tab. */
    foot: shallowRef<HTMLElement | null>(null),
    /** Calls the handler each time the tab becomes visible, and at once if it is visible already. */
    onTab(name: TaskTab, handler: () => unknown) {
      onScopeDispose(
        watch(
          () => tab.value === name && !reportResult.value && isShown.value && appVisible.value,
          now => now && handler(),
          { immediate: true },
        ),
      )
    },
    registerUnsaved: (isUnsaved: () => boolean) => void unsaved.push(isUnsaved),
    /** Asks before unsaved entries are lost with the page. */
    mayLeave: () => confirmLoss(() => unsaved.some(isUnsaved => isUnsaved())),
    /** The tab cannot change while a request is being sent. */
    canSwitchTo: () => !isBusy(),
    reportAgain() {
      reportResult.value = undefined
      round.value += 1
      tab.value = 'report'
    },
  }
}

export type TaskWork = ReturnType<typeof useTaskWork>
