import { currentUser, isSameUser } from '@/api/userInfo'
import type { StoredDelivery } from './records'

/** When a delivery can be cancelled in an edition, and the texts for it. */
export interface CancelRules {
  canCancel: (delivery: StoredDelivery) => boolean
  /** Question before the delivery is cancelled. Undefined if none is needed. */
  question: (delivery: StoredDelivery) => string | undefined
  title?: string
  /** Success message, shown for half a second. Defaults to the message of the service. */
  successText?: string
}

const hasBegunToLeave = ({ omState }: StoredDelivery) => ['outing', 'haveout'].includes(omState)

/** Allows it in any state. Asks first if goods have left, since they then count as not delivered. */
export const commonCancelRules: CancelRules = {
  canCancel: ({ omState }) => omState !== 'cancel',
  question: delivery => (hasBegunToLeave(delivery) ? '已有货物出库，确定取消发货？' : undefined),
}

/** For lumbrisk: only while the delivery waits for the warehouse. */
export const lumbriskCancelRules: CancelRules = {
  canCancel: ({ omState }) => omState === 'forout',
  question: () => '确定取消发货预约',
}

/** For arvelin: also after goods have left, but some users may only cancel their own deliveries. */
export const arvelinCancelRules: CancelRules = {
  canCancel(delivery) {
    if (delivery.omState !== 'forout' && !hasBegunToLeave(delivery)) return false
    const permission = String(delivery.crossUserPermission)
    return permission === 'true' || (permission === 'false' && isSameUser(delivery.createdBy, currentUser().userId))
  },
  question: () => '确定取消发货预约？',
  title: '温馨提示',
  successText: '取消成功!',
}
