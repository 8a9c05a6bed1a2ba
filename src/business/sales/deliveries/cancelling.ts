import { currentUser, isSameUser } from '@/api/userInfo'
import type { StoredDelivery } from './records'

/** How an edition cancels its deliveries. */
export interface Cancelling {
  may: (delivery: StoredDelivery) => boolean
  /** What is asked before, if anything. */
  question: (delivery: StoredDelivery) => string | undefined
  title?: string
  /** What is said afterwards, for half a second, where that is not left to the service. */
  done?: string
}

const hasBegunToLeave = ({ omState }: StoredDelivery) => ['outing', 'haveout'].includes(omState)

/** In any state. What has left counts as never delivered then: that is more than to call off what only waits. */
export const cancelsAll: Cancelling = {
  may: ({ omState }) => omState !== 'cancel',
  question: delivery => (hasBegunToLeave(delivery) ? '已有货物出库，确定取消发货？' : undefined),
}

/** Only what waits for the warehouse. Lumbrisk. */
export const cancelsWaiting: Cancelling = {
  may: ({ omState }) => omState === 'forout',
  question: () => '确定取消发货预约',
}

/** Also what has left, but some of it only by whoever has written it. Arvelin. */
export const cancelsOwn: Cancelling = {
  may(delivery) {
    if (delivery.omState !== 'forout' && !hasBegunToLeave(delivery)) return false
    const mayAll = String(delivery.crossUserPermission)
    return mayAll === 'true' || (mayAll === 'false' && isSameUser(delivery.createdBy, currentUser().userId))
  },
  question: () => '确定取消发货预约？',
  title: '温馨提示',
  done: '取消成功!',
}
