import type { SalesOrder } from '../records'

type InState = Pick<SalesOrder, 'omState'> & Partial<SalesOrder>

/** The colours of the states of orders, and of what is delivered and returned for them. */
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

/** How far an order is. The service names the state. */
export const orderStatus = ({ omState, omStateCn }: InState) => ({ text: omStateCn ?? '', type: types[omState] ?? 'info' })

export const isDraft = ({ omState }: InState) => String(omState) === '0'

/** It was passed. Some of it may still be in production. */
export const isDeliverable = ({ omState }: InState) => ['1', '4'].includes(String(omState))

export const isInApproval = ({ omState, approvalInstanceId }: InState) => String(omState) === '2' && !!approvalInstanceId

/**
 * Nobody has passed or refused it yet. That somebody has to decide about it, his task says: not every service names the approval in the
 * order too, or has another state for it than for a draft.
 */
export const isUndecided = ({ omState }: InState) => ['0', '2'].includes(String(omState))

export const isRefused = ({ omState }: InState) => String(omState) === '3'

/** The states in which its lines can be changed. Whoever gets an order back mends what it came back for. */
export const hasOpenLines = (order: InState) => isUndecided(order) || isRefused(order)

/** Whoever opens the order from a list may change and submit it. While it is in approval, it is only read. */
export const isOpenToChanges = (order: InState) => hasOpenLines(order) && !isInApproval(order)
