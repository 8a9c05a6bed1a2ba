import { isNull } from '@/utils/tool'
import type { DeliveryFormData } from './deliveryFormData'
import type { DeliveryLine } from './records'

/** An error that prevents a delivery from being sent. `line`: the line that has it. */
export interface Fault {
  text: string
  line?: DeliveryLine
}

interface CheckedDelivery {
  form: DeliveryFormData
  lacksAddress: () => boolean
  lineFault: () => Fault | undefined
}

/** A check before a delivery is sent. Editions run them in different orders, after the checks of the head. */
export type Check = (delivery: CheckedDelivery) => Fault | undefined

export const checkAddress =
  (text: string): Check =>
  ({ lacksAddress }) =>
    lacksAddress() ? { text } : undefined

export const checkLines: Check = ({ lineFault }) => lineFault()

export const checkCosts: Check = ({ form }) =>
  form.costs.some(({ omCostItem, omCostAmount }) => isNull(omCostItem) || isNull(omCostAmount))
    ? { text: '[费用明细]的事项、费用(元)必填' }
    : undefined

export function firstFault(checks: Check[], delivery: CheckedDelivery): Fault | undefined {
  for (const check of checks) {
    const fault = check(delivery)
    if (fault) return fault
  }
  return undefined
}
