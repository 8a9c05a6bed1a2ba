import { isSameUser } from '@/api/userInfo'
import type { Id, RepairOrder } from '../records'

/** A button on an order: in which of its states it shows, and to whom, if not to everybody. */
export interface OrderAction<Text extends string = string> {
  text: Text
  states: string[]
  by?: (order: RepairOrder, userId?: Id) => boolean
}

const requested = ['1']
const underRepair = ['2', '3', '4'] // unconfirmed
type State = Pick<RepairOrder, 'repairStatus'>
/** Where the service does not say its state, nobody has handed it in as far as the phone knows. */
const isIn = (states: string[], { repairStatus }: State) => !repairStatus || states.includes(String(repairStatus))
/** The repairers do not have it yet, and what is reported can still be changed. */
export const isRequested = (order: State) => isIn(requested, order)
/** The requester does not have it back yet, and what was done can still be changed. */
export const isUnderRepair = (order: State) => isIn(underRepair, order)

const isRequester: OrderAction['by'] = ({ applyRepairUser }, userId) => !!applyRepairUser && isSameUser(applyRepairUser, userId)

export const requesterActions: OrderAction<'撤回' | '验收' | '编辑'>[] = [
  { text: '撤回', states: ['2', '3'], by: isRequester },
  { text: '验收', states: ['5'], by: isRequester },
  { text: '编辑', states: requested },
]

// unconfirmed
export const repairerActions: OrderAction<'维修' | '接取'>[] = [
  { text: '维修', states: underRepair, by: ({ repairBy }, userId) => !repairBy || isSameUser(repairBy, userId) },
  { text: '接取', states: ['2'], by: ({ repairBy }) => !repairBy },
]

/** What a user can do about an order. */
export const actionsFor = <Text extends string>(actions: OrderAction<Text>[], order: RepairOrder, userId?: Id): Text[] =>
  actions
    .filter(({ states, by }) => states.includes(String(order.repairStatus)) && (by?.(order, userId) ?? true))
    .map(({ text }) => text)
