/*
 * Maps the page paths of patrols to their components. Two paths share one screen, which gets the
 * edition, while the new slot needs none.
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { QualityEdition } from '../edition'
import { newSlot, taskForm } from '../links'

export const patrolScreens = (edition: QualityEdition): ScreenTable => {
  const task = screen(() => import('./PatrolTask.vue'), { edition }, taskForm)
  return {
    'ipqc/detailEdit/index': task,
    'ipqc/detailEdit/timePage': task,
    'ipqc/addCheckTime/index': screen(() => import('./NewSlot.vue'), {}, newSlot),
  }
}
