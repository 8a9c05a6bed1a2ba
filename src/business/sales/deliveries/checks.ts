import { isNull } from '@/utils/tool'
import type { DeliveryInHand } from './deliveryInHand'
import type { DeliveryLine } from './records'

/** What has to be mended before a delivery is sent; with `line`, in one of its lines. */
export interface Fault {
  text: string
  line?: DeliveryLine
}

interface Written {
  form: DeliveryInHand
  lacksAddress: () => boolean
  lineFault: () => Fault | undefined
}

/** Editions look at these in an order of their own, after the head, and once there are lines. */
export type Check = (written: Written) => Fault | undefined

export const addressGiven =
  (text: string): Check =>
  ({ lacksAddress }) =>
    lacksAddress() ? { text } : undefined

export const linesRight: Check = ({ lineFault }) => lineFault()

export const costsComplete: Check = ({ form }) =>
  form.costs.some(({ omCostItem, omCostAmount }) => isNull(omCostItem) || isNull(omCostAmount))
    ? { text: '[费用明细]的事项、费用(元)必填' }
    : undefined

export function firstFault(checks: Check[], written: Written): Fault | undefined {
  for (const check of checks) {
    const fault = check(written)
    if (fault) return fault
  }
  return undefined
}
