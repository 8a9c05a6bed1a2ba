import type { Fields } from '@/components/cards/fields'
import type { WorkshopTask } from '../records'
import type { HomeEdition } from './edition'

/** Fields of a task on its card and in its detail. */
export const taskFields = ({ fields }: HomeEdition): Fields<WorkshopTask> => [
  ['产品', ({ productName, productCode }) => [productName, productCode].filter(Boolean).join('·')],
  ['规格', 'productSpec'],
  ...fields,
  ['计划时间', ({ planStartTime, planEndTime }) => `${planStartTime || '--'} 至 ${planEndTime || '--'}`],
]
