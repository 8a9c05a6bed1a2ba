import { isSameUser } from '@/api/userInfo'
import type { Id, RepairOrder } from '../records'

/** A button of an order. It shows in some states of the order, and only for users for whom `isForUser` returns true. */
export interface OrderAction<Text extends string = string> {
  text: Text
  states: string[]
  isForUser?: (order: RepairOrder, userId?: Id) => boolean
}

const requestStates = ['1']
const repairStates = ['2', '3', '4'] // unconfirmed: the states
type State = Pick<RepairOrder, 'repairStatus'>
/** Whether an order is in one of the states. An order without a status counts as not submitted. */
const hasState = (states: string[], { repairStatus }: State) => !repairStatus || states.includes(String(repairStatus))
/** Whether the request is not submitted yet, so that it can be changed. */
export const isRequested = (order: State) => hasState(requestStates, order)
/** Whether the repair is not submitted yet, so that it can be changed. */
export const isUnderRepair = (order: State) => hasState(repairStates, order)

const isRequester: OrderAction['isForUser'] = ({ applyRepairUser }, userId) =>
  !!applyRepairUser && isSameUser(applyRepairUser, userId)

export const requesterActions: OrderAction<'撤回' | '验收' | '编辑'>[] = [
  { text: '撤回', states: ['2', '3'], isForUser: isRequester },
  { text: '验收', states: ['5'], isForUser: isRequester },
  { text: '编辑', states: requestStates },
]

// unconfirmed: the states and users of these actions
export const repairerActions: OrderAction<'维修' | '接取'>[] = [
  { text: '维修', states: repairStates, isForUser: ({ repairBy }, userId) => !repairBy || isSameUser(repairBy, userId) },
  { text: '接取', states: ['2'], isForUser: ({ repairBy }) => !repairBy },
]

/** Texts of the buttons that an order has for a user. */
export const actionsFor = <Text extends string>(actions: OrderAction<Text>[], order: RepairOrder, userId?: Id): Text[] =>
  actions
    .filter(({ states, isForUser }) => states.includes(String(order.repairStatus)) && (isForUser?.(order, userId) ?? true))
    .map(({ text }) => text)
