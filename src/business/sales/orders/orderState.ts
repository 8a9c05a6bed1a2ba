import type { SalesOrder } from '../records'

type InState = Pick<SalesOrder, 'omState'> & Partial<SalesOrder>

/** Badge colours for the states of orders, deliveries and returns. */
const types: Record<string, string | undefined> = {
  0: 'info',
  1: 'primary',
  2: 'warning',
  3: 'error',
  4: 'primary',
  5: 'success',
  draft: 'info',
  waitAudit: 'warning',
  warehousing: 'info',
  finaceReview: 'warning',
  delivering: 'primary',
  completed: 'success',
  forout: 'warning',
  outing: 'primary',
  haveout: 'success',
  havein: 'success',
  cancel: 'error',
}

/** Badge with the state of an order. The service provides its label. */
export const orderStatus = ({ omState, omStateCn }: InState) => ({ text: omStateCn ?? '', type: types[omState] ?? 'info' })

export const isDraft = ({ omState }: InState) => String(omState) === '0'

/** Whether the order is approved. Parts of it may still be in production. */
export const isDeliverable = ({ omState }: InState) => ['1', '4'].includes(String(omState))

export const isInApproval = ({ omState, approvalInstanceId }: InState) => String(omState) === '2' && !!approvalInstanceId

/**
 * Whether the order is neither approved nor rejected. This includes orders in approval, which some services store with the state
 * of a draft and without an `approvalInstanceId`.
 */
export const isUndecided = ({ omState }: InState) => ['0', '2'].includes(String(omState))

export const isRefused = ({ omState }: InState) => String(omState) === '3'

/** Whether the lines can be changed. This includes a rejected order, which is corrected and sent again. */
export const hasOpenLines = (order: InState) => isUndecided(order) || isRefused(order)

/** Whether the order can be changed and submitted. While in approval it is read-only. */
export const isOpenToChanges = (order: InState) => hasOpenLines(order) && !isInApproval(order)
