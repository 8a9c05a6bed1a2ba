import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { mayLose } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { appVisible } from '@/kit/pages/visible'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { asTexts } from '../../common/asTexts'
import type { WorkshopEdition } from '../edition'
import { taskWork } from '../links'
import type { ProcessSwitches, ProductionSettings, WorkshopTask } from '../records'
import type { SavedPart } from '../report/records'
import type { TaskTab } from './tabs'

/** What all tabs of a task depend on. */
export interface TaskBasis {
  task: WorkshopTask
  switches: ProcessSwitches
  settings: ProductionSettings
}

/** The work on a task: what its tabs share, and what one tells the others. */
export function useTaskWork(edition: WorkshopEdition) {
  const { service } = edition
  const { query, shown } = usePage(taskWork)
  const tab = ref<TaskTab>('report')

  const basis = useReply<TaskBasis | null>(async () => {
    const { data: task } = await service.getTask({ productionOrderCode: query.code })
    if (!task) return null
    const { processCode, productionOrderCode } = task
    const [switches, settings] = await Promise.all([
      service.getSwitches({ processCode, productionOrderCode }),
      service.getSettings(),
    ])
    return { task, switches: asTexts(switches.data ?? {}), settings: asTexts(settings.data ?? {}) }
  }, null)
  void basis.ask()

  /** What a report has come to, as long as that is shown in place of the tabs. */
  const reported = shallowRef<SavedPart[]>()
  /** Each report begins afresh. */
  const round = ref(0)
  /** How often another mould was mounted. */
  const mouldChanges = ref(0)
  const isBusy = usePageBusy()
  /** What was typed on other tabs, and stands nowhere else. */
  const unsaved: (() => boolean)[] = []

  return {
    edition,
    service,
    pickTaskNo: query.pickTaskNo,
    basis,
    tab,
    reported,
    round,
    mouldChanges,
    /** Where the buttons of a tab stand. */
    foot: shallowRef<HTMLElement | null>(null),
    /** Does something each time the tab comes into sight, first as soon as it is there. */
    onTab(name: TaskTab, handler: () => unknown) {
      onScopeDispose(
        watch(
          () => tab.value === name && !reported.value && shown.value && appVisible.value,
          now => now && handler(),
          { immediate: true },
        ),
      )
    },
    holdTyped: (isUnsaved: () => boolean) => void unsaved.push(isUnsaved),
    /** Before another page takes the place of this one. */
    mayLeave: () => mayLose(() => unsaved.some(isUnsaved => isUnsaved())),
    /** What is sent stays where it is sent from. */
    mayTurn: () => !isBusy(),
    reportAgain() {
      reported.value = undefined
      round.value += 1
      tab.value = 'report'
    },
  }
}

export type TaskWork = ReturnType<typeof useTaskWork>
