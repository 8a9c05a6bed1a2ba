import type { Quantity } from '@/business/workOrders/records'
import { validatenull } from '@/utils/tool'
import type { Rule } from '@/utils/rules'

/** Who also gets something for the pieces of a report, as far as that is filled in. */
export interface Related {
  process?: object
  worker?: object
  price?: Quantity | null
  /** Whether the price is typed, or set up elsewhere. */
  isTyped: boolean
}

/** Nobody has to be named. But who is, is named with all that belongs to it. */
const isNamed = ({ process, worker, price }: Related) => !!process || !!worker || !validatenull(price)

export const relatedRules: Rule<Related>[] = [
  [related => isNamed(related) && !related.process, '请选择关联工序!'],
  [related => isNamed(related) && !related.worker, '请选择关联工人!'],
  [related => isNamed(related) && validatenull(related.price) && !related.isTyped, '请配置关联计件单价!'],
  [related => isNamed(related) && validatenull(related.price) && related.isTyped, '请填写关联计件单价!'],
]
