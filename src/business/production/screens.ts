import { productionTask } from '@/components/links'
import { screen } from '@/kit/pages/screens'
import { deviceChoice, mouldChoice } from './links'
import type { TaskEdition } from './tasks/edition'

/** The screens of production as most editions have them. */
export const productionScreens = (tasks: TaskEdition) => ({
  'productionTask/index': screen(() => import('./tasks/TaskOverview.vue'), { edition: tasks }),
  'productionTask/productEquipment': screen(() => import('./tasks/DeviceChoice.vue'), {}, deviceChoice),
  'productionTask/machineTooling': screen(() => import('./tasks/MouldChoice.vue'), {}, mouldChoice),
  'productionReport/taskDetailInfo': screen(() => import('./tasks/TaskDetail.vue'), { edition: tasks }, productionTask),
})
