import type { Quantity } from '@/business/workOrders/records'
import { validatenull } from '@/utils/tool'
import type { Rule } from '@/utils/rules'

/** The worker of another step who is also paid for a report, as far as the fields are filled in. */
export interface Related {
  process?: object
  worker?: object
  price?: Quantity | null
  /** Whether the user types the price. Otherwise it is configured. */
  isTyped: boolean
}

/** Whether any of the fields is filled in. They are optional, but required together. */
const isStarted = ({ process, worker, price }: Related) => !!process || !!worker || !validatenull(price)

export const relatedRules: Rule<Related>[] = [
  [related => isStarted(related) && !related.process, '请选择关联工序!'],
  [related => isStarted(related) && !related.worker, '请选择关联工人!'],
  [related => isStarted(related) && validatenull(related.price) && !related.isTyped, '请配置关联计件单价!'],
  [related => isStarted(related) && validatenull(related.price) && related.isTyped, '请填写关联计件单价!'],
]
